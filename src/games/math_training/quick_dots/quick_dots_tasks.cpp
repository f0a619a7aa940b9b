/*
 * Picks the box from the time played, and draws a quantity between 1 and the level's limit for
 * that box, but not the same one twice running.
 */
#include "games/math_training/quick_dots/quick_dots_tasks.h"
#include "engine/random.h"
#include "framework/levels/level_row.h"
#include <algorithm>

namespace math_training::quick_dots {

constexpr Level levels[] = {
    // circle fields, 10-field, 20-field, milliseconds
    {3, 3, 3, 500},   {4, 4, 4, 500},   {5, 5, 5, 500},   {5, 5, 5, 500},   {5, 5, 5, 500},
    {6, 6, 6, 500},   {7, 7, 7, 500},   {8, 8, 8, 500},   {9, 10, 10, 500}, {9, 10, 15, 500},
    {9, 10, 15, 500}, {9, 10, 20, 400}, {9, 10, 20, 300},
};

constexpr int mostScattered = 5;  // nobody sees more at a glance unless they lie in rows

const Level& LevelAt(int level) { return RowOf(levels, level); }

Box BoxAfter(float secondsPlayed, float gameTime) {
    // With 120 seconds each box has 30, so 95 seconds give 3, twentyField. The minimum keeps the
    // very end, 120 / 30 = 4, from becoming boxCount. A game time below 4 would make `each` 0.
    int each = int(gameTime) / boxCount;
    return Box(std::min<int>(int(secondsPlayed) / each, twentyField));
}

static int GreatestQuantity(const Level& level, Box box) {
    switch (box) {
    case tenField: return level.ten;
    case twentyField: return level.twenty;
    default: return std::min(level.field, mostScattered);
    }
}

int DrawQuantity(const Level& level, Box box, int lastNumber) {
    // The greatest quantity is at least 3 in all levels, so there is another number to draw.
    return DrawAgainWhile([&](int drawn) { return drawn == lastNumber; },
                          [&] { return Random().Inclusive(1, GreatestQuantity(level, box)); });
}

}  // namespace math_training::quick_dots
