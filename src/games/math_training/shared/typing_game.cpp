/*
 * Collects digits from the stones while TypeNumber waits, then joins and compares them with
 * zielzahl. The key handler closes the answer at the last digit, and TypeNumber goes on once the
 * rest after it is over.
 */
#include "games/math_training/shared/typing_game.h"
#include "engine/log.h"

void TypingGame::Created() { p_script_keyboard->UserClicked.Add(this, &TypingGame::p_script_keyboard_UserClicked); }

Task TypingGame::TypeNumber(float seconds) {
    m_input.clear();
    userMayClick = true;
    p_script_keyboard->Open(true);
    StartClock(seconds);
    co_await Until([this] { return restLeft <= 0 && (!userMayClick || gameUi->p_clock_timeisup()); });
    CloseAnswer();
    gameUi->Clock_StopTimer();

    enteredNumber = 0;
    // The digits 3, 0, 7 grow to 3, 30 and 307.
    for (int digit : m_input) enteredNumber = 10 * enteredNumber + digit;
    m_player_correct = enteredNumber == zielzahl;
}

void TypingGame::CloseAnswer() {
    userMayClick = false;
    p_script_keyboard->Open(false);
}

void TypingGame::p_script_keyboard_UserClicked(StoneKeyboard&, const MyEventArgs& key) {
    if (!userMayClick) return;
    OnKey();
    if (key.Number == 0 && m_input.empty()) return;
    // With three places and one digit typed, the next one goes to place 1, the tens.
    int place = Places() - 1 - int(m_input.size());
    if (place < 0) return Log("Entered Numbers Too Many! Aborting!");
    m_input.push_back(key.Number);
    restLeft = restAfterDigit;
    // Closed before OnDigit, which therefore finds the game no longer waiting when it gets the
    // units.
    if (place == 0) CloseAnswer();
    OnDigit(place, key.Number);
}

void TypingGame::SendSwitchedNumbers() const {
    if (Places() == 2) TxCoachingManager::SendTrigger(Trigger::i4a_SwitchedNumbers2);
    if (Places() == 3) TxCoachingManager::SendTrigger(Trigger::i4b_SwitchedNumbers3);
}

bool TypingGame::HasOnlyDigitsOf(int number, int other) {
    std::string digits = std::to_string(number), offered = std::to_string(other);
    // Repeats are not counted: 11 passes against 12, but 12 does not against 11.
    return digits.size() == offered.size() && digits.find_first_not_of(offered) == digits.npos;
}
