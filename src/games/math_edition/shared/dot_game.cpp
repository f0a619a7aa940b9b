/*
 * Runs a round in which the child types the result of an equation while groups of dots show the
 * same. GenerateTaskBlock draws a task, ShowTask puts its field and equation on screen and opens
 * the keypad, and ShowFeedback marks the answer and uncovers the dots. These steps share
 * currentItem and currentField: PrepareField must choose the field before the steps that move it,
 * and ResetTaskView lets go of it afterwards. Derived games supply the equation, the level rules
 * and the column names.
 */
#include "games/math_edition/shared/dot_game.h"
#include "app/sound/voice.h"

using namespace math_edition;

static constexpr float slides = 0.6f;  // seconds, the field

void DotGame::Created() {
    usePostTutorial = true;
    // Solution() is read anew at each digit, so the rule follows currentItem. With a solution of
    // 12, a typed 1 waits for more, while a 2 ends the input at once because 20 would pass 12.
    display->isComplete = [this](int typed) { return IsComplete(typed, Solution()); };
    display->onInputFinished.Add(this, &DotGame::OnUserInputFinished);
}

void DotGame::PrepareField(Field field) {
    // The enum value is the index, so the scene must list the fields in the order of Field; at()
    // throws if one is missing.
    currentField = fields.at(size_t(field));
    currentField->Prepare();
}

void DotGame::SetEquation(Groups groups) {
    // Clearing also sets the display's typed number back to -1, so digits of the previous task
    // can't run into this one.
    display->Clear(false);
    display->Set(EquationDisplay::First, EquationOf(groups).first);
    display->Set(EquationDisplay::Second, EquationOf(groups).second);
    display->Show(true);
}

// ---- the tutorial

Task DotGame::TutorialSteps() {
    constexpr Groups groups{3, 4};
    StopGameTimer();
    display->ShowKeyboard(false);
    display->Clear(true);
    display->Show(true);
    co_await Mark();
    LocalizationManager::Pause();
    PrepareField(Field::Field50);
    co_await NextFrame();
    currentField->SetGroups(groups.count, groups.dotsEach);
    currentField->ShowCover(false);
    co_await currentField->TweenFieldIn(1);
    LocalizationManager::Resume();

    co_await Mark();
    SetEquation(groups);
    display->ShowKeyboard(true);
    co_await Mark();
    display->Highlight(EquationDisplay::First);
    co_await Mark();
    display->Highlight(EquationDisplay::Second);
    co_await Mark();
    co_await PressTutorialKeys();
    co_await Mark();
    display->ResetCursor();
    display->Highlight(EquationDisplay::Result);

    co_await Mark();
    LocalizationManager::Pause();
    display->Feedback(true);
    co_await currentField->TweenDots(true);
    LocalizationManager::Resume();
    co_await Mark();
    co_await currentField->TweenFieldOut(1);
}

void DotGame::ResetTutorialView() {
    display->EnableInput(false);
    display->ShowKeyboard(false);
    display->Show(false);
    display->Clear(false);
    display->ResetCursor();
    // There is no field yet if the tutorial ends before PrepareField was reached.
    if (currentField) currentField->Reset();
    // Makes up for StopGameTimer at the start of TutorialSteps.
    StartGameTimer();
}

// ---- the tasks

void DotGame::GenerateTaskBlock() {
    int level = blockController->m_level();
    // The list gets one task, whatever the block size. That size tells Next over how many tasks to
    // spread the covered fields.
    currentBlockItems = {tasks.Next(level, RuleOf(level), blockController->m_blockSize)};
}

Task DotGame::ShowTask() {
    taskTime = currentItem.timeInSeconds;
    PrepareField(currentItem.field);
    co_await NextFrame();
    SetEquation(currentItem.groups);
    // The cover is set before the field slides in, so a covered task doesn't show its dots on the
    // way.
    currentField->ShowCover(currentItem.coverField);
    currentField->SetGroups(currentItem.groups.count, currentItem.groups.dotsEach);
    co_await currentField->TweenFieldIn(slides);
    display->ShowKeyboard(true);
    display->EnableInput(true);
}

bool DotGame::SetLastPlayerAnswerWasCorrect() {
    tasksPlayed++;
    // Kept in a member because ShowFeedback ends by clearing the display, which sets its own
    // number to -1. If nothing was typed, -1 is stored and matches no product.
    response = display->GetInput();
    return response == Solution();
}

Task DotGame::ShowFeedback() {
    float feedbackTime = currentItem.feedbackTime;
    display->EnableInput(false);
    display->Feedback(lastPlayerAnswerCorrect);
    gameUi->SetFaces(lastPlayerAnswerCorrect, 1);
    // With a feedbackTime of 2, the mark stands for 3 seconds; a wrong answer adds 2 for the
    // solution and 2 after the sad elves.
    co_await Seconds(feedbackTime + 1);
    if (!lastPlayerAnswerCorrect) {
        display->ShowSolution(Solution());
        // ShowSolution has just hidden the marks, so the right mark now belongs to the solution.
        display->Feedback(true);
        co_await Seconds(feedbackTime);
    }
    currentField->ShowCover(false);
    currentField->ShowFrames(true);
    if (lastPlayerAnswerCorrect) {
        co_await currentField->HappyElves();
    } else {
        co_await currentField->SadElves();
        co_await Seconds(feedbackTime);
    }
    co_await currentField->TweenDots(lastPlayerAnswerCorrect);
    display->Clear(true);
    co_await currentField->TweenFieldOut(slides);
    CheckGameTime();
    co_await NextFrame();
}

Cells DotGame::AddCustomDataForDataSave() {
    Equation equation = EquationOf(currentItem.groups);
    auto [first, second, result] = ColumnNames();
    return {
        {"field", currentItem.field},  // by name
        {"covered", int(currentItem.coverField)},
        {first, equation.first},
        {second, equation.second},
        {result, equation.result},
        {"response", response},
    };
}

Task DotGame::ResetTaskView() {
    currentField = nullptr;
    co_await NextFrame();
}

Task DotGame::ShowRewardSequence() {
    // CheckIfWeShouldShowRewardNow compares this count with the block size; without the reset it
    // would stay true.
    tasksPlayed = 0;
    display->ShowKeyboard(false);
    display->Show(false);
    co_await reward->ComeIn();
    // Dance starts endless tweens and returns at once. Celebrate decides how long they run, and
    // Leave stops them.
    reward->Dance();
    co_await Celebrate();
    co_await reward->Leave();
}
