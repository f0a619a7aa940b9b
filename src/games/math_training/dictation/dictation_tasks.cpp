/*
 * Draws the numbers dictated in one block of a level. The numbers up to 9999, without the round
 * hundreds, are first sorted by where they have a 0; the lists are built once, at the first block,
 * and serve all later ones. A level's row says how many numbers come from each list and between
 * which bounds. Numbers from 1 to 20 fill what is left, and the block is mixed at the end.
 */
#include "games/math_training/dictation/dictation_tasks.h"
#include "framework/exercises/answers.h"
#include "framework/levels/level_row.h"
#include <algorithm>

namespace math_training::dictation {

constexpr game15Levelling g15levelling[] = {
    // above, up to, units 0, tens 0, hundreds 0, inversions, seconds
    {1, 99, 0, 0, 0, 2, 10},       // level 1
    {1, 99, 0, 0, 0, 3, 8},        // 2
    {1, 99, 0, 0, 0, 4, 8},        // 3
    {1, 99, 2, 0, 0, 4, 8},        // 4
    {1, 99, 3, 0, 0, 5, 8},        // 5
    {1, 99, 2, 1, 0, 5, 8},        // 6
    {1, 99, 2, 1, 0, 7, 8},        // 7
    {100, 999, 2, 2, 0, 5, 10},    // 8
    {100, 999, 3, 2, 0, 5, 8},     // 9
    {100, 999, 1, 2, 0, 7, 8},     // 10
    {1000, 9999, 1, 0, 2, 7, 10},  // 11
    {1000, 9999, 3, 2, 2, 5, 8},   // 12
    {1000, 9999, 1, 4, 2, 3, 8},   // 13
};

const game15Levelling& LevelAt(int level) { return RowOf(g15levelling, level); }

namespace {

constexpr int smallestBlock = 10;

struct Lists {  // each in rising order
    std::vector<int> withInversion, withoutInversion;
    std::vector<int> withoutInversionZeroSingle, withoutInversionZeroTens, withoutInversionZeroHundreds;
};

Lists GenerateListsOfInversion() {
    Lists lists;
    for (int i = 1; i <= 20; i++) lists.withoutInversion.push_back(i);
    for (int i = 0; i <= 9999; i++) {
        int units = i % 10, tens = i / 10 % 10, hundreds = i / 100 % 10;
        // 100, 200 or 3000 would end in two zeros; they go into no list and so are never drawn.
        if (i >= 100 && units == 0 && tens == 0) continue;
        // There is no else after this: 1010 is also listed under units 0, and 1001 under tens 0.
        if (i >= 1000 && hundreds == 0 && (units == 0 || tens == 0)) lists.withoutInversionZeroHundreds.push_back(i);
        if (units == 0) lists.withoutInversionZeroSingle.push_back(i);
        else if (tens == 0) lists.withoutInversionZeroTens.push_back(i);
        else lists.withInversion.push_back(i);
    }
    return lists;
}

/// From its beginning where the list has nothing that is great enough.
int GetValidStartIndex(const std::vector<int>& list, int minNum) {
    auto first = std::ranges::upper_bound(list, minNum);
    // The filling numbers need the fallback: from level 8 on none of 1 to 20 is above minNum, so
    // that whole list is open.
    return first == list.end() ? 0 : int(first - list.begin());
}

int GetValidEndIndex(const std::vector<int>& list, int maxNum) {
    return int(std::ranges::upper_bound(list, maxNum) - list.begin()) - 1;
}

void PartEqualNeighbours(std::vector<int>& block) {
    // At the end the partner comes from the front: with ten numbers, i = 8 exchanges block[9] with
    // block[0].
    for (size_t i = 0; i + 1 < block.size(); i++)
        if (block[i] == block[i + 1]) std::swap(block[i + 1], block[(i + 2) % block.size()]);
}

}  // namespace

std::vector<int> DrawBlock(const game15Levelling& level) {
    static const Lists lists = GenerateListsOfInversion();
    std::vector<int> block;
    auto draw = [&](int count, const std::vector<int>& list) {
        int start = GetValidStartIndex(list, level.minNum), end = GetValidEndIndex(list, level.maxNum);
        for (int i = 0; i < count; i++)
            block.push_back(DrawAgainWhile([&](int drawn) { return !block.empty() && drawn == block.back(); },
                                           [&] { return list[Random().Inclusive(start, end)]; }));
    };
    draw(level.zeroSingles, lists.withoutInversionZeroSingle);
    draw(level.zeroTens, lists.withoutInversionZeroTens);
    draw(level.zeroHundreds, lists.withoutInversionZeroHundreds);
    draw(level.inversions, lists.withInversion);
    // The count may be 0 or less, and then nothing is added: level 12 already has 3 + 2 + 2 + 5 =
    // 12 numbers and stays that long.
    draw(smallestBlock - int(block.size()), lists.withoutInversion);
    block = ShuffledByInsertion(block);
    // Drawing avoids equal neighbours, but mixing can bring them together again, so this has to
    // come after it.
    PartEqualNeighbours(block);
    return block;
}

}  // namespace math_training::dictation
