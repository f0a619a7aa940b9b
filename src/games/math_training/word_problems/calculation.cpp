/*
 * Takes the digits and the sign that a child enters and compares them with the problem's numbers.
 * Type fills the focused field and moves on when it has as many digits as Limit allows. The checks
 * also work on incomplete input, as an empty field equals no number.
 */
#include "games/math_training/word_problems/calculation.h"
#include <algorithm>

namespace math_training::word_problems {

static int Digits(std::optional<int> number) { return number ? int(std::to_string(*number).size()) : 0; }

Calculation::Calculation(const Problem& problem)
    : wanted{problem.zahl1, problem.zahl2, problem.zielzahl}, wantedSign(problem.Sign()) {}

int Calculation::Limit(int field) const {
    if (field == 2 || wantedSign == '-') return Digits(wanted[field]);
    // The longer number of a sum may go into either field; the other field is then left with the shorter one.
    auto [shorter, longer] = std::minmax({Digits(wanted[0]), Digits(wanted[1])});
    // For 5 + 12 both fields take two digits until 12 stands in one of them; then the other takes
    // only one.
    if (Digits(fields[0]) == longer) return field == 0 ? longer : shorter;
    if (Digits(fields[1]) == longer) return field == 1 ? longer : shorter;
    return longer;
}

void Calculation::Type(int digit) {
    // A 5 after a 0 gives 5, so a leading zero is replaced.
    int limit = Limit(changeBox), number = fields[changeBox].value_or(0) * 10 + digit;
    if (Digits(number) > limit) return;
    fields[changeBox] = number;
    if (Digits(number) == limit && changeBox < 2) changeBox++;
}

void Calculation::Choose(char chosen) {
    sign = chosen;
    // A short number may not have filled field 0, so the sign moves the focus on.
    if (changeBox == 0 && fields[0]) changeBox = 1;
}

void Calculation::Focus(int field) {
    changeBox = field;
    fields[field].reset();
}

void Calculation::Clear() {
    fields = {};
    sign.reset();
}

bool Calculation::IsRight() const {
    bool inOrder = fields[0] == wanted[0] && fields[1] == wanted[1];
    bool swapped = fields[0] == wanted[1] && fields[1] == wanted[0];
    return sign == wantedSign && fields[2] == wanted[2] && (inOrder || (swapped && wantedSign == '+'));
}

bool Calculation::LacksSecondDigit() const {
    for (size_t i = 0; i < fields.size(); i++)
        if (wanted[i] >= 10 && (fields[i] == 0 || fields[i] == 1)) return true;
    return false;
}

bool Calculation::AddsUp() const {
    if (!fields[0] || !fields[1]) return false;
    return fields[2] == (wantedSign == '+' ? *fields[0] + *fields[1] : *fields[0] - *fields[1]);
}

}  // namespace math_training::word_problems
