/*
 * Fills the loop's steps with blocks of tasks, coins, level rounds and a game clock of its own. A
 * changed level empties the block before the next task is drawn, so that `GenerateTaskBlock` can
 * fill it afresh. When the time is up, `CheckGameTime` only raises `endOfTraining`, and the
 * running task is still recorded.
 */
#include "framework/loops/math_game.h"
#include "app/sound/voice.h"
#include "engine/clock.h"

void MathLoop::Prepare() {
    GameLoop::Prepare();
    blockController = Scenes::First<Blockcontroller>();
    LoadTaskItems();
}

void MathLoop::StartGameTimer() {
    // With 100 s counted and the clock at 500, the start is set to 400: at 530, 130 s have been
    // played.
    if (!gameBegan) gameBegan = Clock::Seconds() - gameCounted;
}

void MathLoop::StopGameTimer() {
    if (gameBegan) gameCounted = Clock::Seconds() - *gameBegan;
    gameBegan.reset();
}

void MathLoop::CheckGameTime() {
    constexpr double totalGameTime = 600;
    if (!gameBegan) return;
    double played = Clock::Seconds() - *gameBegan;
    UpdateSandclock(float((totalGameTime - std::floor(played)) / totalGameTime * 100));
    if (played >= totalGameTime) endOfTraining = true;
}

Task MathLoop::PauseVoice(float seconds) {
    LocalizationManager::Pause();
    co_await Seconds(seconds);
    LocalizationManager::Resume();
}

void MathLoop::TakeTask() {
    if (int level = blockController->m_level(); level != lastLevel) {
        lastLevel = level;
        ClearBlock();
    }
    GenerateTaskBlock();
    GetNextTask();
}

void MathLoop::Judge() {
    lastPlayerAnswerCorrect = SetLastPlayerAnswerWasCorrect();
    if (lastPlayerAnswerCorrect && evaluateThisTask) AddCoin();
}

void MathLoop::Record() {
    DataSave(blockController->m_level(), lastPlayerAnswerCorrect, std::trunc(Scenes::Seconds()) * 1000);
    blockController->AddRound(lastPlayerAnswerCorrect);
}

Task MathLoop::EndTask() {
    if (showShortTutorial && !endOfTraining) {
        // From here on the tutorial can no longer be skipped.
        showShortTutorial = isSkippable = false;
        co_await ShortTutorial();
    } else if (CheckIfWeShouldShowRewardNow()) {
        co_await ShowRewardSequence();
    }
}
