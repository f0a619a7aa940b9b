#pragma once
#include "engine/scene/component.h"
#include <memory>

struct SoundClip;  // from the assets: length, own name, the file as it is

/// In scene files a clip stands by its name.
void Read(const SceneValue& value, std::shared_ptr<const SoundClip>& to);

/// Plays one clip at a time. A new clip replaces the running one and a pending delayed start.
/// Sound follows real time and its own pitch; where the game runs faster, the pitches are set along with the time
/// scale.
class SoundSource : public Component {
public:
    enum class Group { Sounds, Music };
    BOOST_DESCRIBE_NESTED_ENUM(Group, Sounds, Music)

    void Play(std::shared_ptr<const SoundClip> clip, float delay = 0);
    void Play(std::string_view name);
    void Play();  // the clip that is set
    void Stop();
    void Pause();
    void Resume();
    bool IsPlaying() const;  // true at once after `Play` and at pitch 0; false before a delayed start and
                             // while paused by itself; a held source still plays
    bool IsPaused() const { return state == State::Paused; }
    float Place() const { return place; }  // seconds; at the clip's length for the rest of the frame in which it ended
    void Place(float seconds);

    std::shared_ptr<const SoundClip> clip;
    float volume = 1, pitch = 1;
    bool loop = false, muted = false;
    bool playAtStart = false;
    Group group = Group::Sounds;

    /// The latest 1024 output samples of the first channel, for moving lips; empty when nothing plays.
    const std::vector<float>& Latest();

    void Step(float time);  // for the frame loop

private:
    friend struct SoundDevice;
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;

    enum class State { Stopped, Waiting, Playing, Paused } state = State::Stopped;
    float place = 0, wait = 0;
    bool ended = false;  // in this frame
    std::vector<float> latest;
    std::shared_ptr<class SoundStream> heard, watched;  // what the device plays; what the lips follow

    SCENE_VALUES(SoundSource, Component, clip, volume, pitch, loop, muted, playAtStart, group)
};

namespace Sound {

/// Sounds on its own and outlives its caller, not its scene. Held like all others, but for what begins meanwhile.
SoundSource* PlayOnce(std::shared_ptr<const SoundClip> clip, float volume = 1, float pitch = 1);
SoundSource* PlayOnce(std::string_view name, float volume = 1, float pitch = 1);

/// Every source there is, playing or not.
const std::vector<SoundSource*>& All();

/// All sound stands still and still counts as playing, until the last hold is let go or its component is gone. Only
/// objects that run without the time scale are heard: menus and boxes over a frozen game.
void Hold(Component& by);
void LetGo(Component& by);
void LetGoAll();

void GroupVolume(SoundSource::Group group, float decibels);

// for the frame loop:
void Open(const std::string& record = {});  // without a device, or unopened, everything behaves alike, in silence
void Close();
void Step();
void Background(bool in);

}  // namespace Sound
