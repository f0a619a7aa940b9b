#include "games/math_edition/frog_pond/frog_pond.h"
#include "app/sound/voice.h"
#include "engine/log.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

using namespace math_edition::frog_pond;

COMPONENT(TxrGame20)

static constexpr float logsArrive = 0.8f;  // seconds until a task takes digits
static constexpr float showsResult = 3;    // seconds for the marks, and again for the solution; a level may add to them

void TxrGame20::Created() {
    usePostTutorial = true;
    UIScript->frog->Need<PressArea>().clicked.Add(this, [this](const Press&) { OnClickFrog(); });
    UIScript->keyboard->UserClicked.Add(this, [this](StoneKeyboard&, const MyEventArgs& key) { OnInput(key.Number); });
}

void TxrGame20::OnClickFrog() {
    if (IsWaitingForInput()) OnUserInputFinished();
}

// ---- the tutorial

Task TxrGame20::TutorialSteps() {
    StopGameTimer();
    ResetTutorialView();
    co_await Mark();
    SetTask({.top = {true, {1, 2, 3}}, .bottom = {true, {1, 3, {}}}, .solutions = {{{}, {}, {4}}}});
    UIScript->MoveLogsIn();
    co_await PauseVoice(2);

    co_await Mark();
    LocalizationManager::Pause();
    PointAtFrog();
    co_await WaitForUserInput(false);
    UIScript->SadFrog();
    StopPointing();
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
    SetTask({.top = {false, {4, 3, 1}}, .bottom = {false, {4, 2, {}}}, .solutions = {{{}, {}, {2}}}});
    UIScript->MoveLogsIn();
    co_await PauseVoice(2);
    co_await Mark();
    co_await ShowSolution(2);
    ResetTutorialView();
    LocalizationManager::Resume();
}

void TxrGame20::PointAtFrog() {
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(UIScript->frog->object(), 0.4f, 0, 60);
    invitation->Show();
}
void TxrGame20::StopPointing() {
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    invitation->Hide();
}

/// The hand types it, and the logs float away.
Task TxrGame20::ShowSolution(int key) {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    hand->MoveToTransformAndStartClickLoop(UIScript->keyboard->KeyOf(key).object(), 1, 0, 0, false);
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
    StopPointing();
    UIScript->CancelCalls();
    UIScript->Reset();
    EnableInput(false);
}

/// The frog calls until the child touches it.
Task TxrGame20::PostTutorialSteps() {
    co_await MathLoop::PostTutorialSteps();
    PointAtFrog();
    co_await Seconds(1);
    TutorialHandCursor::instance->PlayClickSound();
    UIScript->Repeat(1, 4, [ui = UIScript] { ui->Quak(); });
    co_await WaitForUserInput(true);
    UIScript->CancelCalls();
    StopPointing();
    UIScript->Hop();
    co_await Seconds(1);
    StartGameTimer();
}

// ---- the tasks

void TxrGame20::GenerateTaskBlock() {
    if (!currentBlockItems.empty()) return;
    const Level& level = currentLevelling = levelling.At(blockController->m_level());
    Log("<color='#ffff00'>GenerateTaskBlock >>> maxSum1: {} maxSum2: {} maxRes: {} maxN: {} Zehnerübergänge: "
        "{}</color>",
        level.zahlenraumSummand1Max, level.zahlenraumSummand2Max, level.zahlenraumErgebnisMax, level.zahlenraumNMax,
        level.zehnerUebergaenge);
    Log("Zehnerübergänge in this block: {}", level.zehnerUebergaenge);
    currentBlockItems =
        level.Block(blockController->m_blockSize, [](TaskType type) { Log("Generating: {}", EnumName(type)); });
}

void TxrGame20::SetTask(const TxrGame20TaskItem& task) {
    answer = TxrGame20Answer(task);
    UIScript->Show(answer);
}

Task TxrGame20::ShowTask() {
    taskTime = currentItem.timeInSeconds;
    SetTask(currentItem);
    UIScript->MoveLogsIn();
    co_await Seconds(logsArrive);
    UIScript->keyboard->Show();
    EnableInput(true);
    co_await NextFrame();
}

void TxrGame20::EnableInput(bool enabled) {
    if (enabled) {
        Sound::PlayOnce(sfxInteraction);
        OpenInput();
    }
    inputEnabled = enabled;
    UIScript->keyboard->Open(enabled);
}

void TxrGame20::OnInput(int digit) {
    if (!inputEnabled) return;
    if (answer.Input(digit)) Sound::PlayOnce(sfxInteraction);
    if (!answer.IsOver()) return UIScript->Show(answer);
    EnableInput(false);
    OnUserInputFinished();
}

bool TxrGame20::SetLastPlayerAnswerWasCorrect() {
    tasksDoneCount = tasksDoneCount % blockController->m_blockSize + 1;
    return answer.bottom.IsTrue();
}

Task TxrGame20::ShowFeedback() {
    EnableInput(false);
    gameUi->SetFaces(lastPlayerAnswerCorrect, 1);
    if (!lastPlayerAnswerCorrect) UIScript->SadFrog();
    answer.End();
    UIScript->Show(answer);
    float seconds = currentLevelling.feedbackTime / 1000.f + showsResult;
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
    CheckGameTime();
    co_await NextFrame();
}

Cells TxrGame20::AddCustomDataForDataSave() {
    const Equation& typed = answer.bottom;
    return {
        {"taskType", currentItem.taskType},
        {"itemType", currentItem.variantA ? "A" : "B"},
        {"equoationTop", currentItem.top.Text()},
        {"equotationBottom", currentItem.bottom.Text()},
        {"solution", currentItem.SolutionText()},
        {"response", typed.Text(0) + ";" + typed.Text(1) + ";" + typed.Text(2)},
    };
}

void TxrGame20::UpdateDebugControl() {
    TxDebugControl::UpdateTxDebugControl({
        {"maxSum1:", currentLevelling.zahlenraumSummand1Max},
        {"maxSum2:", currentLevelling.zahlenraumSummand2Max},
        {"maxSolution:", currentLevelling.zahlenraumErgebnisMax},
        {"maxN:", currentLevelling.zahlenraumNMax},
        {"----", "----"},
        {"Type:", EnumName(currentItem.taskType)},
        {"Variante: ", currentItem.variantA ? "A" : "B"},
        {"Zehnerübergang:", currentItem.tenTransition ? "<color=green>J</color>" : "<color=red>N</color>"},
        {"N:", currentItem.n},
        {"Top:", currentItem.top.Text()},
        {"Bottom:", currentItem.bottom.Text()},
        {"Solutions:", currentItem.SolutionText()},
    });
}
