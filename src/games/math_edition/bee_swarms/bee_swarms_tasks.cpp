/*
 * Makes the tasks of a block from the numbers of a level, and spreads bees over the cells of a
 * field. Block() settles how many tasks get a larger wrong option, and Generate() draws additions
 * until that option fits. A subtraction is such an addition read backwards.
 */
#include "games/math_edition/bee_swarms/bee_swarms_tasks.h"
#include "engine/data/names.h"
#include "engine/random.h"

namespace math_edition::bee_swarms {

TxrGame24Levelling TxrGame24Levelling::From(const LevelRow& row) {
    return {.log2dif = row.Float(1),
            .rules = {row.Int(2), row.Int(3)},
            .zeitlimit = row.Int(4),
            .feedbackTime = row.Int(5)};
}

std::deque<TxrGame24TaskItem> TxrGame24Levelling::Block(int size, TobixMath& tobixMath) const {
    std::vector<char> larger(size);
    // Rounds down: of 5 tasks, 2 get a larger wrong option. Each task takes one of these flags.
    std::fill_n(larger.begin(), size / 2, true);
    std::deque<TxrGame24TaskItem> block;
    for (TaskType type : rules.Fill(size, size)) block.push_back(Generate(type, Random().Take(larger), tobixMath));
    Random().Shuffle(block);
    return block;
}

TxrGame24TaskItem TxrGame24Levelling::Generate(TaskType type, bool isLarger, TobixMath& tobixMath) const {
    constexpr int mostOfFirst = 9, lookback = 3;
    for (int tries = 0; tries < 1000; tries++) {
        auto [a, b, sum] = tobixMath.GetCalculationAddition(mostOfFirst, mostBees, 0, mostBees, true, lookback, false);
        bool adds = type == TaskType::Addition;
        TxrGame24TaskItem task{.taskType = type,
                               .timeInSeconds = zeitlimit,
                               .firstSwarm = adds ? a : sum,
                               .secondSwarm = b,
                               .solution = adds ? sum : a};
        task.wrongOption = GetWrongOption(task.solution, isLarger);
        // With a log2dif of 1, a solution of 20 finds nothing larger up to 36, and
        // GetWrongOption() stops at 37. Another calculation is drawn then.
        if (task.wrongOption > mostBees) continue;
        task.leftOption = task.solution;
        task.rightOption = task.wrongOption;
        if (Random().Index(100) >= 50) std::swap(task.leftOption, task.rightOption);
        return task;
    }
    throw std::runtime_error("no larger wrong option for " + EnumName(type));
}

int TxrGame24Levelling::GetWrongOption(int result, bool isLarger) const {
    auto log2 = [](int number) { return std::log(number) / std::log(2); };
    // Steps away from the result until the ratio is large enough: with a log2dif of 0.5, 10 gives
    // 15 upwards and 7 downwards. Downwards it stops at 0 at the latest, before a logarithm of 0
    // is needed.
    int step = isLarger ? 1 : -1, option = result + step;
    while (option > 0 && option <= mostBees && std::abs(log2(option) - log2(result)) <= log2dif) option += step;
    return option;
}

std::vector<BeeCell> DrawBeeCells(int count) {
    constexpr BeeCell corners[] = {{-3, -3}, {2, 2}, {2, -3}, {-3, 2}};
    std::vector<BeeCell> free[4];  // of the quarter at each corner
    for (int quarter = 0; quarter < 4; quarter++) {
        // The smaller of corner and 0 is where the quarter begins: -3 covers -3 to -1, and 0
        // covers 0 to 2.
        BeeCell corner = corners[quarter];
        for (int i = 0; i < 9; i++)
            free[quarter].push_back({std::min(corner.x, 0) + i % 3, std::min(corner.y, 0) + i / 3});
        // The corners are handed out separately, so eight cells remain in each quarter.
        std::erase(free[quarter], corner);
    }
    std::vector<BeeCell> cells;
    // From the fifth bee on, the quarters take turns. At 36 bees each cell is used exactly once,
    // so a higher count is cut off there.
    for (int bee = 0; bee < std::min(count, mostBees); bee++)
        cells.push_back(bee < 4 ? corners[bee] : Random().Take(free[bee % 4]));
    return cells;
}

}  // namespace math_edition::bee_swarms
