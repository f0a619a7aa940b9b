#pragma once
#include "framework/keyboards/stone_keyboard.h"
#include "framework/loops/training_game.h"
#include "framework/numbers/number_words.h"

/// A training game whose answer is a number, typed on the stones from its highest place down. The last digit is the
/// answer: there is nothing to confirm, and nothing can be taken back. Places count from 0, the units.
class TypingGame : public TrainingGame {
public:
    bool IsWaitingForAnswer() const { return userMayClick; }
    int Target() const { return zielzahl; }
    int DigitsTyped() const { return int(m_input.size()); }
    StoneKey& KeyOf(int digit) const { return p_script_keyboard->KeyOf(digit); }

protected:
    /// After each digit the game rests for so many seconds: until then neither the last digit nor the clock ends the
    /// answer, and further digits count.
    TypingGame(const Frame& frame, float restAfterDigit) : TrainingGame(frame), restAfterDigit(restAfterDigit) {}

    /// Starts the clock and takes digits until there are as many as `zielzahl` has, or the time is up; then judges
    /// them. The clock stands afterwards.
    Task TypeNumber(float seconds);
    virtual void OnKey() {}                          // in time; also a leading 0, which is no digit of the answer
    virtual void OnDigit(int place, int digit) = 0;  // the units are the last one
    void CloseAnswer();

    int Places() const { return NumToStringAndAudioNew::GetNumberLength(zielzahl); }
    /// Whether both are as long, and every digit of the first is somewhere in the other.
    static bool HasOnlyDigitsOf(int number, int other);
    /// Tells the coaching of swapped digits, in numbers of two or three places.
    void SendSwitchedNumbers() const;

    int zielzahl = 0;          // the number that is asked for
    std::vector<int> m_input;  // in the order of typing
    int enteredNumber = 0;     // those as one number; 0 for none
    Ref<StoneKeyboard> p_script_keyboard;

private:
    void Created() override;
    void OnFrame() final { restLeft -= FrameTime(); }
    void p_script_keyboard_UserClicked(StoneKeyboard&, const MyEventArgs& key);

    bool userMayClick = false;
    float restAfterDigit, restLeft = 0;

    SCENE_VALUES(TypingGame, TrainingGame, p_script_keyboard)
};
