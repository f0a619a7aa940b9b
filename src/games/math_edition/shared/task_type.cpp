/*
 * Fills a block with whole passes of additions followed by subtractions, counting negative numbers
 * as none.
 */
#include "games/math_edition/shared/task_type.h"
#include <fmt/format.h>
#include <stdexcept>

std::vector<math_edition::TaskType> math_edition::Rules::Fill(int blockSize, int most) const {
    int plus = std::max(additions, 0), minus = std::max(subtractions, 0);
    int64_t pass = int64_t(plus) + minus;
    // Rounds up to whole passes: a block of 8 with 3 in a pass makes 9 tasks, so `most` must be at
    // least 9.
    if (pass < 1 || (blockSize + pass - 1) / pass * pass > most)
        throw std::runtime_error(fmt::format("{} tasks in a pass don't fill a block of {}", pass, blockSize));
    std::vector<TaskType> types;
    while (int(types.size()) < blockSize) {
        types.insert(types.end(), plus, TaskType::Addition);
        types.insert(types.end(), minus, TaskType::Subtraction);
    }
    return types;
}
