#pragma once
#include "engine/scene/component.h"
#include <memory>

struct SoundClip;    // from the assets: samples, length, own name

/// Plays one clip at a time. A new clip replaces the running one and a pending delayed start.
class SoundSource : public Component {
public:
    void Play(std::string_view name);
    void Play(std::shared_ptr<const SoundClip> clip, float delay = 0);
    void Play();                         // the clip that is set
    void Stop();
    void Pause();
    void Resume();
    bool IsPlaying() const;              // true at once after `Play` and at pitch 0; false while paused by itself
    float Place() const;                 // seconds; at the clip's length for the rest of the frame in which it ended
    void Place(float seconds);

    std::shared_ptr<const SoundClip> clip;
    float volume = 1, pitch = 1;
    bool loop = false, muted = false;
    enum class Group { Sounds, Music } group = Group::Sounds;

    /// The latest output samples of the first channel, for moving lips.
    const std::vector<float>& Latest() const;
};

namespace Sound {
/// Sounds on its own and outlives its caller, not its scene; found, held and pitched like all others.
SoundSource& PlayOnce(std::shared_ptr<const SoundClip> clip, float volume = 1, float pitch = 1);
SoundSource* PlayOnce(std::string_view name, float volume = 1, float pitch = 1);

std::vector<SoundSource*> All();
void Hold(Component& by);                // all sound stands still and still counts as playing
void LetGo(Component& by);
void GroupVolume(SoundSource::Group group, float decibels);
} // namespace Sound
