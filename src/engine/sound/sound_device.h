#pragma once
#include "engine/sound/sound.h"

/// The sound device. What is heard follows the sources' own place in time; a source never depends on it.
struct SoundDevice {
    static constexpr float ahead = 0.75f;  // seconds that it goes on by itself, at least

    /// With a file to record to there is no device: what would be heard is written there, in step with `Step`.
    static void Open(const std::string& record);
    static void Close();
    static inline bool isMuted = false;  // a device was wanted, and there is none
    static void Mute();                  // as if there was none, until `Close`
    static void Pause(bool pause);
    static void Step(float time);

    /// Makes audible what the source says of itself: clip, place, volume, pitch, held or not.
    static void Follow(SoundSource& source, float gain, bool held);
    static void Silence(SoundSource& source);
    /// The source has been heard for so much longer than it knew.
    static void HasSounded(SoundSource& source, float time) { source.place += time * source.pitch; }
    /// The source has reached its clip's end; what the device still has of it is heard.
    static void LetRing(SoundSource& source);
};
