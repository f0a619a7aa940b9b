/*
 * Measures how loud the voices are and switches characters between talking and idling. Each
 * `TxTalkerSound` enters itself in the shared list `voices`; `TxTalkerAnimation` asks that list
 * through `AnybodyTalks` and fades when the answer changes.
 */
#include "framework/tutorial/talker.h"
#include "engine/interface/canvas.h"
#include <algorithm>
#include <cmath>

COMPONENT(TxTalkerSound)
COMPONENT(TxTalkerAnimation)

static std::vector<Ref<TxTalkerSound>> voices;

void TxTalkerSound::Created() {
    // Voices that are gone are cleared out only here, so whoever reads the list must check each
    // entry.
    std::erase_if(voices, [](auto& voice) { return !voice; });
    voices.push_back(this);
}

float TxTalkerSound::Loudness() const {
    float loudest = 0;
    for (Component* component : object().Components()) {
        auto* source = dynamic_cast<SoundSource*>(component);
        if (!source || !source->IsPlaying()) continue;
        float sum = 0;
        auto& samples = source->Latest();
        for (float sample : samples) sum += sample * sample;
        // The loudest source counts, not the sum. The check for empty samples avoids dividing by
        // zero.
        if (!samples.empty()) loudest = std::max(loudest, std::sqrt(sum / samples.size()));
    }
    return loudest;
}

/// Over a frozen game the held voices are silent.
bool TxTalkerSound::IsTalking(int threshold) const {
    // Rounded to whole hundredths before comparing: at threshold 2, 0.024 is silence and 0.026 is
    // talk.
    return FrameTime() > 0 && std::lrint(Loudness() * 100) > threshold;
}

bool TxTalkerSound::AnybodyTalks(int threshold, const Canvas* on) {
    return std::ranges::any_of(voices, [=](auto& voice) {
        return voice && (!on || Canvas::Of(voice->object()) == on) && voice->IsTalking(threshold);
    });
}

void TxTalkerAnimation::EveryFrame() {
    const Canvas* heeded = onlyOwnCanvas ? Canvas::Of(object()) : nullptr;
    if ((cooldown -= FrameTime()) > 0 || talks == TxTalkerSound::AnybodyTalks(2, heeded)) return;
    talks = !talks;
    // Set on opening alone: the mouth stays open for at least that long, then closes at the first
    // silent frame, and may open again at once.
    if (talks) cooldown = cooldownBetweenSwitchingStates;
    Need<Character>().Fade(talks ? talkAnimation : idleAnimation, 0.15f);
}
