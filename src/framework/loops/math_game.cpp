#include "framework/loops/math_game.h"

void MathLoop::Prepare() {
    GameLoop::Prepare();
    blockController = Scenes::First<Blockcontroller>();
    LoadTaskItems();
}

void MathLoop::StartGameTimer() {
    if (!gameTimer.IsRunning()) gameBegan = Clock::Seconds();
    gameTimer.Start();
}

void MathLoop::CheckGameTime() {
    constexpr double totalGameTime = 600;
    if (!gameTimer.IsRunning()) return;
    // Game time is ahead only where a developer has sped it up.
    double played = std::max(gameTimer.Seconds(), Clock::Seconds() - gameBegan);
    UpdateSandclock(float((totalGameTime - std::floor(played)) / totalGameTime * 100));
    if (played >= totalGameTime) endOfTraining = true;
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
    if (CheckIfWeShouldShowRewardNow()) co_await ShowRewardSequence();
}
