#pragma once
#include <deque>
#include <optional>

/// Draws additions for a game, one object each. It remembers the last ones, so that a child does not get the same
/// again.
///
/// Summands reach up to their greatest number, the sum lies between `minNumResult` and that plus `maxNumResult`, rather
/// high than low. A carry is asked for or left out. What can't be met throws.
class TobixMath {
public:
    struct Addition {
        int first, second, sum;
    };

    /// With a carry over ten, or without.
    Addition GetCalculationAddition(int maxNumSum1, int maxNumSum2, int minNumResult, int maxNumResult,
                                    bool zehneruebergang, int withLookback, bool summandMayBeZero);
    /// Likewise, and with a carry over hundred, or without.
    Addition GetCalculationAddition2(int maxNumSum1, int maxNumSum2, int minNumResult, int maxNumResult,
                                     bool zehneruebergang, int withLookback, bool summandMayBeZero,
                                     bool hunderteruebergang);
    /// With the carry over just this place, 10 or 100, or with none at all.
    Addition GetProperCalculationAddition(int maxNumSum1, int maxNumSum2, int minNumResult, int maxNumResult,
                                          std::optional<int> uebergang, int withLookback, bool summandMayBeZero);

private:
    enum class Carry { Any, Needed, None };
    struct Ranges {
        int maxFirst, maxSecond, minSum, sumSpan;
        bool mayBeZero;
    };
    static Addition Draw(const Ranges& ranges);
    static bool Fits(const Addition& addition, int place, Carry carry);
    Addition DrawFitting(const Ranges& ranges, Carry overTen, Carry overHundred, int withLookback);

    struct Key {
        int larger, sum;  // 7 + 8 and 8 + 7 are the same task
        bool operator==(const Key&) const = default;
    };
    std::deque<Key> calculationAdditionLookback;  // the oldest first
};
