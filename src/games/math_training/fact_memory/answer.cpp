/*
 * Takes the digits typed into the three fields of a sum, moves on when a field is finished, and
 * compares the fields with the right numbers to tell kinds of mistakes apart.
 */
#include "games/math_training/fact_memory/answer.h"
#include <algorithm>

namespace math_training::fact_memory {

void Answer::Type(int digit) {
    if (activeLens == noLens || digit < 0 || Number(activeLens) * 10 + digit > sum.MaxNum()) return;
    std::string& field = m_cleanNumberStrings[activeLens];
    if (!keepsZero && field == "0" && digit == 0) field.clear();
    else field = std::to_string(Number(activeLens) * 10 + digit);

    bool isAsLong = field.size() == std::to_string(sum.Numbers()[activeLens]).size();
    // With a MaxNum of 20, a 3 typed where 12 belongs finishes the field, since 30 would be too
    // much; a 1 waits for its second digit.
    if (!isAsLong && Number(activeLens) * 10 <= sum.MaxNum()) return;
    if (activeLens == 2) Confirm();
    else if (!m_playerClicked) activeLens++;
}

void Answer::FillEmtpyFieldsWithZeroes() { std::ranges::replace(m_cleanNumberStrings, "", "0"); }

// An empty field counts as 0 by default, so the comparisons below also work on an unfinished
// answer.
int Answer::Number(int field, int whenEmpty) const {
    const std::string& digits = m_cleanNumberStrings[field];
    return digits.empty() ? whenEmpty : std::stoi(digits);
}

bool Answer::IsFilled() const { return std::ranges::count(m_cleanNumberStrings, "") == 0; }

int Answer::WrongFields() const {
    int wrong = 0;
    for (int field = 0; field < 3; field++) wrong += Number(field) != sum.Numbers()[field];
    return wrong;
}

bool Answer::LacksADigit() const {
    for (int field = 0; field < 3; field++)
        if (Number(field) > 0 && Number(field) < 10 && sum.Numbers()[field] >= 10) return true;
    return false;
}

bool Answer::HasTheRightNumbers() const {
    return std::ranges::is_permutation(std::array{Number(0), Number(1), Number(2)}, sum.Numbers());
}

}  // namespace math_training::fact_memory
