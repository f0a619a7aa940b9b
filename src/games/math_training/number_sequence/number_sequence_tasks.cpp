/*
 * Draws the tasks of a block and the answers to each from a table of levels. DrawBlock first makes
 * complete rows with the level's step sizes, then takes one number out of each as the gap.
 * DrawAnswers mixes that number with two wrong ones close to it.
 */
#include "games/math_training/number_sequence/number_sequence_tasks.h"
#include "framework/exercises/answers.h"
#include "framework/levels/level_row.h"
#include <algorithm>

namespace math_training::number_sequence {

// In each row the step counts add up to 10, and so do the gap counts. Keep both sums equal, or
// some tasks of a full block get no gap.
constexpr g16_Levelling g16Levelling[] = {
    // direction, bound, steps of 1, 3, 4, 5 and 10, gaps from left to right, seconds
    {Dir::Right, 100, {10, 0, 0, 0, 0}, {0, 6, 4, 0}, 15},    // level 1
    {Dir::Right, 100, {10, 0, 0, 0, 0}, {0, 7, 3, 0}, 15},    // 2
    {Dir::Right, 100, {6, 0, 0, 2, 2}, {0, 6, 2, 2}, 15},     // 3
    {Dir::Right, 100, {4, 0, 0, 3, 3}, {0, 5, 2, 3}, 15},     // 4
    {Dir::Shuffle, 100, {3, 1, 0, 3, 3}, {1, 4, 2, 3}, 13},   // 5
    {Dir::Shuffle, 100, {2, 2, 2, 2, 2}, {1, 2, 1, 6}, 13},   // 6
    {Dir::Shuffle, 1000, {1, 3, 2, 2, 2}, {1, 2, 1, 6}, 13},  // 7
    {Dir::Shuffle, 1000, {1, 3, 4, 1, 1}, {2, 2, 1, 5}, 13},  // 8
    {Dir::Shuffle, 1000, {1, 3, 5, 1, 0}, {2, 1, 0, 7}, 10},  // 9
    {Dir::Shuffle, 1000, {1, 3, 6, 0, 0}, {3, 1, 0, 6}, 10},  // 10
};

const g16_Levelling& LevelAt(int level) { return RowOf(g16Levelling, level); }

/// The room that every row of a block keeps in its direction: that for the level's greatest step.
static int Margin(const g16_Levelling& level) {
    // Each margin exceeds three steps, the length of a whole row: 40 for steps of 10, which need
    // 30.
    constexpr std::array<int, stepSizes.size()> margins{5, 12, 16, 20, 40};
    size_t greatest = stepSizes.size() - 1;
    while (greatest > 0 && level.steps[greatest] == 0) greatest--;
    return margins[greatest];
}

static g16Task DrawRow(const g16_Levelling& level, int step) {
    bool dirRight = level.direction == Dir::Right || Random().Index(2) == 1;
    int margin = Margin(level);
    // With bound 100 and margin 40, a rising row starts below 60 and ends below 90. A falling one
    // starts at 40 or more and ends at 10 or more.
    int first = dirRight ? Random().Exclusive(1, level.maxNum - margin) : Random().Exclusive(margin, level.maxNum);
    if (!dirRight) step = -step;
    return {{first, first + step, first + 2 * step, first + 3 * step}};
}

std::vector<g16Task> DrawBlock(const g16_Levelling& level, int size) {
    std::vector<g16Task> block;
    for (size_t kind = 0; kind < stepSizes.size(); kind++)
        for (int i = 0; i < level.steps[kind] && int(block.size()) < size; i++)
            block.push_back(DrawRow(level, stepSizes[kind]));
    // The rows are still sorted by step size here. Without this shuffle the smallest steps would
    // get the leftmost gaps.
    block = ShuffledByInsertion(block);

    auto next = block.begin();
    for (size_t spot = 0; spot < level.missingSpots.size(); spot++)
        for (int i = 0; i < level.missingSpots[spot] && next != block.end(); i++, ++next)
            next->correctNum = std::exchange(next->numbers[spot], g16Task::missing);
    return ShuffledByInsertion(block);
}

std::vector<int> DrawAnswers(const g16Task& task) {
    // A smaller reach could make the loop below endless. If 1 is missing before 2, 3, 4, the
    // numbers from 0 to 6 leave just 0, 5 and 6, exactly the three that are drawn.
    constexpr int reach = 5;
    std::vector<int> answers;
    auto isUnwanted = [&](int drawn) {
        return drawn < 0 || drawn == task.correctNum || std::ranges::count(task.numbers, drawn) > 0 ||
               std::ranges::count(answers, drawn) > 0;
    };
    while (answers.size() < 3)
        answers.push_back(
            DrawAgainWhile(isUnwanted, [&] { return task.correctNum + Random().Inclusive(-reach, reach); }));
    // Overwrites one of three wrong numbers, so the right one is equally likely in each place.
    answers[Random().Index(3)] = task.correctNum;
    return answers;
}

}  // namespace math_training::number_sequence
