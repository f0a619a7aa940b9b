#pragma once
#include <array>
#include <deque>
#include <string>

namespace math_training::three_cards {

struct Level {
    int numbers, quantities, additions, subtractions;  // cards of a block; thirty in all
    int mixed;                                         // tasks whose cards are not of one type
    float seconds;
    int tolerance, line;  // in numbers; where the line ends
};
const Level& LevelAt(int level);  // from 0

enum class CardType { boxText, boxTextAddition, boxTextSubtraction, box20, box100 };

struct Card {
    CardType type;
    int value;
    std::string text;

    const char* Template() const;
};
using Triple = std::array<Card, 3>;  // one task: bottom, middle, top

std::deque<Triple> GenerateRounds(const Level& level);

}  // namespace math_training::three_cards
