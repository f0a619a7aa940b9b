#pragma once
#include <array>
#include <vector>

namespace math_training::number_sequence {

enum class Dir { Shuffle, Right };  // rising or falling; always rising

constexpr std::array stepSizes{1, 3, 4, 5, 10};

struct g16_Levelling {
    Dir direction;
    int maxNum;                               // all numbers lie below it
    std::array<int, stepSizes.size()> steps;  // how many tasks of a block have each step size
    std::array<int, 4> missingSpots;          // how many miss the first number, the second, …
    float time;                               // seconds
};
const g16_Levelling& LevelAt(int level);  // from 0

struct g16Task {
    static constexpr int missing = -1;
    std::array<int, 4> numbers;  // from left to right
    int correctNum = 0;          // the one that is missing
};

/// Ten tasks at most.
std::vector<g16Task> DrawBlock(const g16_Levelling& level, int size);

/// The missing number and two others near it, which are not in the row.
std::vector<int> DrawAnswers(const g16Task& task);

}  // namespace math_training::number_sequence
