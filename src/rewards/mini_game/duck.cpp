/*
 * Answers each tap with a wobble and a quack at a random pitch, and counts the taps until the mini
 * game may be loaded.
 */
#include "rewards/mini_game/duck.h"
#include "app/resources/asset_bundle.h"
#include "app/widgets/toggle_object.h"
#include "engine/assets/assets.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "rewards/mini_game/fader.h"

COMPONENT(RubberDuckGo)

void RubberDuckGo::Pressed(const Press&) {
    constexpr int tapsWithoutEffect = 20;
    if (!Tweens::IsTweened(object()))
        Tween({PunchScale(object(), {0.1f, 0.1f, 0.1f}), ShakeTurn(object(), {0, 0, 20})},
              {.time = 0.5f, .delay = 0.1f});

    // Each quack gets an object of its own, so quick taps can overlap at different pitches.
    auto& quack = MakeObject("TempAudio").Add<SoundSource>();
    quack.pitch = Random().Float(0.4f, 1.7f);
    quack.Play(duckSound);
    DestroyAfter(&quack.object(), duckSound->length + 0.1f);

    // Counted before comparing, so the 21st tap is the first that can load the scene, and only
    // with the toggle component beside it.
    if (++clickAmount > tapsWithoutEffect && Get<TxToggleGameObject>())
        TxAssetBundle::LoadScene(ScreenFaderSingleton::miniGame);
}
