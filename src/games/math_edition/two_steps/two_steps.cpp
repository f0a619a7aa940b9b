/*
 * Runs a game in which a calculation is solved in a tens and a ones box while a rabbit reacts.
 * GenerateTaskBlock fills the block, ShowTask presents an item and opens input, and ShowFeedback
 * either leaves the task or sets it up for another try. A retry is carried by shared state:
 * RetryTask sets isRetry, remembers the item and puts it back at the front of the block, and
 * LeaveTask resets the flags. UIScript does the drawing and reports finished input through its
 * events.
 */
#include "games/math_edition/two_steps/two_steps.h"
#include "app/sound/voice.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(TxrGame23)

using enum TxrGame23_ui::Answer::Box;
using Sfx = TxrGame23_ui::Sfx;

static constexpr float showsTask = 1;                       // seconds until it takes digits
static constexpr float showsErrors = 3, showsSolution = 2;  // seconds; a level may add to them

void TxrGame23::Created() {
    usePostTutorial = true;
    UIScript->onInputFinished.Add(this, &TxrGame23::OnUserInputFinished);
    UIScript->onInputEnabled.Add(this, &TxrGame23::ControlGameTimer);
}

/// The task's clock runs only while digits are taken.
void TxrGame23::ControlGameTimer(bool running) {
    if (running) gameUi->Clock_StartTimer();
    else gameUi->Clock_StopTimer();
}

// ---- the tutorial

Task TxrGame23::TutorialSteps() {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    UIScript->isRetry = false;
    UIScript->rabbit->PlaceOnStart();
    UIScript->ShowStones(true);
    UIScript->ShowKeyboard(false);
    UIScript->ShowBottomCharacters(false);
    co_await Mark();
    UIScript->SetTask({.first = 29, .second = 17});
    co_await Mark();
    UIScript->ShowBottomCharacters(true);
    UIScript->ShowEinerStep(false);
    co_await Mark();
    UIScript->ShowStepSolution(Ten, true);
    co_await Mark();
    UIScript->ShowEinerStep(true);
    co_await Mark();
    UIScript->ShowStepSolution(One, true);

    co_await Mark();
    // LocalizationManager stays paused for the whole demonstration of swapping, 2 + 0.5 + 3 = 5.5
    // seconds, so the next mark is awaited after it.
    LocalizationManager::Pause();
    UIScript->ShowStepSolution(Ten, false);
    UIScript->ShowStepSolution(One, false);
    PointAtRabbit();
    co_await Seconds(2);
    hand->ClickAnimation(true);
    co_await Seconds(0.5f);
    UIScript->SwapInputs(One);
    co_await Seconds(3);
    LocalizationManager::Resume();
    co_await Mark();
    UIScript->ShowBottomCharacters(false);
    co_await NextFrame();
}

// Shared by the tutorial and the steps after it. Both wait 2 seconds before the click, longer than
// the 1.5 given for the move.
void TxrGame23::PointAtRabbit() {
    TutorialHandCursor::instance->MoveToTransform(UIScript->rabbit->object(), 1.5f, 0, 170);
}

// Puts away whatever TutorialSteps may have left on screen, wherever it stopped. The rabbit is
// hidden too; PostTutorialSteps brings it back in.
void TxrGame23::ResetTutorialView() {
    UIScript->EnableInput(false);
    UIScript->ShowKeyboard(false);
    UIScript->ClearTask();
    UIScript->ShowCloud(false);
    UIScript->rabbit->HideCarrots();
    UIScript->rabbit->Hide();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
}

Task TxrGame23::PostTutorialSteps() {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    UIScript->rabbit->MoveIn();
    co_await PauseVoice(3);
    // The base class's steps run between the rabbit's entrance and the hand's second
    // demonstration.
    co_await MathLoop::PostTutorialSteps();
    PointAtRabbit();
    co_await Seconds(2);
    hand->ClickAnimation(true);
    co_await Seconds(2);
    hand->HideCursorToBottomOfScreen();
    co_await Seconds(3);
    // Started last, after the hand has shown the rabbit and gone.
    StartGameTimer();
}

// ---- the tasks

void TxrGame23::GenerateTaskBlock() {
    // Keeps what is left of a block. This also protects a task that RetryTask has just put at the
    // front, and the level stays the same until the block is used up.
    if (!currentBlockItems.empty()) return;
    // Keeps a copy of the level, because the feedback, the clock reset and the debug view read it
    // long after this method; `level` refers to that copy.
    const Level& level = currentLevelling = levelling.At(blockController->m_level());
    Log("<color='#ffff00'>GenerateTaskBlock >>> zahlenraumAMin: {} zahlenraumAMax: {} zahlenraumBMin: {} "
        "zahlenraumBMax: {} maxSumMinuent: {} Zehnerübergänge: {} Hunderterübergänge: {}</color>",
        level.zahlenraumAMin, level.zahlenraumAMax, level.zahlenraumBMin, level.zahlenraumBMax, level.maxSumMinuent,
        level.zehnerUebergaenge, level.hundertUebergaenge);
    // These texts serve the log line alone; an empty one stands for a task without a crossing. The
    // tasks themselves come from Block.
    std::vector<std::string> pool;
    for (auto crossing : level.Crossings(blockController->m_blockSize))
        pool.push_back(crossing ? std::to_string(*crossing) : "");
    Log("{} Übergänge in this block: {}", level.zehnerUebergaenge + level.hundertUebergaenge, fmt::join(pool, ","));

    currentBlockItems = level.Block(blockController->m_blockSize, tobixMath);
    // Taking the remembered task also empties the member, so it opens one new block and no more.
    // Dropping the last drawn task keeps the size: a block of 8 stays at 8.
    if (auto again = std::exchange(retryItemGame23, {})) {
        currentBlockItems.push_front(*again);
        currentBlockItems.pop_back();
    }
    taskTime = level.zeitlimit;
}

Task TxrGame23::ShowTask() {
    Ref<HoppingRabbit> rabbit = UIScript->rabbit;
    UIScript->SetTask(currentItem);
    UIScript->ShowBottomCharacters(false);
    UIScript->ShowStones(true);
    UIScript->ShowKeyboard(true);
    rabbit->Idle();
    // On a retry the rabbit and its carrots are still in place, so the entrance is skipped and
    // digits are taken after 1 second. A new task takes 1.5 + 0.7 + 1 = 3.2 seconds, or 6.4 if the
    // rabbit has to come in.
    if (!UIScript->isRetry) {
        co_await Seconds(1.5f);
        rabbit->GrowCarrots();
        co_await Seconds(0.7f);
        // The rabbit may be here already, for instance after PostTutorialSteps.
        if (rabbit->IsAway()) {
            rabbit->MoveIn();
            co_await Seconds(3.2f);
        }
    }
    UIScript->ShowBottomCharacters(true);
    co_await Seconds(showsTask);
    UIScript->EnableInput(true);
    OpenInput();
    co_await NextFrame();
}

Task TxrGame23::ShowFeedback() {
    gameUi->SetFaces(lastPlayerAnswerCorrect, 1);
    UIScript->EnableInput(false);
    // Asked before the clock, so a right answer counts as right even if the time has run out.
    if (lastPlayerAnswerCorrect) {
        co_await ShowRightAnswer();
        co_await LeaveTask();
    } else if (gameUi->p_clock_timeisup()) {
        // Without time left there is no second try: the solution is shown and the task is left
        // like a solved one.
        co_await ShowWrongAnswer();
        Log("Tasktime is up, skipping to next task");
        co_await LeaveTask();
    } else {
        co_await ShowWrongAnswer();
        // Comes after the feedback, so isRetry doesn't change while the errors are still on
        // screen.
        RetryTask();
    }
    CheckGameTime();
    co_await NextFrame();
}

Task TxrGame23::ShowRightAnswer() {
    // Started without waiting for it, so the rabbit moves during the 4 seconds that follow.
    Start(UIScript->rabbit->Move());
    co_await Seconds(4);
    UIScript->MarkErrors();
    UIScript->ShowSolution(gameUi->p_clock_timeisup());
    co_await Seconds(showsSolution);
}

Task TxrGame23::ShowWrongAnswer() {
    // The level gives milliseconds: 1500 makes 1.5, so the errors stand for 4.5 seconds and the
    // solution for 3.5.
    float longer = currentLevelling.feedbackTime / 1000.f;
    UIScript->rabbit->Sad();
    co_await Seconds(2);
    UIScript->rabbit->Idle();
    co_await Seconds(1);
    UIScript->MarkErrors();
    co_await Seconds(showsErrors + longer);
    UIScript->ShowSolution(gameUi->p_clock_timeisup());
    co_await Seconds(showsSolution + longer);
}

void TxrGame23::RetryTask() {
    // Tells the next ShowTask to skip the rabbit's entrance; it holds until LeaveTask.
    UIScript->isRetry = true;
    evaluateThisTask = false;
    retryItemGame23 = currentItem;
    Log("Tasktime is: {}", currentItem.timeInSeconds);
    taskTime = currentItem.timeInSeconds;
    // At the front, the item is the next in line, and the block isn't empty, so GenerateTaskBlock
    // leaves it alone.
    currentBlockItems.push_front(currentItem);
}

Task TxrGame23::LeaveTask() {
    // Counted on leaving and not on a retry, so a task solved at the third try counts once.
    tasksDoneCount++;
    UIScript->isRetry = false;
    evaluateThisTask = true;
    UIScript->rabbit->MoveOut();
    co_await Seconds(2);
}

Cells TxrGame23::AddCustomDataForDataSave() {
    return {
        {"taskType", currentItem.taskType},
        {"equoation", currentItem.EquationText()},
        {"solutions", currentItem.SolutionText()},
        {"response", UIScript->GetInputs().Text()},
    };
}

void TxrGame23::UpdateDebugControl() {
    // Empty when the task has no crossing, which the panel shows as N.
    std::optional<int> crossing = currentItem.transition;
    TxDebugControl::UpdateTxDebugControl({
        {"zahlenraumAMin:", currentLevelling.zahlenraumAMin},
        {"zahlenraumAMax:", currentLevelling.zahlenraumAMax},
        {"zahlenraumBMin:", currentLevelling.zahlenraumBMin},
        {"zahlenraumBMax:", currentLevelling.zahlenraumBMax},
        {"maxSolution:", currentLevelling.maxSumMinuent},
        {"----", "----"},
        {"Übergang:", crossing ? fmt::format("<color=green>J: {}</color>", *crossing) : "<color=red>N</color>"},
        {"Top:", currentItem.EquationText()},
        {"Bottom:", currentItem.SolutionText()},
    });
}

/// The row has its time by now. A clock that stayed run down would ring again as the next task opens.
Task TxrGame23::ResetTaskView() {
    if (gameUi->p_clock_timeisup()) gameUi->Clock_SetTimer(currentLevelling.zeitlimit);
    co_await NextFrame();
}

// Plays the reward on fixed waits that add up to 13.2 seconds. The rabbit's calls aren't awaited,
// so each sound keeps its place through these waits; changing one shifts everything after it.
Task TxrGame23::ShowRewardSequence() {
    Ref<HoppingRabbit> rabbit = UIScript->rabbit;
    tasksDoneCount = 0;
    UIScript->ShowCloud(false);
    UIScript->ShowStones(false);
    UIScript->ShowKeyboard(false);
    rabbit->RewardMove();
    co_await Seconds(2.2f);
    UIScript->PlaySfx(Sfx::Win);
    UIScript->ShowRewardCarrots();
    co_await Seconds(2);
    rabbit->Happy();
    co_await Seconds(1);
    UIScript->PlaySfx(Sfx::Giggle);
    co_await Seconds(2);
    rabbit->Burp();
    co_await Seconds(2);
    UIScript->PlaySfx(Sfx::ChildrenLaugh);
    co_await Seconds(2);
    // Sends the rabbit off again, so that the next new task can begin with its entrance.
    rabbit->MoveOut();
    co_await Seconds(2);
    co_await NextFrame();
}
