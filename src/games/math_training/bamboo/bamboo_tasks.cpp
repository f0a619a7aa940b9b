/*
 * Turns a row of the level table into a block of tasks, each with one quantity above and three
 * shuffled ones below.
 */
#include "games/math_training/bamboo/bamboo_tasks.h"
#include "engine/random.h"
#include "framework/levels/level_row.h"

namespace math_training::bamboo {

constexpr Level levels[] = {
    // first, last, step, seconds
    {4, 10, 2, 15}, {4, 10, 2, 10}, {3, 10, 1, 10}, {3, 10, 1, 8}, {4, 18, 2, 7},
    {4, 18, 2, 6},  {3, 18, 1, 5},  {3, 18, 1, 5},  {3, 18, 1, 3},
};

const Level& LevelAt(int level) { return RowOf(levels, level); }

// The level {4, 10, 2} has a Count of 4, so top is 4, 6, 8 or 10.
static Quantities DrawTask(const Level& level, int formerTop) {
    int top = DrawAgainWhile([&](int drawn) { return drawn == formerTop; },
                             [&] { return level.first + level.step * Random().Index(level.Count()); });
    // At the level's last quantity the neighbour is always one less, so near never exceeds it: 10
    // gives 9, while 6 gives 5 or 7.
    int near = top == level.last || Random().Index(2) ? top - 1 : top + 1;
    int other = DrawAgainWhile([&](int drawn) { return drawn == near || drawn == top; },
                               [&] { return Random().Exclusive(2, level.last); });
    Quantities task{top, {top, near, other}};
    Random().Shuffle(task.bottom);
    return task;
}

std::deque<Quantities> DrawBlock(const Level& level, int size) {
    std::deque<Quantities> block;
    while (int(block.size()) < size) block.push_back(DrawTask(level, block.empty() ? -1 : block.back().top));
    return block;
}

}  // namespace math_training::bamboo
