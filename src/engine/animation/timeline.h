#pragma once
#include "engine/animation/animated.h"
#include "engine/sound/sound.h"

// A told story whose pictures follow the voice. The director keeps the time; every object below it that has a part to
// play carries its own track. Tracks tell their times by the voice's marks, so they fit each language and recording.
//
//     voice      |1 Here comes Fips. |2 Hello! |3
//     panel      ■■■■■■■■■■■■■■■■■■■■■■■■■■■■■■■■■     { "from": 1, "grows": 0.5 }
//       Fips          ───────▶        talk             { "moves": { "at": "1+0.5", "to": [600, 90] }, "talks": 2 }

/// A mark of the voice, or so many seconds from it: 3, "3+0.5", "3-0.2". Mark 0 is the beginning.
struct Moment {
    int mark = 0;
    float offset = 0;
};
void Read(const SceneValue& value, Moment& to);
void Read(const SceneValue& value, std::optional<Moment>& to);

/// One telling: a spoken clip with its marks. In scene data it stands by the clip's name, language ending included.
struct Timeline {
    std::shared_ptr<const SoundClip> voice;
    std::vector<float> marks;

    float Duration() const;
    float TimeOf(Moment moment) const;  // a mark that the voice doesn't have lies at its end
};
void Read(const SceneValue& value, Timeline& to);

/// What its object does on the timeline of the director above it. What it says nothing about is left alone.
class TimelineTrack : public Component {
public:
    /// Goes softly from whatever was before to another value.
    template <class Value> struct Ramp {
        Moment at;
        Value to{};
        float in = 1;    // seconds
        float jump = 0;  // how high a move's arc is
        BOOST_DESCRIBE_CLASS(Ramp, (), (at, to, in, jump), (), ())
    };

private:
    friend class TimelineDirector;

    void KeepRestingPose();
    void Pose(const Timeline& timeline, float time);
    void PoseCharacter(const Timeline& timeline, float time);
    void Sound(const Timeline& timeline, float before, float time);

    std::optional<Moment> from, to;  // it is shown between them
    float grows = 0;                 // seconds in which it pops up
    std::vector<Ramp<Vec2>> moves;
    std::vector<Ramp<float>> scales;  // times its own scale
    std::vector<Ramp<float>> turns;
    std::vector<Ramp<float>> fades;  // of the `CanvasGroup` beside it, else of its picture
    std::vector<Moment> sounds;      // when the `SoundSource` beside it plays

    // For the `Character` on or below it:
    std::map<std::string, std::vector<Moment>> clips;  // from when on it plays each; "idle" before the first
    std::vector<int> talks;  // from each of these marks to the next: "fly_talk" during "fly" if it can, else "talk"

    Vec3 place, scale;  // at rest
    float angle = 0, opacity = 1;
    std::string playing;
    bool knowsRest = false;

    SCENE_VALUES(TimelineTrack, Component, from, to, grows, moves, scales, turns, fades, sounds, clips, talks)
};

/// Plays a timeline by game time, with the `SoundSource` beside it as the voice. However long a frame is, everything is
/// shown at its own moment; what pauses the director as it appears stops pictures and voice exactly there.
class TimelineDirector : public Component, public Animated {
public:
    Timeline timeline;
    /// Takes up the timeline and the tracks below, and stands at the beginning.
    void RebuildGraph();

    void Play() { plays = true; }
    void Pause();
    bool IsPlaying() const { return plays; }

    float Time() const { return time; }  // stays exactly at the duration in the end
    void Time(float seconds);            // jumps there; no sound on the way is heard
    float Duration() const { return timeline.Duration(); }

private:
    void Step() override;
    void GoTo(float seconds);
    void Pose();
    void LetVoiceFollow();

    std::vector<Ref<TimelineTrack>> tracks;
    std::vector<float> entrances;  // when something is shown, ascending
    float time = 0;
    bool plays = false;

    SCENE_VALUES(TimelineDirector, Component)
};
