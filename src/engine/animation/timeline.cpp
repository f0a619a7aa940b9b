/*
 * Plays a voice recording and poses the tracks below the director to match it. Moments are a mark
 * and an offset, which `Timeline::TimeOf` turns into seconds. `RebuildGraph` gathers the tracks
 * and their resting values; `Step` then advances `time`, poses the tracks for it, plays the sounds
 * it has passed and lets the voice follow. `time` leads, and the voice is corrected towards it,
 * not the other way round.
 */
#include "engine/animation/timeline.h"
#include "engine/animation/character.h"
#include "engine/assets/assets.h"
#include "engine/clock.h"
#include "engine/data/numbers.h"
#include "engine/data/table.h"
#include "engine/interface/canvas.h"
#include "engine/tweens/ease.h"
#include <algorithm>

COMPONENT(TimelineTrack)
COMPONENT(TimelineDirector)

// ---- times

void Read(const SceneValue& value, Moment& to) {
    to = {};
    if (value.IsNumber()) return Read(value, to.mark);
    std::string text = value.Text();
    // "3-0.5" splits at the sign into mark 3 and -0.5 seconds. Text without a sign fails, as a
    // bare mark has to be a number.
    size_t sign = text.find_first_of("+-");
    auto mark = ReadInt(text.substr(0, sign));
    auto seconds = sign == text.npos ? std::nullopt : ReadFloat(text.substr(sign + 1));
    if (!mark || !seconds) value.Fail("a moment is a mark, or a mark and seconds: \"3+0.5\"");
    to = {*mark, text[sign] == '+' ? *seconds : -*seconds};
}

void Read(const SceneValue& value, std::optional<Moment>& to) { Read(value, to.emplace()); }

void Read(const SceneValue& value, Timeline& to) {
    to.voice = Assets::Find<SoundClip>(value.Text());
    if (!to.voice) value.Fail("there is no voice '" + value.Text() + "'");
    auto timing = Assets::Find<TextAsset>(value.Text());
    to.marks = SortedNumbers(timing ? timing->text : "");
}

float Timeline::Duration() const { return voice ? voice->length : 0; }

// Marks count from 1, and 0 is the beginning. With marks at 1.5 and 4 in a longer voice, "2-0.5"
// is 3.5, while mark 3 is the end, whatever its offset.
float Timeline::TimeOf(Moment moment) const {
    if (moment.mark > int(marks.size())) return Duration();
    return std::clamp((moment.mark > 0 ? marks[moment.mark - 1] : 0) + moment.offset, 0.f, Duration());
}

// ---- a track

static float Progress(float since, float seconds) {
    if (since < 0) return 0;
    // With `seconds` 0 this is 1 as soon as `since` is 0, so the division is not reached.
    return since >= seconds ? 1 : since / seconds;
}

template <class Value> static Value ValueAt(Value value, const std::vector<TimelineTrack::Ramp<Value>>& ramps,
                                            const Timeline& timeline, float time) {
    // Ramps work in list order, each pulling the result so far towards its goal. The jump is a
    // bow: halfway, 4 * 0.5 * 0.5 adds the full height, and both ends add none.
    for (auto& ramp : ramps) {
        float part = Ease(Ease::SineInOut).At(Progress(time - timeline.TimeOf(ramp.at), ramp.in));
        value = value + (ramp.to - value) * part;
        if constexpr (std::is_same_v<Value, Vec2>) value.y += ramp.jump * 4 * part * (1 - part);
    }
    return value;
}

void TimelineTrack::KeepRestingPose() {
    // Taken once: after the first pose the object carries animated values, and a rebuild would
    // mistake those for rest.
    if (std::exchange(knowsRest, true)) return;
    place = object().Place();
    scale = object().Scale();
    angle = object().LocalAngles().z;
    if (auto* group = Get<CanvasGroup>()) opacity = group->Opacity();
    else if (auto* picture = Get<Drawable>()) opacity = picture->Alpha();
}

void TimelineTrack::Pose(const Timeline& timeline, float time) {
    Object& own = object();
    float since = time - timeline.TimeOf(from.value_or(Moment{}));
    if (from || to) own.Show(since >= 0 && (!to || time < timeline.TimeOf(*to)));

    if (!moves.empty()) {
        Vec3 now(ValueAt(place.XY(), moves, timeline, time), place.z);
        if (now != own.Place()) own.Place(now);
    }
    if (grows > 0 || !scales.empty()) {
        Vec3 now = scale * ValueAt(1.f, scales, timeline, time);
        if (grows > 0) now = now * Ease(Ease::BackOut).At(Progress(since, grows));
        if (now != own.Scale()) own.Scale(now);
    }
    if (!turns.empty()) own.LocalAngles({0, 0, ValueAt(angle, turns, timeline, time)});
    if (!fades.empty()) {
        float now = ValueAt(opacity, fades, timeline, time);
        if (auto* group = Get<CanvasGroup>()) group->Opacity(now);
        else Need<Drawable>().Alpha(now);
    }
    if (!clips.empty() || !talks.empty()) PoseCharacter(timeline, time);
}

void TimelineTrack::PoseCharacter(const Timeline& timeline, float time) {
    constexpr float breath = 0.6f;  // the silence before a mark
    auto* character = object().GetBelow<Character>(Hidden::Included);
    if (!character) ThrowMissingComponent(object(), typeid(Character));

    std::string wanted = "idle";
    float latest = -1;
    for (auto& [clip, moments] : clips)
        for (Moment moment : moments) {
            float begin = timeline.TimeOf(moment);
            // The clip begun last wins; of equal beginnings, the one met later in the loop.
            if (begin > time || begin < latest) continue;
            latest = begin;
            wanted = clip;
        }
    auto isHeard = [&](int mark) {
        // With marks at 1 and 3, mark 1 is heard until 2.4. The last mark runs to the end, since
        // the one behind it gives the duration.
        return timeline.TimeOf({mark}) <= time && time < timeline.TimeOf({mark + 1, -breath});
    };
    if (std::ranges::any_of(talks, isHeard))
        wanted = character->Shown()->ClipNamed(wanted + "_talk") ? wanted + "_talk" : "talk";

    // Without this, each frame would start the fade over.
    if (wanted == playing) return;
    character->Fade(wanted, playing.empty() ? 0 : 0.15f);
    playing = wanted;
}

void TimelineTrack::Sound(const Timeline& timeline, float before, float time) {
    // `before` counts and `time` does not, so a moment where two steps meet sounds once.
    for (Moment moment : sounds)
        if (before <= timeline.TimeOf(moment) && timeline.TimeOf(moment) < time) Need<SoundSource>().Play();
}

// ---- the director

void TimelineDirector::RebuildGraph() {
    tracks.clear();
    entrances.clear();
    for (TimelineTrack* track : object().AllBelow<TimelineTrack>(Hidden::Included)) {
        track->KeepRestingPose();
        tracks.push_back(track);
        if (track->from) entrances.push_back(timeline.TimeOf(*track->from));
    }
    std::ranges::sort(entrances);
    Time(0);
}

void TimelineDirector::Pause() {
    plays = false;
    LetVoiceFollow();
}

void TimelineDirector::Time(float seconds) {
    time = std::clamp(seconds, 0.f, Duration());
    // A jump stops the voice and leaves out the sounds in between; while playing, the next `Step`
    // starts the voice again and moves it to the new place.
    Need<SoundSource>().Stop();
    Pose();
}

void TimelineDirector::Step() {
    float aim = std::min(time + FrameTime(), Duration());
    // A step halts at each entrance on its way: going from 1.98 to 2.02 poses 2 first. Equal
    // entrances are visited once, and `plays` is asked anew each time, so a pause set meanwhile
    // holds the time there.
    for (float entrance : entrances)
        if (plays && time < entrance && entrance < aim) GoTo(entrance);
    if (plays) GoTo(aim);
    LetVoiceFollow();
}

void TimelineDirector::GoTo(float seconds) {
    float before = std::exchange(time, seconds);
    Pose();
    for (auto& track : tracks)
        if (track) track->Sound(timeline, before, time);
}

void TimelineDirector::Pose() {
    for (auto& track : tracks)
        if (track) track->Pose(timeline, time);
}

void TimelineDirector::LetVoiceFollow() {
    constexpr float unnoticed = 0.1f;  // seconds between voice and pictures
    SoundSource& voice = Need<SoundSource>();
    if (time >= Duration()) return voice.Stop();
    if (!plays || FrameTime() == 0) {
        voice.Pause();
        if (voice.IsPaused() && voice.Place() != time) voice.Place(time);
        return;
    }
    if (voice.IsPaused()) voice.Resume();
    else if (!voice.IsPlaying()) voice.Play(timeline.voice);
    voice.pitch = Clock::Scale();
    // Small drift is left alone, as a jump in the sound can be heard; at frames of 0.02 the limit
    // is 0.12 seconds.
    if (std::abs(voice.Place() - time) > unnoticed + FrameTime()) voice.Place(time);
}
