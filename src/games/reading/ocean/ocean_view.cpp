/*
 * Puts the word line, the curtain and the ocean in step, mostly by waiting for one before starting
 * the next. A reward passes through the curtain twice: OnRewardSequence closes and opens it,
 * OnPostRewardSequence closes it again, and OnFinishGame must follow to open it.
 */
#include "games/reading/ocean/ocean_view.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "framework/reading/sounds.h"

COMPONENT(m4g07_view)

static constexpr float curtainTime = 0.5f;
static constexpr float showsWrongInput = 2;  // seconds

void m4g07_view::FadeCurtain(float alpha) {
    Tweens::Stop(*fadeToBlackCurtain);
    Tween(FadeTo(*fadeToBlackCurtain, alpha), {.time = curtainTime});
}

Task m4g07_view::OnBeginGame() {
    FadeCurtain(0);
    ocean->EnterOcean();
    co_await ocean->DescendIntoWater();
}

Task m4g07_view::OnFinishGame(bool tutorialActive) {
    Log("OnFinishGame: _main.TutorialActive -> {}", tutorialActive ? "True" : "False");
    FadeCurtain(0);
    co_await ocean->Ascend(tutorialActive);
}

Task m4g07_view::OnNewTask(Word word) {
    OnResetTaskView();
    co_await Seconds(0.2f);
    SetWord(word);
    ToggleFields(true);
    co_await Seconds(fadeInTime + 1);
}

Task m4g07_view::OnFeedback(bool correct) {
    // A wrong input stays readable for 2 seconds before RevealWord replaces it with the solution.
    if (!correct) co_await Seconds(showsWrongInput);
    RevealWord();
    if (activeWord.IsTarget()) co_await ShowRelative();
    co_await Seconds(delayAfterBasewordNegative);
    if (activeWord.IsTarget()) co_await HideRelative();
    co_await Seconds(fadeOutTime);
    co_await ocean->Feedback(correct);
}

Task m4g07_view::OnRewardSequence() {
    co_await Seconds(1);
    FadeCurtain(1);
    co_await Seconds(curtainTime);
    // The curtain has just become opaque. It starts to open here, but DescendToGround swaps the
    // segments before its own first wait, so the change stays hidden.
    FadeCurtain(0);
    reading::PlaySharedAudioClip(reading::Clips::shared_winninggame);
    co_await ocean->DescendToGround();
}

Task m4g07_view::OnPostRewardSequence() {
    co_await Seconds(5);
    FadeCurtain(1);
    co_await Seconds(curtainTime);
}
