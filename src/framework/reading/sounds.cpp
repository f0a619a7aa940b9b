/*
 * Finds the sounds of the reading games by name and plays or waits for them. `Say` starts a clip
 * and passes what was played to `Heard`, which counts out its length.
 */
#include "framework/reading/sounds.h"
#include "app/utility.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "framework/loops/task_item.h"

std::shared_ptr<const SoundClip> TxGameBaseAudioClips::GetClip(Clips clip) {
    // The enumerator is the file name: `shared_sfx_ding` becomes "txs/sfx/shared_sfx_ding", so
    // renaming one means renaming its resource.
    std::string name(EnumName(clip));
    std::string folder = clip == Clips::shared_click ? "tx/sfx/" : "txs/sfx/";  // the math edition clicks, too
    auto sound = TxResource::Find<SoundClip>(folder + name);
    if (!sound) LogError("GameBase AudioClip not found: {}", name);
    return sound;
}

namespace reading {

std::shared_ptr<const SoundClip> PlaySharedAudioClip(Clips clip) {
    return TxUtility::PlayClipSafe(TxGameBaseAudioClips::GetClip(clip));
}

std::shared_ptr<const SoundClip> WordClip(const std::string& name) {
    return TaskItem::GetClip(TxResource::items, name);
}

std::shared_ptr<const SoundClip> AdditionalClip(const std::string& ending) {
    return TxResource::Load<SoundClip>("txs/sfx/games/additional/" + Scenes::ActiveName() + ending);
}

// Goes by the length, not by the playback: 1.5 seconds and a pause of 1 make 2.5. Without a clip
// the pause remains.
Task Heard(std::shared_ptr<const SoundClip> clip, float pause) { co_await Seconds((clip ? clip->length : 0) + pause); }

Task Say(std::shared_ptr<const SoundClip> clip, float pause) { co_await Heard(TxUtility::PlayClipSafe(clip), pause); }

}  // namespace reading
