/*
 * Leads a game from its introduction through the tutorial and the play to saving and the end of
 * the scene. The whole course is one task, kept in running; skipping or repeating the tutorial
 * stops it and starts another one at a later or earlier point. The voice steers the tutorial
 * through two flags, marked and hasSpoken, which the handlers in Started set and Mark waits for.
 */
#include "framework/loops/game.h"
#include "app/sound/voice.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "framework/debug_control.h"

Object& Game::InScene(const std::string& name) {
    if (Object* object = Scenes::Find(name, Hidden::Included)) return *object;
    throw std::runtime_error("the scene needs a '" + name + "'");
}

void Game::Started() {
    gameUi = &InScene("UI_CONTROL").Need<UIControl>();
    tutBox = &InScene("TutorialBox").Need<TutorialBox>();
    gameUi->SkipTutorial.Add(this, &Game::SkipTutorial);
    LocalizationManager::OnTrigger.Add(this, [this] { marked = true; });
    LocalizationManager::OnChannelEndedTrigger.Add(this,
                                                   [this](int channel) { hasSpoken = hasSpoken || channel == 0; });
    LocalizationManager::OnChannelBegins.Add(this, [this](int channel) {
        // A new clip on channel 0 clears both flags, or a mark left by the clip before would
        // release the next wait too early.
        if (channel == 0) marked = hasSpoken = false;
    });
    DebugMode::BringPanel();
    Prepare();
    running = Start(Run());
}

Task Game::Run() {
    co_await Introduce();
    co_await Tutorial();
    co_await PlayToTheEnd();
}

Task Game::PlayToTheEnd() {
    repeatsByReloading = false;
    // This runs again after each repeated tutorial, and a second handler would start the
    // repetition twice. Until the first play begins, no handler is added here.
    if (!gameUi->RepeatTutorial.HasHandlers()) gameUi->RepeatTutorial.Add(this, &Game::RepeatTutorial);
    try {
        co_await Play();
    } catch (const std::exception& error) {
        LogException(error, "Play", object().name);  // what was played so far counts
    }
    if (isDemo) co_return;
    TxGameManager::SaveData(gameUi->p_coins());
    TxGameManager::EndScene();
}

bool Game::Speak(const std::string& clip) {
    try {
        LocalizationManager::Play(clip);
        return true;
    } catch (const ClipNotFoundException& error) {
        LogError(error.what());
        return false;
    }
}

/// A child can play without it, too.
Task Game::Explain() {
    try {
        // Without the voice the steps are left out, as one that awaits Mark would have nothing to
        // release it.
        if (Speak(TutorialVoice())) co_await TutorialSteps();
    } catch (const std::exception& error) {
        LogException(error, "TutorialSteps", object().name);
    }
}

Task Game::Tutorial() {
    for (;; co_await Seconds(repeatsAfter)) {
        gameUi->skipBTN->Show(isSkippable);
        co_await Explain();
        ResetTutorialView();
        gameUi->skipBTN->Hide();
        if (co_await WantsToPlay()) break;
        if (repeatsByReloading) {
            gameUi->RestartGame();
            // Keeps the loop from explaining once more after the restart was asked for.
            co_await Signal();  // for ever
        }
    }
    if (playsAfter > 0) co_await Seconds(playsAfter);
}

TaskOf<bool> Game::WantsToPlay() {
    // -1 stands for no answer yet and is set before the box appears, or the answer of the last
    // round would count at once. 1 means play; another answer repeats the tutorial.
    tutBox->p_tutorialstatus = -1;
    tutBox->object().Show();
    co_await Until([this] { return tutBox->p_tutorialstatus != -1; });
    LocalizationManager::Stop();
    tutBox->object().Hide();
    co_return tutBox->p_tutorialstatus == 1;
}

Task Game::TutorialAgain() {
    gameUi->TutorialActive = true;
    gameUi->Clock_SetTimer(10);  // as it stands when a scene begins
    ResetTutorialView();         // of what the last task has left, too
    co_await Tutorial();
}

void Game::LeaveTutorial() {
    // The task is stopped first, so that it cannot go on while things are put back. The view is
    // reset last, after the tweens have jumped to their ends, which would otherwise overwrite it.
    running.Stop();
    gameUi->skipBTN->Hide();
    tutBox->object().Hide();
    if (completesTweens) Tweens::CompleteAll();
    ResetTutorialView();
}

void Game::SkipTutorial() {
    LeaveTutorial();
    // Goes straight to the play, without the question and the pause of playsAfter.
    running = Start(PlayToTheEnd());
}

void Game::RepeatTutorial() {
    LeaveTutorial();
    running = Start(RepeatAndPlayOn());
}

Task Game::RepeatAndPlayOn() {
    co_await TutorialAgain();
    co_await PlayToTheEnd();
}

Task Game::Mark() {
    co_await Until([this] { return marked || hasSpoken; });
    // Uses up one mark, so the next wait needs a new one. hasSpoken stays set until channel 0
    // begins again, so waits after the end of the speech pass at once.
    marked = false;
}
