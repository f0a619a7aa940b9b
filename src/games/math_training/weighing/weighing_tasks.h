#pragma once
#include <array>
#include <deque>
#include <string>
#include <vector>

namespace math_training::weighing {

/// What a card shows. Answers are numbers or quantities; a target may be a calculation, too.
enum class CardType {
    Zahl,            // 27
    Menge,           // so many points
    Calc_Add_E_E,    // 3 + 4
    Calc_Add_ZE_E,   // 23 + 4
    Calc_Add_Z0_E,   // 20 + 7
    Calc_Sub_E_E,    // 9 - 2
    Calc_Sub_ZE_E,   // 30 - 3
    Calc_Sub_ZE_Z0,  // 37 - 10
};

/// Counts are those of tasks in a block.
struct Level {
    std::array<int, 4> inRange;  // with targets to 10, 20, 100, 1000
    int offered;                 // cards in the tray
    int ofTwo, ofThree;          // whose target is made of so many cards
    std::array<int, 8> ofType;   // by the target's `CardType`
    int mixed;                   // whose tray holds numbers and quantities
    float seconds;
};
const Level& LevelAt(int level);  // from 0

struct Card {
    CardType type;
    int value;
    std::string text;

    const char* Template() const;
};

/// One task.
struct Weighing {
    Card target;
    int parts = 0;              // so many of the first answers make the target
    std::vector<Card> answers;  // the others only distract
};

/// A block of sixteen tasks, or of fewer on the last levels. Those of one type follow each other.
std::deque<Weighing> GenerateRound2(const Level& level);

}  // namespace math_training::weighing
