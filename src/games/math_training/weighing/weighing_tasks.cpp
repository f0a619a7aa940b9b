/*
 * Turns a row of the level table into a block of weighings. PairTypesWithRanges settles each
 * target's type, range and value, GetCalculation writes its text, and FillInAnswers adds the parts
 * that make the target, followed by distractors. That order matters, because the player and the
 * check for second solutions take the leading answers to be the parts. The numbers of parts and
 * the mixed trays are drawn from lists made for a full block of sixteen.
 */
#include "games/math_training/weighing/weighing_tasks.h"
#include "engine/random.h"
#include "framework/levels/level_row.h"
#include <algorithm>
#include <fmt/format.h>

namespace math_training::weighing {

namespace {

using enum CardType;

// In the first twenty rows the ranges and the types both add up to 16. In the last five the types
// add up to only 10, and some of those find no range, so the blocks are shorter.
constexpr Level levels[] = {
    // {to 10, 20, 100, 1000}, cards offered, of two, of three, {targets by `CardType`}, mixed, seconds
    {{16, 0, 0, 0}, 3, 16, 0, {0, 16, 0, 0, 0, 0, 0, 0}, 0, 15},
    {{16, 0, 0, 0}, 3, 16, 0, {4, 12, 0, 0, 0, 0, 0, 0}, 0, 10},
    {{16, 0, 0, 0}, 4, 16, 0, {4, 12, 0, 0, 0, 0, 0, 0}, 0, 10},
    {{16, 0, 0, 0}, 4, 16, 0, {6, 10, 0, 0, 0, 0, 0, 0}, 2, 10},
    {{16, 0, 0, 0}, 4, 16, 0, {6, 8, 2, 0, 0, 0, 0, 0}, 2, 10},
    {{12, 4, 0, 0}, 4, 16, 0, {6, 8, 2, 0, 0, 0, 0, 0}, 2, 10},
    {{12, 4, 0, 0}, 4, 14, 2, {6, 8, 2, 0, 0, 0, 0, 0}, 4, 10},
    {{12, 4, 0, 0}, 4, 14, 2, {4, 8, 2, 0, 0, 2, 0, 0}, 4, 10},
    {{10, 6, 0, 0}, 4, 14, 2, {4, 8, 2, 0, 0, 2, 0, 0}, 4, 10},
    {{10, 6, 0, 0}, 4, 12, 4, {4, 8, 2, 0, 0, 2, 0, 0}, 4, 10},
    {{10, 6, 0, 0}, 4, 12, 4, {4, 6, 2, 1, 0, 2, 1, 0}, 4, 10},
    {{10, 6, 0, 0}, 4, 12, 4, {4, 6, 2, 1, 0, 2, 1, 0}, 6, 10},
    {{10, 6, 0, 0}, 4, 10, 6, {4, 6, 2, 1, 0, 2, 1, 0}, 6, 10},
    {{10, 6, 0, 0}, 4, 10, 6, {4, 6, 2, 1, 0, 2, 1, 0}, 8, 10},
    {{8, 8, 0, 0}, 4, 10, 6, {4, 6, 2, 1, 0, 2, 1, 0}, 8, 10},
    {{8, 8, 0, 0}, 4, 8, 8, {4, 6, 2, 1, 0, 2, 1, 0}, 8, 10},
    {{6, 8, 2, 0}, 4, 8, 8, {4, 6, 2, 1, 0, 2, 1, 0}, 8, 10},
    {{6, 8, 2, 0}, 4, 8, 8, {2, 6, 2, 1, 1, 2, 1, 1}, 8, 10},
    {{6, 8, 2, 0}, 5, 8, 8, {2, 6, 2, 1, 1, 2, 1, 1}, 8, 10},
    {{6, 8, 2, 0}, 5, 8, 8, {2, 6, 2, 1, 1, 2, 1, 1}, 8, 8},
    {{0, 8, 0, 0}, 4, 8, 8, {4, 0, 2, 1, 0, 2, 1, 0}, 8, 20},
    {{0, 0, 8, 8}, 4, 8, 8, {4, 0, 2, 1, 0, 2, 1, 0}, 8, 15},
    {{0, 0, 6, 10}, 4, 8, 8, {2, 0, 2, 1, 1, 2, 1, 1}, 8, 15},
    {{0, 0, 4, 12}, 5, 8, 8, {2, 0, 2, 1, 1, 2, 1, 1}, 8, 10},
    {{0, 0, 2, 14}, 5, 8, 8, {2, 0, 2, 1, 1, 2, 1, 1}, 8, 8},
};

// In the same order as Level::inRange and Targets::in, which are read with the same index.
constexpr int ranges[] = {10, 20, 100, 1000};

/// The targets of a type in each of the ranges. Where there are none, the type can't have that range.
struct Targets {
    CardType type;
    struct {
        int least = 0, most = 0;
    } in[std::size(ranges)];
};
/// In the order in which the types choose their ranges, which is that of the block's tasks.
constexpr Targets targets[] = {
    // type, {to 10, 20, 100, 1000}
    {Calc_Sub_ZE_Z0, {{}, {}, {21, 88}, {105, 988}}},
    {Calc_Sub_ZE_E, {{}, {11, 19}, {21, 94}, {}}},
    {Calc_Add_Z0_E, {{}, {13, 19}, {25, 99}, {}}},
    {Calc_Add_ZE_E, {{}, {13, 18}, {25, 99}, {}}},
    {Calc_Sub_E_E, {{3, 7}, {11, 17}, {21, 97}, {105, 949}}},
    {Calc_Add_E_E, {{3, 9}, {}, {}, {}}},
    {Zahl, {{3, 9}, {11, 19}, {21, 99}, {105, 949}}},
    {Menge, {{3, 9}, {11, 19}, {21, 99}, {105, 949}}},
};

// Here range is the upper limit itself, such as 20, and no longer an index.
struct Pair {
    CardType type;
    int range, value;
};

/// Each target takes the smallest range that is left and that it can have; one that finds none is dropped.
std::vector<Pair> PairTypesWithRanges(const Level& level) {
    std::vector<Pair> pairs;
    auto left = level.inRange;
    // Types that fit few ranges choose first; numbers and quantities fit all four and take what
    // remains. With eight targets to 20 and no others, one Calc_Sub_ZE_E, one Calc_Add_ZE_E, two
    // Calc_Sub_E_E and four numbers use them up, while two Calc_Add_E_E, which exist only to 10,
    // are dropped.
    for (const auto& [type, in] : targets)
        for (int count = level.ofType[int(type)], range = 0; count > 0 && range < int(left.size());) {
            // A most of 0 marks a range that the type can't have.
            if (left[range] == 0 || in[range].most == 0) {
                range++;
                continue;
            }
            pairs.push_back({type, ranges[range], Random().Inclusive(in[range].least, in[range].most)});
            left[range]--;
            count--;
        }
    return pairs;
}

std::string GetCalculation(int value, CardType type) {
    int tens = value / 10 * 10, nextTen = tens + 10;
    auto plus = [&](int first) { return fmt::format("{} + {}", first, value - first); };
    auto minus = [&](int first) { return fmt::format("{} - {}", first, first - value); };
    switch (type) {
    case Calc_Add_E_E: return plus(Random().Inclusive(1, value - 1));
    // The second number stays between 1 and 9. For 27 the first is 21 to 26, within the same ten.
    // For 31 the units leave no such choice, so the first starts at 31 - 9 = 22 and may cross the
    // ten.
    case Calc_Add_ZE_E: return plus(Random().Inclusive(value - tens >= 2 ? tens + 1 : value - 9, value - 1));
    case Calc_Add_Z0_E: return plus(tens);
    // The first number goes no further than the next ten, so the subtraction never crosses it: 27
    // is anything from 28 - 1 to 30 - 3.
    case Calc_Sub_E_E: return minus(Random().Inclusive(value + 1, nextTen));
    case Calc_Sub_ZE_E: return minus(nextTen);
    case Calc_Sub_ZE_Z0: return minus(value + 10);
    default: return std::to_string(value);
    }
}

std::vector<int> DrawParts(int target, int parts) {
    // The limits leave something for the parts still to come. With a target of 9 in three parts,
    // the first is 1 to 6; after a 4 the second is 1 to 3, and a 2 leaves 3 for the last. Parts
    // may be equal.
    int first = Random().Inclusive(1, target - parts);
    if (parts == 2) return {first, target - first};
    int second = Random().Inclusive(1, target - first - 2);
    return {first, second, target - first - second};
}

/// With three parts and a distractor: whether this one, that one and a part would make the target.
bool PossibleSecondaryCalculation(const std::vector<int>& numbers, int candidate, int target) {
    // Fewer than four numbers means there is no earlier distractor to combine with. As no level
    // offers more than five cards, numbers[3] is the only one there can be.
    if (numbers.size() < 4) return false;
    // With parts 2, 3, 4 for 9 and a distractor 1, a candidate 5 is refused: 9 - 5 - 1 = 3 is a
    // part, so 5, 1 and 3 would be a second solution.
    return std::count(numbers.begin(), numbers.begin() + 3, target - candidate - numbers[3]) > 0;
}

void FillInAnswers(Weighing& task, int offered, bool mixed, int range) {
    int target = task.target.value;
    std::vector<int> numbers = DrawParts(target, task.parts);
    auto isUnwanted = [&](int drawn) {
        // With two parts, a number that completes one of them to the target equals the other, so
        // the search for duplicates refuses it too.
        return drawn == target || std::ranges::count(numbers, drawn) > 0 ||
               (task.parts == 3 && PossibleSecondaryCalculation(numbers, drawn, target));
    };
    // Distractors come from the whole range, not just from below the target: a target of 12 in the
    // range to 20 may get a 19.
    while (int(numbers.size()) < offered)
        numbers.push_back(DrawAgainWhile(isUnwanted, [&] { return Random().Inclusive(1, range - 1); }));

    auto drawType = [] { return Random().Index(2) ? Menge : Zahl; };
    CardType common = drawType();
    for (int number : numbers) task.answers.push_back({mixed ? drawType() : common, number, std::to_string(number)});
}

}  // namespace

const Level& LevelAt(int level) { return RowOf(levels, level); }

const char* Card::Template() const {
    // Quantities above 100 are shown as text, which is why each answer carries its number as text
    // whatever its type.
    if (type != Menge || value > 100) return "boxText";
    return value <= 20 ? "box20" : "box100";
}

std::deque<Weighing> GenerateRound2(const Level& level) {
    constexpr int mostTasks = 16;
    std::vector<int> parts(level.ofTwo, 2), mixed(level.mixed, true);
    // One entry for each task of a full block: a level with 14 and 2 gets fourteen twos and two
    // threes.
    parts.insert(parts.end(), level.ofThree, 3);
    mixed.resize(mostTasks, false);

    std::deque<Weighing> block;
    for (auto [type, range, value] : PairTypesWithRanges(level)) {
        Weighing task{.target = {type, value, GetCalculation(value, type)}, .parts = Random().Take(parts)};
        FillInAnswers(task, level.offered, Random().Take(mixed), range);
        block.push_back(task);
    }
    return block;
}

}  // namespace math_training::weighing
