#pragma once
#include <vector>

namespace math_training::place_values {

/// How many numbers of a block have zeros in those places. No other digit is 0.
struct TheZeroes {
    int single, tens, singleAndTens, hundreds, singleAndHundreds, tensAndHundreds, singleTensAndHundreds;
};

struct Level {
    int digits;
    float time;  // seconds
    TheZeroes zeroes;
};
const Level& LevelAt(int level);  // from 0

std::vector<int> DrawBlock(const Level& level, int size);

}  // namespace math_training::place_values
