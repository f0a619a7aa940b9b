#pragma once
#include "games/math_training/fact_memory/fact_memory_tasks.h"

namespace math_training::fact_memory {

/// The three fields into which the child types a sum. Digits are only ever added; a field is left as soon as it is as
/// long as its right number, or no further digit would fit.
struct Answer {
    static constexpr int noLens = -1;

    Sum sum;                      // the right one
    bool keepsZero = true;        // else a second 0 empties the field
    int activeLens = noLens;      // the field that is typed
    bool m_playerClicked = true;  // it is closed
    std::array<std::string, 3> m_cleanNumberStrings = {};

    void Type(int digit);
    void Confirm() { m_playerClicked = m_playerClicked || IsFilled(); }
    void FillEmtpyFieldsWithZeroes();

    int Number(int field, int whenEmpty = 0) const;
    bool IsFilled() const;
    bool IsRight() const { return IsFilled() && WrongFields() == 0; }

    // ---- what may have gone wrong
    int WrongFields() const;
    bool LacksADigit() const;         // one digit, not 0, where two belong
    bool HasTheRightNumbers() const;  // in any order
};

}  // namespace math_training::fact_memory
