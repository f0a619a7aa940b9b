/*
 * Draws the numbers of a block for a level: first all without zeros, then the level's table
 * decides how many of them get zeros and in which places. The changed numbers stand at the front,
 * so the block is shuffled at the end.
 */
#include "games/math_training/place_values/place_values_tasks.h"
#include "framework/exercises/answers.h"
#include "framework/levels/level_row.h"
#include <string>

namespace math_training::place_values {

// Zeros are put only below the highest digit of a level, or its numbers would become shorter:
// hundreds are used with four digits, tens with three or more.
constexpr Level levels[] = {
    // digits, seconds, numbers like 1110, 1101, 1100, 1011, 1010, 1001, 1000
    {2, 15, {1, 0, 0, 0, 0, 0, 0}},  // level 1
    {2, 10, {2, 0, 0, 0, 0, 0, 0}},  // 2
    {2, 9, {3, 0, 0, 0, 0, 0, 0}},   // 3
    {2, 8, {3, 0, 0, 0, 0, 0, 0}},   // 4
    {2, 7, {3, 0, 0, 0, 0, 0, 0}},   // 5
    {3, 10, {2, 2, 0, 0, 0, 0, 0}},  // 6
    {3, 9, {2, 2, 0, 0, 0, 0, 0}},   // 7
    {3, 8, {2, 2, 1, 0, 0, 0, 0}},   // 8
    {3, 7, {2, 2, 2, 0, 0, 0, 0}},   // 9
    {4, 10, {1, 1, 0, 1, 0, 0, 0}},  // 10
    {4, 9, {1, 1, 0, 1, 0, 1, 0}},   // 11
    {4, 7, {1, 1, 0, 1, 1, 1, 0}},   // 12
};

const Level& LevelAt(int level) { return RowOf(levels, level); }

static int DrawWithoutZeroes(int digits) {
    int number = 0;
    // Without 0 as a digit the number has its full length, and the only zeros are those put in
    // later: 4, 7, 2 gives 472.
    for (int i = 0; i < digits; i++) number = 10 * number + Random().Inclusive(1, 9);
    return number;
}

/// Places count from 0, the units.
static int ReplaceNumWithZero(int source, int stelleAsArrayPos) {
    std::string digits = std::to_string(source);
    // The string counts from the left and places from the right: in 472, place 1 is index 3 - 1 -
    // 1 = 1, which gives 402. A place the number doesn't have makes at() throw.
    digits.at(digits.size() - 1 - stelleAsArrayPos) = '0';
    return std::stoi(digits);
}

std::vector<int> DrawBlock(const Level& level, int size) {
    std::vector<int> numbers(size);
    for (int& number : numbers) number = DrawWithoutZeroes(level.digits);

    // Shared by the calls below, so no number gets two patterns. At level 8 the first two lose
    // their units, the next two their tens, the fifth both, and the rest keep all digits; a
    // smaller block ends the filling early.
    auto next = numbers.begin();
    auto putZeroes = [&](int count, std::initializer_list<int> places) {
        for (; count > 0 && next != numbers.end(); count--, ++next)
            for (int place : places) *next = ReplaceNumWithZero(*next, place);
    };
    const TheZeroes& zeroes = level.zeroes;
    putZeroes(zeroes.single, {0});
    putZeroes(zeroes.tens, {1});
    putZeroes(zeroes.singleAndTens, {0, 1});
    putZeroes(zeroes.hundreds, {2});
    putZeroes(zeroes.singleAndHundreds, {0, 2});
    putZeroes(zeroes.tensAndHundreds, {1, 2});
    putZeroes(zeroes.singleTensAndHundreds, {0, 1, 2});
    return ShuffledByInsertion(numbers);
}

}  // namespace math_training::place_values
