/*
 * Shows an equation and collects the digits typed for one of its numbers. A key click goes through
 * OnInput to Append, which extends the number and writes it; once isComplete agrees, input closes
 * and onInputFinished is raised. The owner must set isComplete before enabling input, since
 * calling an empty function throws. Tutorial keys take a shorter way through PressKey, which
 * appends without that check.
 */
#include "games/math_edition/shared/equation_display.h"
#include "app/texts/texts.h"
#include "engine/tweens/tween.h"
#include "framework/numbers/place_values.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(EquationDisplay)

void EquationDisplay::Created() {
    keyboard->UserClicked.Add(this, [this](StoneKeyboard&, const MyEventArgs& key) { OnInput(key.Number); });
    // Moves the blank behind the asked number but keeps its own depth.
    blank->LocalPosition({numbers.at(asked)->object().LocalPosition().x, 0, blank->LocalPosition().z});
    Clear(true);
    Show(false);
}

void EquationDisplay::Started() {
    // Languages count from 1. An index of 0 wraps to a huge number, fails both checks and leaves
    // the sign as the scene has it.
    size_t language = LocManTextManager::instance().currentLanguageIndex - 1;
    if (language < signs.size()) sign->Words(signs[language]);
    if (language < signSizes.size()) sign->Size(signSizes[language]);
    EnableInput(false);
    ShowKeyboard(false);
}

// ---- the line

void EquationDisplay::Clear(bool hideAll) {
    for (Place place : {First, Second, Result}) Set(place, {});
    result = -1;
    ShowSigns(!hideAll, !hideAll);
    HideMarks();
}

void EquationDisplay::Set(Place place, std::optional<int> number) {
    TxRichTextExtensions::SetColoredInt(*numbers.at(place), number);
}

void EquationDisplay::ShowSigns(bool showsSign, bool showsEqual) {
    sign->object().Show(showsSign);
    blank->Show(showsSign);
    equal->Show(showsEqual);
}

void EquationDisplay::Highlight(Place place) {
    Tween(PunchScale(numbers.at(place)->object(), {0.25f, 0.25f, 0.25f}, 0, 0), {.time = 0.5f});
}

void EquationDisplay::Feedback(bool answeredCorrect) {
    positiveFeedback->Show(answeredCorrect);
    negativeFeedback->Show(!answeredCorrect);
}

void EquationDisplay::HideMarks() {
    positiveFeedback->Hide();
    negativeFeedback->Hide();
}

void EquationDisplay::ShowSolution(int number) {
    // Writes the text without touching result, so GetInput still returns what the child typed.
    Set(Place(asked), number);
    HideMarks();
}

// ---- the keypad

void EquationDisplay::ShowKeyboard(bool visible) {
    if (visible) keyboard->Show();
    else keyboard->Hide();
}

void EquationDisplay::EnableInput(bool enabled) {
    // The sound marks the change from closed to open; enabling twice plays it once.
    if (enabled && !inputEnabled) Sound::PlayOnce(inputEnabledSound);
    inputEnabled = enabled;
    keyboard->Open(enabled);
}

void EquationDisplay::OnInput(int digit) {
    if (!inputEnabled) return;
    Append(digit);
    if (!isComplete(result)) return;
    // Closed before the event is raised, so a listener that enables input again isn't overruled
    // afterwards.
    EnableInput(false);
    onInputFinished.Raise();
}

void EquationDisplay::Append(int digit) {
    // The -1 for nothing typed counts as 0: typing 4 and then 2 gives 4, then 42.
    result = std::max(result, 0) * 10 + digit;
    Set(Place(asked), result);
}

Task EquationDisplay::PressKey(int key) {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    hand->MoveToTransform(keyboard->KeyOf(key).object(), 0.5f);
    co_await Seconds(0.5f);
    hand->ClickAnimation(true, true);
    co_await Seconds(0.5f);
    // Append works while input is disabled and raises no event, so the demonstration doesn't count
    // as an answer.
    Append(key);
    keyboard->KeyOf(key).PushForShow();
    co_await Seconds(0.45f);
    hand->ClickAnimation(false);
}

void EquationDisplay::ResetCursor() {
    // Stops a key press still under way, which could otherwise bring the hand back.
    StopTasks();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
}
