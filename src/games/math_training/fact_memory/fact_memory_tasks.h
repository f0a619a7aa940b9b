#pragma once
#include <array>
#include <deque>
#include <string>
#include <vector>

namespace math_training::fact_memory {

struct Level {
    int upTo10, upTo20, upTo100;  // so many of a block's sixteen rounds are made in each range
    float displaySeconds, editingSeconds;
    const char* codes;  // the kinds of its sums; "+1 *2" stands twice
};
const Level& LevelAt(int level);  // from 0

/// A true calculation.
struct Sum {
    int p_valueL = 0, p_valueM = 0, p_valueR = 0;
    std::string p_sign = "+";

    bool operator==(const Sum&) const = default;
    bool IsAddition() const { return p_sign == "+"; }
    std::array<int, 3> Numbers() const { return {p_valueL, p_valueM, p_valueR}; }
    int MaxNum() const;        // the greatest number that a field takes: 20 or 100
    std::string Text() const;  // "4 + 2 = 6"
};

struct Round : Sum {
    std::string p_type, p_range;                 // its code, and "W10", "W20" or "W100"
    float p_displayTime = 0, p_editingTime = 0;  // seconds
    bool p_audio = false, p_visual = true;
};

/// Makes the blocks of one game.
class Generator {
public:
    /// For the game that speaks: the level says whether a sum is heard, seen or both, and none has a 0.
    explicit Generator(bool speaks) : speaks(speaks) {}

    /// No sum comes twice, as far as a few attempts can help it. Four in a row are one family, which none of the last
    /// seven blocks had: a + b, b + a, c - a, c - b.
    std::deque<Round> GenerateBlock(int level);

private:
    struct FactFamily {
        int a, c;  // a + b = c
    };
    std::array<Sum, 4> DrawFamily();
    Sum DrawSum(const std::string& code, int range, const std::deque<Round>& earlier) const;

    bool speaks;
    std::deque<FactFamily> m_factFamilies;  // the oldest first
};

}  // namespace math_training::fact_memory
