#pragma once
#include "games/math_training/word_problems/word_problems_tasks.h"
#include <array>
#include <optional>

namespace math_training::word_problems {

/// What the child has written so far:   [field 0] (sign) [field 1] = [field 2]
/// A field takes as many digits as the problem's number there has; then the focus moves on.
class Calculation {
public:
    Calculation() = default;
    explicit Calculation(const Problem& problem);

    std::array<std::optional<int>, 3> fields;
    std::optional<char> sign;  // '+' or '-'
    int changeBox = 0;         // the field that has the focus

    void Type(int digit);
    void Choose(char chosen);
    void Focus(int field);  // and empties it
    void Clear();           // the focus stays

    bool IsComplete() const { return sign && fields[0] && fields[1] && fields[2]; }
    bool IsRight() const;  // what is added may stand in either order

    bool LacksSecondDigit() const;  // a 0 or a 1 stands for a number from ten on
    bool AddsUp() const;            // in itself, with the problem's sign

private:
    int Limit(int field) const;  // in digits

    std::array<int, 3> wanted{};
    char wantedSign = '+';
};

}  // namespace math_training::word_problems
