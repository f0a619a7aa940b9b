#include "games/math_edition/frog_pond/frog_pond.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "engine/log.h"
#include "framework/player.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(TxrGame20)

static constexpr double gameTime = 600;  // seconds

void TxrGame20::Created() {
    usePostTutorial = true;
    UIScript->frog->Need<PressArea>().clicked.Add(this, [this](const Press&) { OnClickFrog(); });
    UIScript->keyboard->UserClicked.Add(this, [this](StoneKeyboard&, const MyEventArgs& key) { OnInput(key.Number); });
}

void TxrGame20::LoadTaskItems() {
    for (const std::string& name : levellingFile)
        if (auto table = TxResource::Load<TextAsset>(name))
            std::ranges::copy(TxrGame20Levelling::Read(table->text, blockController->m_blockSize),
                              std::back_inserter(levelling));
}

/// Whoever touches it again and again before the game begins still does so when the first task is there.
void TxrGame20::OnClickFrog() {
    bool hasJustCome = inputEnabled && gameUi->Clock_GetTimeTakenInMs() < 2000;
    if (IsWaitingForInput() && !hasJustCome) OnUserInputFinished();
    else UIScript->Quak();
}

// ---- the tutorial

Task TxrGame20::TutorialSteps() {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    ResetTutorialView();
    co_await Mark();
    LocalizationManager::Pause();
    SetTask({.top = {true, {1, 2, 3}}, .bottom = {true, {1, 3, {}}}, .solutions = {{{}, {}, {4}}}});
    UIScript->MoveLogsIn();
    co_await Seconds(2);
    LocalizationManager::Resume();

    co_await Mark();
    LocalizationManager::Pause();
    co_await TouchOfFrog();
    UIScript->SadFrog();
    co_await Seconds(2);
    LocalizationManager::Resume();
    co_await Mark();
    UIScript->PunchLog(*UIScript->logTop);
    co_await Mark();
    UIScript->PunchLog(*UIScript->logBottom);

    co_await Mark();
    LocalizationManager::Pause();
    UIScript->keyboard->Show();
    co_await Seconds(1);
    co_await ShowSolution(4);
    co_await Seconds(1);
    LocalizationManager::Resume();
    co_await Mark();
    LocalizationManager::Pause();
    SetTask({.top = {false, {4, 3, 1}}, .bottom = {false, {4, 2, {}}}, .solutions = {{{}, {}, {2}}}});
    UIScript->MoveLogsIn();
    co_await Seconds(2);
    LocalizationManager::Resume();
    co_await Mark();
    co_await ShowSolution(2);
    ResetTutorialView();
    LocalizationManager::Resume();
}

/// The hand shows where, and the frog calls until the child touches it.
Task TxrGame20::TouchOfFrog() {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    hand->MoveToTransformAndStartClickLoop(UIScript->frog->object(), 1, 0, 60);
    UIScript->Repeat(2, 4, [ui = UIScript] {
        if (!LocalizationManager::IsPlaying()) ui->Quak();
    });
    co_await WaitForUserInput(false);
    UIScript->CancelCalls();
    hand->HideCursorToBottomOfScreen();
}

/// The hand types it, and the logs float away.
Task TxrGame20::ShowSolution(int key) {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    hand->MoveToTransformAndStartClickLoop(*UIScript->keyboard->object().Child(std::to_string(key)), 1, 0, 0, false);
    co_await Seconds(2);
    answer.Solve();
    UIScript->Show(answer);
    co_await Seconds(1);
    hand->HideCursorToBottomOfScreen();
    co_await Seconds(4);
    UIScript->MoveLogsOut();
    co_await Seconds(1);
}

void TxrGame20::ResetTutorialView() {
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    UIScript->CancelCalls();
    UIScript->Reset();
    inputEnabled = false;
}

Task TxrGame20::PostTutorialSteps() {
    co_await TouchOfFrog();
    LocalizationManager::Stop();
    UIScript->Hop();
    co_await Seconds(1);
    began = Clock::Seconds();
}

// ---- the tasks

void TxrGame20::GenerateTaskBlock() {
    if (!currentBlockItems.empty()) return;
    const TxrGame20Levelling& level = levelling.at(std::min<size_t>(blockController->m_level(), levelling.size() - 1));
    Log("GenerateTaskBlock >>> maxSum1: {} maxSum2: {} maxRes: {} maxN: {} Zehnerübergänge: {}",
        level.zahlenraumSummand1Max, level.zahlenraumSummand2Max, level.zahlenraumErgebnisMax, level.zahlenraumNMax,
        level.zehnerUebergaenge);
    currentBlockItems = level.Block(blockController->m_blockSize);
    feedbackTime = level.feedbackTime;
}

void TxrGame20::SetTask(const TxrGame20TaskItem& task) {
    answer = TxrGame20Answer(task);
    UIScript->Show(answer);
}

Task TxrGame20::ShowTask() {
    taskTime = currentItem.timeInSeconds;
    SetTask(currentItem);
    UIScript->MoveLogsIn();
    co_await Seconds(0.8f);
    UIScript->keyboard->Show();
    inputEnabled = true;
    Sound::PlayOnce(sfxInteraction);
    co_await NextFrame();
}

void TxrGame20::OnInput(int digit) {
    if (!inputEnabled) return;
    if (answer.Input(digit)) Sound::PlayOnce(sfxInteraction);
    if (!answer.IsOver()) return UIScript->Show(answer);
    inputEnabled = false;
    OnUserInputFinished();
}

bool TxrGame20::SetLastPlayerAnswerWasCorrect() {
    tasksDoneCount = tasksDoneCount % blockController->m_blockSize + 1;
    return answer.bottom.IsTrue();
}

Task TxrGame20::ShowFeedback() {
    inputEnabled = false;
    gameUi->SetFaces(lastPlayerAnswerCorrect, 1);
    if (!lastPlayerAnswerCorrect) UIScript->SadFrog();
    answer.End();
    UIScript->Show(answer);
    float seconds = feedbackTime / 1000.f + 3;
    co_await Seconds(seconds);
    if (lastPlayerAnswerCorrect) {
        co_await UIScript->JumpToNextLeaf();
    } else {
        TxrGame20Answer solution = answer;
        solution.Solve();
        UIScript->Show(solution);
        co_await Seconds(seconds);
        UIScript->MoveLogsOut();
        co_await Seconds(2);
    }
    double left = gameTime - std::floor(Clock::Seconds() - began);
    UpdateSandclock(float(left / gameTime * 100));
    if (left <= 0) endOfTraining = true;
    co_await NextFrame();
}

Cells TxrGame20::AddCustomDataForDataSave() {
    const Equation& typed = answer.bottom;
    return {{"taskType", currentItem.taskType},
            {"itemType", currentItem.variantA ? "A" : "B"},
            {"equoationTop", currentItem.top.Text()},
            {"equotationBottom", currentItem.bottom.Text()},
            {"solution", currentItem.SolutionText()},
            {"response", typed.Text(0) + ";" + typed.Text(1) + ";" + typed.Text(2)}};
}

// ---- who plays it in trial runs

class TxrGame20_Player : public Player {
    Task Play() override {
        auto& game = Need<TxrGame20>();
        if (!game.IsWaitingForInput()) co_return;
        co_await Seconds(2);
        if (!game.Asks()) {
            co_await Tap(&game.UIScript->frog->object());
            co_return;
        }
        for (bool right = AnswersRight(); game.Asks();) {
            int digit = game.Asks()->NextDigit();
            co_await Tap(game.UIScript->keyboard->object().Child(std::to_string(right ? digit : (digit + 5) % 10)));
            co_await Seconds(0.5f);
        }
    }
    SCENE_VALUES(TxrGame20_Player, Player)
};
COMPONENT(TxrGame20_Player)
