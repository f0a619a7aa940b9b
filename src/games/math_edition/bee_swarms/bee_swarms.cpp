/*
 * Leads a bee task through its phases: UIScript gets the task, the two swarms fly one after the
 * other, the options open for an answer, and the bear shows the result. Pacing and scoring are
 * done here, while the view draws and keeps the answer given. Tasks come from the levelling a
 * block at a time, and tasksDoneCount tells when the feast is due.
 */
#include "games/math_edition/bee_swarms/bee_swarms.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(TxrGame24)

using Bear = TxrGame24_ui::BearMode;
using Sfx = TxrGame24_ui::Sfx;

static constexpr float showsSwarm = 3.5f;  // seconds, each
static constexpr float showsResult = 3;    // seconds; a level may add to them

// ---- the tutorial

Task TxrGame24::TutorialSteps() {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    ResetTutorialView();
    co_await Mark();
    // The task type keeps its default, Addition, so the second swarm joins the first: 15 + 8 = 23.
    UIScript->SetTask(
        {.firstSwarm = 15, .secondSwarm = 8, .solution = 23, .wrongOption = 36, .leftOption = 36, .rightOption = 23});
    UIScript->MoveFirstSwarm();
    co_await PauseVoice(3);
    co_await Mark();
    UIScript->MoveSecondSwarm();
    co_await PauseVoice(3);
    co_await Mark();
    UIScript->ShowKeyboard(true);
    co_await PauseVoice(3);
    co_await Mark();
    // The example above has its solution on the right, so the two must be changed together.
    hand->MoveToTransformAndStartClickLoop(*UIScript->answerRight, 1.5f, 0, 0, false);
    co_await PauseVoice(4);
    // Input isn't enabled in these steps, so the solution is marked without an answer.
    UIScript->MarkSolution();
    hand->HideCursorToBottomOfScreen();
    co_await Mark();
    UIScript->ControlBear(Bear::Happy);
    UIScript->DripHoney();
    co_await PauseVoice(3);
    co_await Mark();
    co_await NextFrame();
}

void TxrGame24::ResetTutorialView() {
    UIScript->ShowKeyboard(false);
    UIScript->RemoveBees();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    StartGameTimer();
}

// ---- the tasks

void TxrGame24::GenerateTaskBlock() {
    // Tasks that are left stay as they are, so a new level takes effect with the next block. Its
    // levelling is kept along with it for the feedback time.
    if (!currentBlockItems.empty()) return;
    currentLevelling = levelling.At(blockController->m_level());
    currentBlockItems = currentLevelling.Block(blockController->m_blockSize, tobixMath);
}

Task TxrGame24::ShowTask() {
    taskTime = currentItem.timeInSeconds;
    UIScript->ShowKeyboard(false);
    UIScript->SetTask(currentItem);
    UIScript->MoveFirstSwarm();
    co_await Seconds(showsSwarm);
    UIScript->MoveSecondSwarm();
    co_await Seconds(showsSwarm);
    UIScript->ShowKeyboard(true);
    // The view ignores taps until now, so nobody can answer before both swarms have flown.
    UIScript->EnableInput(true);
    OpenInput();
    co_await NextFrame();
}

Object& TxrGame24::Option(bool right) const {
    // With the solution on the left, `right` gives the left option. With it on the right, both
    // sides are false for a wrong answer, which gives the left one too.
    return (currentItem.leftOption == currentItem.solution) == right ? *UIScript->answerLeft : *UIScript->answerRight;
}

bool TxrGame24::SetLastPlayerAnswerWasCorrect() {
    // Runs from 1 to the block size and then starts over: with a size of 10, 10 is followed by 1.
    // It counts on every call, so call this once for a task.
    tasksDoneCount = tasksDoneCount % blockController->m_blockSize + 1;
    return UIScript->answerGiven == currentItem.solution;
}

Task TxrGame24::ShowFeedback() {
    gameUi->SetFaces(lastPlayerAnswerCorrect, 1);
    // A tap has closed the input already; this covers feedback that comes without one.
    UIScript->EnableInput(false);
    co_await Seconds(2);
    UIScript->MarkSolution();
    co_await Seconds(1);
    if (lastPlayerAnswerCorrect) UIScript->DripHoney();
    else UIScript->ResetHoney();
    co_await Seconds(0.2f);
    UIScript->ControlBear(lastPlayerAnswerCorrect ? Bear::Happy : Bear::Sad);
    // The level's time is in milliseconds: 1500 makes 1.5 + 3 = 4.5 seconds.
    co_await Seconds(currentLevelling.feedbackTime / 1000.f + showsResult);
    UIScript->ControlBear(Bear::Idle);
    co_await Seconds(0.5f);
    CheckGameTime();
    co_await NextFrame();
}

// The response is -1 when no option was tapped, as SetTask() leaves it.
Cells TxrGame24::AddCustomDataForDataSave() {
    return {
        {"type", currentItem.taskType},           {"firstSwarm", currentItem.firstSwarm},
        {"secondSwarm", currentItem.secondSwarm}, {"leftOption", currentItem.leftOption},
        {"rightOption", currentItem.rightOption}, {"solution", currentItem.solution},
        {"response", UIScript->answerGiven},
    };
}

void TxrGame24::UpdateDebugControl() {
    TxDebugControl::UpdateTxDebugControl({
        {"----", "----"},
        {"First Swarm:", currentItem.firstSwarm},
        {"Second Swarm:", currentItem.secondSwarm},
        {"Solution:", currentItem.solution},
        {"Left Option:", currentItem.leftOption},
        {"Right Option:", currentItem.rightOption},
    });
}

Task TxrGame24::ResetTaskView() {
    UIScript->RemoveBees();
    UIScript->ShowKeyboard(false);
    co_await NextFrame();
}

Task TxrGame24::ShowRewardSequence() {
    // Without this CheckIfWeShouldShowRewardNow() would still say yes after the feast.
    tasksDoneCount = 0;
    UIScript->PlaySfx(Sfx::Win);
    UIScript->BringFeast();
    co_await Seconds(2);
    UIScript->DripHoney();
    co_await Seconds(0.1f);
    UIScript->ControlBear(Bear::Happy);
    co_await Seconds(4.3f);
    UIScript->ControlBear(Bear::Eat);
    co_await Seconds(1);
    UIScript->PlaySfx(Sfx::Lick);
    co_await Seconds(3.5f);
    UIScript->ControlBear(Bear::Idle);
    UIScript->ClearFeast();
}
