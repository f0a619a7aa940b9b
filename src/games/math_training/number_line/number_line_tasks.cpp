/*
 * Draws the cards of one block on the number line from a table of levels. LevelAt picks a row, and
 * DrawBlock turns its counts into cards: it first draws the number where a card belongs, then has
 * a helper write that number as digits or as a calculation with that result, or picks a box of
 * points. Numbers are drawn independently, so a block can hold one twice.
 */
#include "games/math_training/number_line/number_line_tasks.h"
#include "engine/random.h"
#include "framework/levels/level_row.h"
#include "games/math_training/shared/line_tasks.h"

namespace math_training::number_line {

using namespace shared;

// The first six entries of each row add up to 16, so raising one count means lowering another.
constexpr Level levels[] = {
    // numbers, quantities, plus, plus over a ten, minus, minus over a ten, seconds, tolerance, line
    {4, 12, 0, 0, 0, 0, 15, 3, 20},     // level 1
    {8, 8, 0, 0, 0, 0, 10, 2, 20},      // 2
    {6, 8, 2, 0, 0, 0, 10, 2, 20},      // 3
    {4, 8, 4, 0, 0, 0, 10, 1, 20},      // 4
    {4, 12, 0, 0, 0, 0, 15, 5, 100},    // 5
    {8, 8, 0, 0, 0, 0, 10, 5, 100},     // 6
    {4, 8, 2, 0, 2, 0, 10, 5, 100},     // 7
    {4, 8, 2, 0, 2, 0, 10, 4, 100},     // 8
    {6, 6, 4, 0, 0, 0, 10, 4, 100},     // 9
    {6, 4, 4, 2, 0, 0, 10, 4, 100},     // 10
    {6, 2, 4, 2, 2, 0, 10, 4, 100},     // 11
    {6, 0, 2, 4, 4, 0, 10, 4, 100},     // 12
    {4, 0, 2, 4, 4, 2, 10, 3, 100},     // 13
    {4, 0, 0, 4, 4, 4, 10, 3, 100},     // 14
    {16, 0, 0, 0, 0, 0, 15, 40, 1000},  // 15
    {12, 0, 4, 0, 0, 0, 15, 30, 1000},  // 16
    {12, 0, 2, 0, 2, 0, 10, 25, 1000},  // 17
    {10, 0, 0, 3, 0, 3, 10, 20, 1000},  // 18
};

const Level& LevelAt(int level) { return RowOf(levels, level); }

/// A longer line begins with the numbers that the shorter one did not have.
static int LeastOn(int line) {
    switch (line) {
    case 20: return 1;
    case 100: return 21;
    default: return 101;
    }
}

static Drop Written(int number, std::string text) {
    constexpr const char* shapes[] = {"boxText", "boxTriangle", "boxCircle"};
    return {number, std::move(text), shapes[Random().Index(3)]};
}

static std::string AdditionOverTen(int result) {
    // Starts in the ten below the result's, so the sum must reach or pass a ten: for 34 it begins
    // with 20 to 29 and adds 14 to 5.
    int ten = result / 10 * 10, first = std::max(Random().Exclusive(ten - 10, ten), 1);
    return Calculation(first, '+', result - first);
}

static std::string SubtractionOverTen(int result) {
    // Starts in the ten above the result's: for 34 with 40 to 49, taking away 6 to 15. This may
    // lie beyond the line, as 99 starts with 100 to 109.
    int first = result / 10 * 10 + Random().Exclusive(10, 20);
    return Calculation(first, '-', first - result);
}

std::vector<Drop> DrawBlock(const Level& level) {
    int line = level.line, least = LeastOn(line);
    std::vector<Drop> block;
    auto add = [&](int count, int first, int end, auto card) {
        // The middle of the line (10, 50 or 500) is drawn again until another number comes.
        for (; count > 0; count--)
            block.push_back(card(DrawAgainWhile([&](int drawn) { return drawn == line / 2; },
                                                [&] { return Random().Exclusive(first, end); })));
    };
    const char* points = line == 20 ? "box20HD" : "box100HD";
    add(level.numbers, least, line, [](int n) { return Written(n, std::to_string(n)); });
    add(level.quantities, least, line, [&](int n) { return Drop{n, std::to_string(n), points}; });
    add(level.plus, std::max(least, 2), line, [](int n) { return Written(n, AdditionWithinTen(n)); });
    add(level.plusOverTen, least, line, [](int n) { return Written(n, AdditionOverTen(n)); });
    // The end is one lower than for the others, so 99 and 999 are never results here.
    add(level.minus, least, line - 1, [](int n) { return Written(n, SubtractionWithinTen(n)); });
    add(level.minusOverTen, least, line, [](int n) { return Written(n, SubtractionOverTen(n)); });
    Random().Shuffle(block);
    return block;
}

}  // namespace math_training::number_line
