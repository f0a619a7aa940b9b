/*
 * Draws tasks whose groups fit the field and differ from recent ones, and decides which are
 * covered.
 */
#include "games/math_edition/shared/dot_tasks.h"

namespace math_edition {

bool Groups::Fit(Field field) const {
    int rowLength = field == Field::Field25 ? 5 : 10, rows = field == Field::Field100 ? 10 : 5;
    // The division rounds up, as each group begins a row: 3 groups of 7 in Field25 take 2 rows
    // each, and 6 is more than 5.
    return (dotsEach + rowLength - 1) / rowLength * count <= rows;
}

DotTask DotTasks::Next(int level, const Rule& rule, int blockSize) {
    if (std::exchange(poolLevel, level) != level) coveredFieldDistribution = {};
    while (itemHistory.size() > rule.noDuplicateLookbackWindow) itemHistory.pop_front();
    auto isUnwanted = [&](Groups each) { return !each.Fit(rule.level.field) || std::ranges::count(itemHistory, each); };
    itemHistory.push_back(DrawAgainWhile(isUnwanted, rule.draw));
    return {rule.level, itemHistory.back(), coveredFieldDistribution.Take(rule.level.fieldsCovered, blockSize)};
}

}  // namespace math_edition
