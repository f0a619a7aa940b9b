/*
 * Draws a block of card pairs for a level. DrawBlock settles the types of ten pairs first, then
 * draws for each pair one value and another close to it. The text of a sum or difference is made
 * backwards from its result, so the value to compare is known before the text.
 */
#include "games/math_training/which_is_more/which_is_more_tasks.h"
#include "engine/random.h"
#include "framework/levels/level_row.h"
#include <fmt/format.h>

namespace math_training::which_is_more {

namespace {

// The order counts: it is the index into Level::cards, and IsCalculation takes everything from
// Addition on for a calculation.
enum CardType { Zahl, Menge, Addition, Subtraktion };

// Each count of cards must be even, as DrawTypes halves it, and a row must add up to 20 to give
// ten pairs.
constexpr Level levels[] = {
    // min, max, diffMin, diffMax, {numbers, quantities, additions, subtractions}, mixed, over a ten, seconds
    {4, 20, 3, 5, {10, 10, 0, 0}, 4, 0, 15},    // level 1
    {4, 20, 3, 5, {10, 10, 0, 0}, 6, 0, 10},    // 2
    {4, 20, 3, 5, {10, 8, 2, 0}, 4, 0, 10},     // 3
    {4, 20, 1, 3, {10, 6, 4, 0}, 4, 0, 10},     // 4
    {4, 20, 1, 3, {10, 4, 4, 2}, 6, 2, 10},     // 5
    {4, 20, 1, 3, {10, 2, 4, 4}, 6, 2, 10},     // 6
    {10, 30, 5, 15, {10, 10, 0, 0}, 4, 0, 10},  // 7
    {10, 30, 5, 15, {10, 10, 0, 0}, 4, 0, 10},  // 8
    {10, 30, 5, 15, {10, 8, 2, 0}, 4, 0, 7},    // 9
    {10, 30, 5, 15, {10, 6, 4, 0}, 4, 0, 7},    // 10
    {10, 30, 3, 10, {10, 4, 4, 2}, 4, 0, 7},    // 11
    {10, 30, 3, 10, {10, 2, 4, 4}, 4, 0, 7},    // 12
    {15, 75, 3, 10, {10, 8, 2, 0}, 6, 2, 10},   // 13
    {15, 75, 3, 5, {10, 6, 4, 0}, 6, 2, 10},    // 14
    {15, 75, 3, 5, {10, 4, 4, 2}, 4, 2, 10},    // 15
    {15, 75, 3, 5, {10, 2, 6, 2}, 4, 2, 10},    // 16
    {25, 95, 1, 3, {8, 2, 8, 2}, 6, 5, 10},     // 17
    {25, 95, 1, 3, {8, 2, 6, 4}, 6, 5, 10},     // 18
    {25, 95, 1, 3, {6, 2, 8, 4}, 6, 5, 10},     // 19
    {25, 95, 1, 3, {4, 2, 8, 6}, 6, 5, 10},     // 20
    {105, 995, 3, 5, {12, 0, 6, 2}, 4, 2, 10},  // 21
    {105, 995, 1, 3, {10, 0, 8, 2}, 6, 5, 10},  // 22
    {105, 995, 1, 3, {10, 0, 6, 4}, 6, 5, 10},  // 23
    {105, 995, 1, 3, {8, 0, 8, 4}, 6, 5, 10},   // 24
    {105, 995, 1, 3, {6, 0, 8, 6}, 6, 5, 10},   // 25
};

// 10 is drawn again because no sum that makes 10 goes over a ten: 7 + 3 only reaches it.
int DrawFirst(const Level& level, bool overTen) {
    return DrawAgainWhile([=](int value) { return overTen && value == 10; },
                          [&] { return Random().Exclusive(level.min, level.max); });
}

// On level 1, 18 with a distance of 4 gives 14 or 22, and 22 is drawn again. Each row has a
// distance of at least 1, so the two cards never tie.
int DrawSecond(const Level& level, int first) {
    return DrawAgainWhile([&](int value) { return value < level.min || value > level.max; },
                          [&] {
                              int distance = Random().Exclusive(level.diffMin, level.diffMax);
                              return Random().Index(2) ? first - distance : first + distance;
                          });
}

/// What a card of that value says.
std::string GetCalculation(int value, CardType type, bool overTen) {
    int ones = value % 10;
    if (type == Addition) {
        // For 34 over a ten the second number is 5 to 9, as in 27 + 7; otherwise it is 1 to 3, as
        // in 31 + 3.
        int second = overTen && value > 10 ? Random().Exclusive(ones + 1, 10) : Random().Exclusive(1, ones);
        return fmt::format("{} + {}", value - second, second);
    }
    if (type == Subtraktion) {
        // For 34 over a ten it is 7 to 9, as in 42 - 8; otherwise it is 1 to 6, as in 39 - 5.
        int second = overTen ? Random().Exclusive(11 - ones, 10) : Random().Exclusive(1, 11 - ones);
        return fmt::format("{} - {}", value + second, second);
    }
    return std::to_string(value);
}

bool IsCalculation(CardType type) { return type >= Addition; }

/// The types of ten pairs. Most are two of a kind, some are mixed.
std::vector<std::pair<CardType, CardType>> DrawTypes(const Level& level) {
    int pairs[4], kinds = 0;
    for (int type = 0; type < 4; type++) kinds += (pairs[type] = level.cards[type] / 2) > 0;

    std::vector<CardType> mixed;
    auto take = [&](int type) {
        if (!pairs[type]) return false;
        pairs[type]--;
        mixed.insert(mixed.end(), 2, CardType(type));
        return true;
    };
    // Level 17 has 4, 1, 4 and 1 pairs and mixes 6: one pass takes a pair of each type, then the
    // rest of 2 skips the used-up quantities and takes numbers and additions.
    for (int pass = 0; pass < level.mixed / kinds; pass++)
        for (int type = 0; type < 4; type++) take(type);
    for (int type = 0, rest = level.mixed % kinds; type < 4 && rest; type++) rest -= take(type);
    Random().Shuffle(mixed);
    // Breaks up pairs that the shuffle left with one type, by a swap with a pair that lacks this
    // type: two numbers and two quantities become two mixed pairs.
    for (size_t i = 0; i < mixed.size(); i += 2)
        for (size_t j = 0; j < mixed.size() && mixed[i] == mixed[i + 1]; j += 2)
            if (mixed[j] != mixed[i] && mixed[j + 1] != mixed[i]) std::swap(mixed[i], mixed[j]);

    std::vector<std::pair<CardType, CardType>> types;
    for (int type = 0; type < 4; type++) types.insert(types.end(), pairs[type], {CardType(type), CardType(type)});
    for (size_t i = 0; i < mixed.size(); i += 2) types.push_back({mixed[i], mixed[i + 1]});
    Random().Shuffle(types);
    return types;
}

Card MakeCard(const Level& level, CardType type, int value, bool overTen) {
    const char* points = level.max <= 20 ? "box20" : "box100";
    return {type == Menge ? points : "boxText", value, GetCalculation(value, type, overTen)};
}

}  // namespace

const Level& LevelAt(int level) { return RowOf(levels, level); }

std::deque<Pair> DrawBlock(const Level& level, int size) {
    std::deque<Pair> block;
    auto types = DrawTypes(level);
    int overTen = level.overTen;  // still to come
    for (int i = 0; i < size; i++) {
        auto [first, second] = types.at(i);
        // A coin decides until the pairs left are no more than the calculations still to come:
        // with 2 to come in a block of 10, from the ninth pair on. A wanted pair without a
        // calculation doesn't lower the count.
        bool wanted = overTen > 0 && (Random().Index(2) || i + overTen >= size);
        bool inFirst = wanted && IsCalculation(first), inSecond = wanted && !inFirst && IsCalculation(second);
        overTen -= inFirst || inSecond;
        int value = DrawFirst(level, inFirst);
        block.push_back(
            {MakeCard(level, first, value, inFirst), MakeCard(level, second, DrawSecond(level, value), inSecond)});
    }
    return block;
}

}  // namespace math_training::which_is_more
