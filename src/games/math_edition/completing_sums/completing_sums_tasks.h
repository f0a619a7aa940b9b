#pragma once
#include "games/math_edition/shared/dots.h"
#include <optional>
#include <string_view>

namespace math_edition::completing_sums {

/// What is missing: units, ten, tens and units, several tens.
enum class Kind { E, Ten, ZE, Z0 };
std::string_view NameOf(Kind kind);  // in result rows

struct TxrGame28TaskItem {
    int timeInSeconds = 0;
    bool coverField = false;
    int summand1 = 0, summand2 = 0, summe = 0;
    Kind ez = Kind::E;
    float feedbackTime = 0;  // seconds

    /// It has as many digits as the solution, or one more would lead beyond a hundred.
    bool IsComplete(int typed) const;
};

/// Draws one task after the other. Ten of them use up a level's sums, kinds and covers; a new level begins afresh.
class Tasks {
public:
    TxrGame28TaskItem Next(int level, int blockSize);  // from 0

private:
    bool IsUnwantedRepeat(const TxrGame28TaskItem& task) const;

    int poolLevel = -1;
    CoverPool coveredFieldDistribution;
    std::vector<int> fieldVZDistribution;
    std::vector<Kind> fieldEZDistribution;
    std::optional<TxrGame28TaskItem> lastitem;
};

}  // namespace math_edition::completing_sums
