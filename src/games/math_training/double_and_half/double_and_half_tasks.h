#pragma once
#include <deque>
#include <vector>

namespace math_training::double_and_half {

enum class Kinds { Doubling, Halving, Both };
enum class Shown { Dots, Either, Digits };

struct Level {
    float seconds;
    Kinds kinds;
    int greatest;  // of all its numbers
    Shown shown;
};
const Level& LevelAt(int level);  // from 0

struct Question {
    int BoxTop;
    bool divide;               // asks for the half; else for the double
    std::vector<int> answers;  // three different ones, from left to right

    int Right() const { return divide ? BoxTop / 2 : BoxTop * 2; }
};

/// First the doubles, then the halves. One wrong answer is at most 2 from the right one.
std::deque<Question> DrawBlock(const Level& level, int size);

}  // namespace math_training::double_and_half
