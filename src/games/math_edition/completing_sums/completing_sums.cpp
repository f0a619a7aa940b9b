#include "games/math_edition/completing_sums/completing_sums.h"

COMPONENT(TxrGame28)

static constexpr float showsSumAlone = 1;  // seconds

void TxrGame28::Created() {
    display->isComplete = [this](int typed) { return currentItem.IsComplete(typed); };
    display->onInputFinished.Add(this, &TxrGame28::OnUserInputFinished);
    field->object().Hide();
}

void TxrGame28::SetSumme(int value) {
    display->Set(EquationDisplay::Result, value);
    field->object().Show();
    field->SetSumme(value);
}

void TxrGame28::SetSummand1(int value) {
    display->ShowSigns(true, true);
    display->Set(EquationDisplay::First, value);
    field->SetSummand1(value);
}

void TxrGame28::Clear(bool hideAll) {
    display->Clear(hideAll);
    field->object().Show(!hideAll);
}

void TxrGame28::HideTask() {
    Clear(true);
    display->Show(false);
    display->ShowKeyboard(false);
}

// ---- the tutorial

Task TxrGame28::TutorialSteps() {
    display->Show(true);
    display->ShowKeyboard(true);
    co_await Mark();
    display->ShowSigns(false, true);
    SetSumme(50);
    co_await Mark();
    SetSummand1(24);
    co_await Mark();
    display->ShowSolution(26);
    SetSumme(50);
    co_await Mark();
}

void TxrGame28::ResetTutorialView() {
    HideTask();
    StartGameTimer();
}

// ---- the tasks

void TxrGame28::GenerateTaskBlock() {
    currentBlockItems = {tasks.Next(blockController->m_level(), blockController->m_blockSize)};
}

Task TxrGame28::ShowTask() {
    Clear(false);
    display->Show(true);
    display->ShowKeyboard(true);
    SetSumme(currentItem.summe);
    field->object().Show(!currentItem.coverField);
    co_await Seconds(showsSumAlone);
    SetSummand1(currentItem.summand1);
    taskTime = currentItem.timeInSeconds;
    display->EnableInput(true);
}

bool TxrGame28::SetLastPlayerAnswerWasCorrect() {
    tasksPlayed++;
    return display->GetInput() == currentItem.summand2;
}

Task TxrGame28::ShowFeedback() {
    display->EnableInput(false);
    display->Feedback(lastPlayerAnswerCorrect);
    gameUi->SetFaces(lastPlayerAnswerCorrect, 1);
    response = std::max(display->GetInput(), 0);
    co_await field->TweenDots(currentItem.summand1, currentItem.summand1 + response, currentItem.summe);
    display->ShowSolution(currentItem.summand2);
    co_await Seconds(currentItem.feedbackTime);
    if (lastPlayerAnswerCorrect) co_await hupso->ThrowNut();
    else co_await hupso->DropNut();
    Clear(currentItem.coverField);
    CheckGameTime();
    co_await NextFrame();
}

Cells TxrGame28::AddCustomDataForDataSave() {
    return {
        {"vz", currentItem.summe},
        {"ez", NameOf(currentItem.ez)},
        {"covered", int(currentItem.coverField)},
        {"summand1", currentItem.summand1},
        {"summand2", currentItem.summand2},
        {"summe", currentItem.summe},
        {"response", response},
    };
}

Task TxrGame28::ResetTaskView() {
    hupso->DrawNut();
    if (!CheckIfWeShouldShowRewardNow()) co_await hupso->TakeNut();
}

Task TxrGame28::ShowRewardSequence() {
    tasksPlayed = 0;
    HideTask();
    co_await hupso->Dance();
}
