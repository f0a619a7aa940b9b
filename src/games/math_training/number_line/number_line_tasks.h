#pragma once
#include <string>
#include <vector>

namespace math_training::number_line {

/// What the sixteen cards of a block show. Calculations go over a ten or they don't.
struct Level {
    int numbers, quantities, plus, plusOverTen, minus, minusOverTen;
    float seconds;
    int tolerance, line;  // in numbers; where the line ends
};
const Level& LevelAt(int level);  // from 0

/// One task.
struct Drop {
    int number;             // where it belongs; never the one that is written below the middle of the line
    std::string text, box;  // what the card shows, and its template
};

std::vector<Drop> DrawBlock(const Level& level);

}  // namespace math_training::number_line
