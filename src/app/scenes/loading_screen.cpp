/*
 * Shows the loading screen between scenes. Show starts a task that fades the canvas in, waits
 * until SceneLoaded raises nextLevelWasLoaded for a scene other than TransitionScene, and fades it
 * out again; the bar grows separately through SetProgessBarProgress.
 */
#include "app/scenes/loading_screen.h"
#include "app/texts/texts.h"
#include "engine/random.h"

COMPONENT(TxLoadingScreen)

void TxLoadingScreen::Created() {
    canvasGroup->Opacity(0);
    canvasGroup->object().Hide();
    // The full width has to be read before the first Show narrows the bar to minBarWidth.
    maxBarWidth = loadingBar->Size().x;
    Scenes::Loaded.Add(this, &TxLoadingScreen::SceneLoaded);
}

void TxLoadingScreen::SceneLoaded(const std::string& scene) {
    if (scene != "TransitionScene") nextLevelWasLoaded = true;
}

void TxLoadingScreen::Show() {
    StopTask<&TxLoadingScreen::ShowUntilLoaded>();  // the last scene may have been a very short one
    Start(ShowUntilLoaded());
}

Task TxLoadingScreen::ShowUntilLoaded() {
    tippsText->Words(TextOf(std::to_string(Random().Inclusive(1060, 1065))));
    growth.Stop();
    loadingBar->Width(minBarWidth);

    nextLevelWasLoaded = false;
    canvasGroup->object().Show();
    Tweens::Stop(*canvasGroup);
    Tween(FadeTo(*canvasGroup, 1), {.time = 0.5f, .ease = Ease::Linear});
    while (!nextLevelWasLoaded) co_await NextFrame();

    Tween(FadeTo(*canvasGroup, 0), {.time = 1, .ease = Ease::Linear});
    co_await Seconds(1);
    canvasGroup->object().Hide();
}

void TxLoadingScreen::SetProgessBarProgress(float zeroToOne) {
    growth.Stop();
    // With minBarWidth 90 and a full width of 690, progress 0.33 gives 90 + 600 * 0.33 = 288.
    growth = Tween(SizeTo(loadingBar->object(), {SetLoadingBarSize(zeroToOne), loadingBar->Size().y}), {.time = 0.4f});
}
