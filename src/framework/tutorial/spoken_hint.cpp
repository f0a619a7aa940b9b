#include "framework/tutorial/spoken_hint.h"
#include "app/resource.h"
#include "app/voice.h"
#include "engine/clock.h"

COMPONENT(SpokenHint)

Task SpokenHint::Speak() {
    while (true) {
        co_await Until([] { return Clock::IsHeld() || !LocalizationManager::IsPlaying(); });
        Need<SoundSource>().Play(TxResource::Load<SoundClip>(clip));
        co_await Until([this] { return !Need<SoundSource>().IsPlaying(); });
        co_await Seconds(pause);
    }
}
