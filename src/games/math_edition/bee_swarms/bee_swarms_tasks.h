#pragma once
#include "framework/exercises/additions.h"
#include "games/math_edition/shared/level_table.h"
#include "games/math_edition/shared/task_type.h"

namespace math_edition::bee_swarms {

constexpr int mostBees = 36;  // of a swarm or an option

struct TxrGame24TaskItem {
    TaskType taskType = TaskType::Addition;
    int timeInSeconds = 0;
    int firstSwarm = 0, secondSwarm = 0;  // the second one joins the first, or leaves it
    int solution = 0, wrongOption = 0;
    int leftOption = 0, rightOption = 0;
};

/// One level.
struct TxrGame24Levelling {
    float log2dif = 1;  // the wrong option is farther from the solution than this: 1 is twice or half as many
    Rules rules;
    int zeitlimit = 10;    // seconds
    int feedbackTime = 0;  // milliseconds more

    /// The cells stand in the order of the fields, behind the level's number.
    static TxrGame24Levelling From(const LevelRow& row);

    /// The tasks of a block, half of them with a larger wrong option. Throws when these numbers allow none.
    std::deque<TxrGame24TaskItem> Block(int size, TobixMath& tobixMath) const;
    void Try(int blockSize) const {
        TobixMath tobixMath;
        Block(blockSize, tobixMath);
    }
    /// The nearest number that is far enough. Above `mostBees` it is not exact.
    int GetWrongOption(int result, bool isLarger) const;

private:
    TxrGame24TaskItem Generate(TaskType type, bool isLarger, TobixMath& tobixMath) const;
};

/// A cell of the field of six by six in which a swarm flies; from -3 to 2.
struct BeeCell {
    int x, y;
    bool operator==(const BeeCell&) const = default;
};
/// The corners come first and then the quarters in turn, so that few bees take as much room as many.
std::vector<BeeCell> DrawBeeCells(int count);

}  // namespace math_edition::bee_swarms
