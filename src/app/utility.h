#pragma once
#include "engine/data/numbers.h"
#include "engine/sound/sound.h"

/// Small things that the whole app uses.
struct TxUtility {
    /// The game's speed, with all its sound: 0 freezes, 1 is as usual.
    static void SetTimeScaleAndAudioPitches(float timeScale);

    /// Plays a short sound on one of ten players that all share, one frame later, and gives it back at once. With all ten
    /// busy it stays silent.
    static std::shared_ptr<const SoundClip> PlayClipSafe(std::shared_ptr<const SoundClip> clip, float volume = 1);

    /// "1.5" and "1,5" are both 1.5.
    static bool FloatTryParseCultureInvariant(std::string_view text, float& number);
    static float FloatParseCultureInvariant(std::string_view text) { return ReadFloat(text).value_or(0); }
};

struct AudioExtensionMethodsTx {
    /// Once, on a player of its own: the source gives only its volume.
    static void PlayOneShotTobix(const SoundSource& source, std::shared_ptr<const SoundClip> clip);
    static void PlayOneShotTobix(const SoundSource& source, std::shared_ptr<const SoundClip> clip, float volume);
};
