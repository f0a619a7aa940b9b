#pragma once
#include "engine/sound/sound.h"

/// Small things that the whole app uses.
struct TxUtility {
    /// The game's speed, with all its sound: 0 freezes, 1 is as usual.
    static void SetTimeScaleAndAudioPitches(float timeScale);

    /// Plays a short sound on one of ten players that all share, one frame later, and gives it back at once. With all
    /// ten busy it stays silent.
    static std::shared_ptr<const SoundClip> PlayClipSafe(std::shared_ptr<const SoundClip> clip, float volume = 1);
};
