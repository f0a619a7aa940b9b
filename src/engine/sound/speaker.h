#pragma once
#include "engine/sound/sound.h"

/// The sound device. What is heard follows the sources' own place in time; a source never depends on it.
struct Speaker {
    static void Open();
    static void Close();
    static void Pause(bool pause);

    /// Makes audible what the source says of itself: clip, place, volume, pitch, held or not.
    static void Follow(SoundSource& source, float gain, bool held);
    static void Silence(SoundSource& source);
};
