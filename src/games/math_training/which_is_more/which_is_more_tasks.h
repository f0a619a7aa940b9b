#pragma once
#include <deque>
#include <string>

namespace math_training::which_is_more {

struct Level {
    int min, max;          // values of the cards
    int diffMin, diffMax;  // from the first card to the second; always below diffMax
    int cards[4];          // numbers, quantities, additions, subtractions; twenty in all
    int mixed, overTen;    // pairs of two types; calculations that go over a ten
    float seconds;
};
const Level& LevelAt(int level);  // from 0

struct Card {
    std::string kind;  // its template
    int value;
    std::string text;
};
struct Pair {
    Card left, right;
};

std::deque<Pair> DrawBlock(const Level& level, int size);  // of ten at most

}  // namespace math_training::which_is_more
