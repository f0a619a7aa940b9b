/*
 * Builds the answer in the text box itself, at most one edit per call, and hands it over once
 * Space finds the box filled. ShowItem empties the box and the start time, so that the next item's
 * first key starts the clock anew.
 */
#include "assessment/shared/typed_answer_test.h"
#include "assessment/shared/alternate_input.h"

void TypedAnswerTest::ShowItem(const Item&) {
    inputText->Words("");
    _currentStartTime.reset();
}

std::optional<MixedValue> TypedAnswerTest::ReadAnswer() {
    if (!AlternateInput::anyKey()) return {};
    if (!_currentStartTime) StartClock();

    std::string typed = inputText->Words();
    // Two characters more than the correct answer has: for 12 the box takes four digits and drops
    // a fifth.
    size_t maxChars = CurrentItem().correct.Text().size() + 2;
    if (AlternateInput::GetKeyDown(Key::Space)) {
        if (!typed.empty()) return typed;
    } else if (AlternateInput::GetKeyDown(Key::Backspace)) {
        if (!typed.empty()) typed.pop_back();
    } else if (char digit = AlternateInput::numberKey(); digit != 'X') {
        // A 0 counts only after another digit: the keys 0, 5, 0 give 50.
        bool isLeadingZero = typed.empty() && digit == '0';
        if (typed.size() < maxChars && !isLeadingZero) typed += digit;
    }
    inputText->Words(typed);
    return {};
}

Task TypedAnswerTest::TeachBackspace(bool impatient) {
    awaited = Awaited::Backspace;
    for (bool wrongIsHeld = false;; co_await NextFrame()) {
        if (!wrongIsHeld && !IsQuiet()) continue;
        if (AlternateInput::GetKeyDown(Key::Backspace)) break;
        if (AlternateInput::anyKey() && !wrongIsHeld) Feedback(false);
        // Only when impatient: while anyKey stays true after a wrong key, Backspace is taken
        // without waiting for quiet, and the held key isn't answered a second time.
        wrongIsHeld = impatient && AlternateInput::anyKey();
    }
    awaited = Awaited::Nothing;
    inputText->Words("");
    hand->Hide();
    Feedback(true);
    co_await Quiet();
}
