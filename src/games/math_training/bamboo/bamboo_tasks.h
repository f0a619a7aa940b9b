#pragma once
#include <deque>
#include <vector>

namespace math_training::bamboo {

struct Level {
    int first, last, step;  // the quantities of the card above
    float seconds;

    int Count() const { return (last - first) / step + 1; }
};
const Level& LevelAt(int level);  // from 0

/// One task. Of the three below, one is the same as the one above, and one is next to it.
struct Quantities {
    int top;
    std::vector<int> bottom;  // from left to right
};

/// No quantity is asked for twice in a row.
std::deque<Quantities> DrawBlock(const Level& level, int size);

}  // namespace math_training::bamboo
