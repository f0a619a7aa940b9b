#pragma once
#include "engine/data/names.h"
#include "engine/sound/sound.h"

/// The sounds that all reading games share.
struct TxGameBaseAudioClips {
    enum class Clips {
        shared_click,
        shared_sfx_ding,
        shared_sfx_open_squeak,
        shared_sfx_rewardapplause,
        shared_sfx_swipeup,
        shared_tutorial_idle,
        shared_winninggame,
        shared_sfx_magic_select
    };
    BOOST_DESCRIBE_NESTED_ENUM(Clips, shared_click, shared_sfx_ding, shared_sfx_open_squeak, shared_sfx_rewardapplause,
                               shared_sfx_swipeup, shared_tutorial_idle, shared_winninggame, shared_sfx_magic_select)

    static std::shared_ptr<const SoundClip> GetClip(Clips clip);
};

namespace reading {

using Clips = TxGameBaseAudioClips::Clips;

/// Plays it, and gives it back.
std::shared_ptr<const SoundClip> PlaySharedAudioClip(Clips clip);

/// A spoken word of the word lists: "item_hase", or "hase".
std::shared_ptr<const SoundClip> WordClip(const std::string& name);
/// What the running game says beside its story and tutorial: "_start" in m4g01 is
/// "txs/sfx/games/additional/m4g01_start". A missing one is logged and gives none.
std::shared_ptr<const SoundClip> AdditionalClip(const std::string& ending);

/// Waits out a clip that has just begun, and a pause after it. None takes no time.
Task Heard(std::shared_ptr<const SoundClip> clip, float pause = 0);
/// Plays a clip and waits it out: `co_await Say(WordClip(currentItem.itemAudio), 1);`
Task Say(std::shared_ptr<const SoundClip> clip, float pause = 0);

}  // namespace reading
