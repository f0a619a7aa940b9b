/*
 * Puts the folder before a clip's bare name and lets LocalizationManager play or measure the clip,
 * so callers never handle paths.
 */
#include "assessment/shared/test_voice.h"
#include "app/sound/voice.h"
#include "engine/assets/kinds.h"
#include "engine/log.h"

namespace assessment::voice {

static std::string PathOf(const std::string& name) { return "txr/test/" + name; }

void Play(const std::string& name, Channel channel, float delay) {
    try {
        LocalizationManager::PlayDelayed(PathOf(name), delay, channel);
    } catch (const ClipNotFoundException& missing) {
        LogError(missing.what());
    }
}

SoundSource* PlayAside(const std::string& name) { return LocalizationManager::PlayOneShot(PathOf(name)); }

float Length(const std::string& name) {
    try {
        return LocalizationManager::GetClip(PathOf(name))->length;
    } catch (const ClipNotFoundException&) {
        // No log line here, since Play writes one for the same name; with 0 a wait for the clip's
        // end is over at once.
        return 0;
    }
}

}  // namespace assessment::voice
