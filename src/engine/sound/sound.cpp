#include "engine/sound/sound.h"
#include "engine/assets/assets.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "engine/scene/holds.h"
#include "engine/scene/scenes.h"
#include "engine/sound/scene_sound.h"
#include "engine/sound/sound_device.h"
#include "engine/sound/stream.h"
#include <algorithm>
#include <cmath>

// A source keeps its own place in time, frame by frame, so that marks, ends and lips are the same on a silent machine,
// in a simulated run and on a tablet. The speaker follows.

COMPONENT(SoundSource)

namespace {

std::vector<SoundSource*> sources;
std::vector<SoundSource*> sounding;  // since the last step at the latest
Holds holds;
float groupGain[] = {1, 1};
bool audible = false;
double lastStep = 0;  // in real time

bool stoodStill = false;  // all sound, at the last step
struct {
    bool isLeft = false;
    float gain = 1;
    const SoundSource* music = nullptr;  // sounds on
} scene;

}  // namespace

/// Sounds once at the top of the scene and removes itself.
class OneShot : public Component {
public:
    void EveryFrame() override {
        if (!Need<SoundSource>().IsPlaying() && !Need<SoundSource>().IsPaused()) Destroy(&object());
    }
    SCENE_VALUES(OneShot, Component)
};
COMPONENT(OneShot)

void Read(const SceneValue& value, std::shared_ptr<const SoundClip>& to) {
    std::string name = value.Text();
    to = name.empty() ? nullptr : Assets::Find<SoundClip>(name);
    if (!to && !name.empty()) LogError("There is no sound '{}'", name);
}

void SoundSource::Created() { sources.push_back(this); }
void SoundSource::Enabled() {
    if (playAtStart) Play();
}
void SoundSource::Disabled() { Stop(); }
void SoundSource::Destroyed() {
    Stop();
    std::erase(sources, this);
}

void SoundSource::Play(std::shared_ptr<const SoundClip> newClip, float delay) {
    Stop();
    clip = std::move(newClip);
    if (!clip || !IsActive()) return;
    wait = std::max(0.0f, delay);
    state = wait > 0 ? State::Waiting : State::Playing;
}
void SoundSource::Play(std::string_view name) { Play(Assets::Find<SoundClip>(name)); }
void SoundSource::Play() { Play(clip); }

void SoundSource::Stop() {
    state = State::Stopped;
    place = 0;
    ended = false;
    watched = nullptr;
    std::erase(sounding, this);
    SoundDevice::Silence(*this);
}
void SoundSource::Pause() {
    if (state == State::Playing) state = State::Paused;
}
void SoundSource::Resume() {
    if (state == State::Paused) state = State::Playing;
}
bool SoundSource::IsPlaying() const { return state == State::Playing; }

void SoundSource::Place(float seconds) {
    place = clip ? std::clamp(seconds, 0.0f, clip->length) : 0;
    heard = nullptr;  // the speaker begins anew from there
    std::erase(sounding, this);
}

void SoundSource::Step(float time) {
    if (std::exchange(ended, false)) place = 0;
    if (state == State::Waiting && (wait -= FrameTime()) <= 0) state = State::Playing;
    else if (state == State::Playing) place += time * pitch;
    if (state != State::Playing || place < clip->length) return;
    if (loop) {
        place = clip->length > 0 ? std::fmod(place, clip->length) : 0;
    } else {
        SoundDevice::LetRing(*this);
        Stop();
        place = clip->length;
        ended = true;
    }
}

const std::vector<float>& SoundSource::Latest() {
    constexpr size_t count = 1024;
    if (state != State::Playing) {
        latest.clear();
        return latest;
    }
    if (!watched) watched = std::make_shared<SoundStream>(*clip);
    if (!watched->IsOpen()) return latest;
    // Usually only what was played since the last frame is new.
    auto now = sf_count_t(place * watched->Rate());
    if (now < watched->Place() || now > watched->Place() + watched->Rate()) {
        watched->Seek(std::max<sf_count_t>(0, now - count));
        latest.clear();
    }
    std::vector<float> samples = watched->Read(now - watched->Place());
    for (size_t i = 0; i < samples.size(); i += watched->Channels()) latest.push_back(samples[i]);
    if (latest.size() > count) latest.erase(latest.begin(), latest.end() - count);
    return latest;
}

namespace Sound {

SoundSource* PlayOnce(std::shared_ptr<const SoundClip> clip, float volume, float pitch) {
    if (!clip) return nullptr;
    Object& object = MakeObject("One shot: " + clip->name);
    object.RunWithoutTimeScale(holds.IsHeld());
    SoundSource& source = object.Add<SoundSource>();
    object.Add<OneShot>();
    source.volume = volume;
    source.pitch = pitch;
    source.Play(std::move(clip));
    return &source;
}
SoundSource* PlayOnce(std::string_view name, float volume, float pitch) {
    return PlayOnce(Assets::Find<SoundClip>(name), volume, pitch);
}

const std::vector<SoundSource*>& All() { return sources; }

void Hold(Component& by) { holds.Hold(by); }
void LetGo(Component& by) { holds.LetGo(by); }
void LetGoAll() { holds.LetGoAll(); }

void LeaveScene(const SoundSource* music) {
    if (scene.isLeft) return;
    scene = {.isLeft = true, .gain = stoodStill ? 0.0f : 1.0f, .music = music};  // what was silent stays so
}
void EnterScene() { scene = {}; }

void GroupVolume(SoundSource::Group group, float decibels) {
    groupGain[int(group)] = decibels <= -60 ? 0 : std::pow(10.0f, decibels / 20);
}

void Open(const std::string& record) {
    audible = true;
    SoundDevice::Open(record);
}
void Close() {
    if (audible) SoundDevice::Close();
    audible = false;
    EnterScene();
}
void Background(bool in) {
    if (audible) SoundDevice::Pause(in);
    lastStep = Clock::RealSeconds();
}

/// No speaker waits for a frame that takes long: what sounded before it has sounded on, as far as it was fed.
static void SoundOn(float time) {
    for (SoundSource* source : sounding) SoundDevice::HasSounded(*source, std::min(time, SoundDevice::ahead));
    if (audible) SoundDevice::Step(time);
}

void Step() {
    constexpr float longestUsual = 1 / 30.0f, farewell = 0.3f;
    double now = Clock::RealSeconds();
    float passed = float(now - std::exchange(lastStep, now));
    float time = std::min(passed, longestUsual);
    if (passed > time) SoundOn(passed - time);

    stoodStill = holds.IsHeld();
    if (scene.isLeft) scene.gain = std::max(0.0f, scene.gain - time / farewell);
    sounding.clear();
    for (SoundSource* source : sources) {
        bool isOverGame = source->object().RunsWithoutTimeScale();
        bool held = stoodStill && !isOverGame;
        float gain = source->muted ? 0 : std::clamp(source->volume, 0.0f, 1.0f) * groupGain[int(source->group)];
        if (!isOverGame && source != scene.music) gain *= scene.gain;
        if (source->IsPlaying() && !held) sounding.push_back(source);
        // Heard first, moved on then: a clip's first sound may last less than a frame.
        if (audible && (source->IsPlaying() || source->IsPaused())) SoundDevice::Follow(*source, gain, held);
        if (!held) source->Step(time);
    }
    if (audible) SoundDevice::Step(time);
}

}  // namespace Sound
