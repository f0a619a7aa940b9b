#pragma once
#include <vector>

namespace math_training::dictation {

/// German speaks the units of 45 before its tens: a number with inversion. One with a 0 in either place has none.
struct game15Levelling {
    int minNum, maxNum;                                   // the first one itself is never drawn
    int zeroSingles, zeroTens, zeroHundreds, inversions;  // so many of a block; small numbers fill it up to ten
    float time;                                           // seconds
    bool showAsAudio = true, showAsNumber = false, showAsText = false;
};
const game15Levelling& LevelAt(int level);  // from 0

std::vector<int> DrawBlock(const game15Levelling& level);

}  // namespace math_training::dictation
