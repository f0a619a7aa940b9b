#include "games/math_edition/completing_sums/completing_sums_tasks.h"
#include <array>
#include <string>

namespace math_edition::completing_sums {

namespace {

struct TxrGame28Levelling {
    std::array<int, 10> vz;
    std::array<int, 4> ez;
    int fieldsCovered, timeInSeconds;
    float feedbackTime;
};

constexpr TxrGame28Levelling levelling[] = {
    // sums, tasks of each kind, covered, seconds, seconds for the solution
    {{20, 20, 20, 20, 20, 20, 20, 20, 20, 20}, {8, 2, 0, 0}, 0, 15, 1.5f},
    {{20, 20, 20, 20, 20, 20, 20, 20, 30, 30}, {6, 2, 0, 2}, 0, 12, 1.5f},
    {{20, 20, 20, 20, 20, 20, 30, 30, 40, 40}, {6, 2, 0, 2}, 0, 10, 1.75f},
    {{20, 20, 20, 20, 30, 30, 40, 40, 50, 50}, {6, 2, 0, 2}, 0, 10, 1.75f},
    {{20, 20, 30, 30, 40, 40, 50, 50, 60, 60}, {4, 2, 2, 2}, 2, 10, 2},
    {{20, 30, 40, 50, 50, 50, 50, 60, 70, 80}, {4, 2, 2, 2}, 2, 10, 2.25f},
    {{20, 30, 40, 50, 50, 60, 60, 70, 80, 90}, {2, 2, 2, 4}, 2, 10, 2.25f},
    {{30, 40, 50, 50, 60, 70, 80, 90, 100, 100}, {2, 2, 2, 4}, 4, 10, 2.5f},
    {{40, 50, 50, 60, 70, 80, 90, 100, 100, 100}, {2, 2, 4, 2}, 4, 10, 2.5f},
    {{50, 50, 60, 70, 80, 90, 100, 100, 100, 100}, {2, 2, 4, 2}, 6, 8, 2.5f},
    {{50, 60, 70, 80, 90, 100, 100, 100, 100, 100}, {0, 2, 6, 2}, 8, 8, 2.5f},
    {{50, 60, 70, 80, 90, 100, 100, 100, 100, 100}, {0, 2, 6, 2}, 10, 8, 2.5f},
    {{50, 60, 70, 80, 90, 100, 100, 100, 100, 100}, {0, 2, 6, 2}, 10, 6, 2.5f},
    {{50, 60, 70, 80, 90, 100, 100, 100, 100, 100}, {0, 2, 6, 2}, 10, 6, 2.5f},
};

int DrawSummand(Kind kind, int sum) {
    switch (kind) {
    case Kind::E: return Random().Inclusive(1, 9);
    case Kind::Ten: return 10;
    case Kind::ZE: return Random().Inclusive(1, sum / 10 - 1) * 10 + Random().Inclusive(1, 9);
    case Kind::Z0: return Random().Inclusive(2, sum / 10) * 10;
    }
    return 0;
}

}  // namespace

std::string_view NameOf(Kind kind) {
    constexpr std::string_view names[] = {"E", "10", "ZE", "Z0"};
    return names[int(kind)];
}

bool TxrGame28TaskItem::IsComplete(int typed) const {
    return std::to_string(typed).size() == std::to_string(summand2).size() || summand1 + typed * 10 > 100;
}

TxrGame28TaskItem Tasks::Next(int level, int blockSize) {
    const TxrGame28Levelling& row = levelling[std::clamp<int>(level, 0, std::size(levelling) - 1)];
    if (std::exchange(poolLevel, level) != level) {
        coveredFieldDistribution = {};
        fieldVZDistribution.clear();
        fieldEZDistribution.clear();
    }
    if (coveredFieldDistribution.IsEmpty() || fieldVZDistribution.empty()) {
        fieldVZDistribution.insert(fieldVZDistribution.end(), row.vz.begin(), row.vz.end());
        for (Kind kind : {Kind::E, Kind::Ten, Kind::ZE, Kind::Z0})
            fieldEZDistribution.insert(fieldEZDistribution.end(), row.ez[int(kind)], kind);
    }

    TxrGame28TaskItem task{.timeInSeconds = row.timeInSeconds, .feedbackTime = row.feedbackTime};
    for (int tries = 1;; tries++) {
        task.summe = Random().Take(fieldVZDistribution);
        task.ez = Random().Take(fieldEZDistribution);
        task.summand2 = DrawSummand(task.ez, task.summe);
        if (!IsUnwantedRepeat(task) || tries == 1000) break;
        fieldVZDistribution.push_back(task.summe);
        fieldEZDistribution.push_back(task.ez);
    }
    task.summand1 = task.summe - task.summand2;
    task.coverField = coveredFieldDistribution.Take(row.fieldsCovered, blockSize);
    lastitem = task;
    return task;
}

/// Whole tens may come twice where the pools hold nothing else.
bool Tasks::IsUnwantedRepeat(const TxrGame28TaskItem& task) const {
    if (!lastitem || lastitem->summe != task.summe || lastitem->summand2 != task.summand2) return false;
    return task.ez == Kind::E || task.ez == Kind::ZE ||
           std::ranges::any_of(fieldVZDistribution, [&](int sum) { return sum != task.summe; }) ||
           std::ranges::any_of(fieldEZDistribution, [&](Kind kind) { return kind != task.ez; });
}

}  // namespace math_edition::completing_sums
