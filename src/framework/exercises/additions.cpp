/*
 * Finds random additions by trial. The three `Get…` functions turn their arguments into ranges and
 * a rule for carrying over ten and over a hundred; `DrawFitting` then draws until a task obeys
 * them. All three share one list of recent tasks, so a task given by one is also avoided by the
 * others. Requests that cannot be met end in `std::invalid_argument`.
 */
#include "framework/exercises/additions.h"
#include "engine/random.h"
#include <algorithm>
#include <stdexcept>

TobixMath::Addition TobixMath::GetCalculationAddition(int maxNumSum1, int maxNumSum2, int minNumResult,
                                                      int maxNumResult, bool zehneruebergang, int withLookback,
                                                      bool summandMayBeZero) {
    if (zehneruebergang && maxNumResult <= 9)
        throw std::invalid_argument("error max result too small to get zehneruebergang");
    // A carry over a hundred is left open here: 50 + 60 may come even without `zehneruebergang`,
    // as its ones do not carry. `GetCalculationAddition2` decides on both.
    return DrawFitting({maxNumSum1, maxNumSum2, minNumResult, maxNumResult, summandMayBeZero},
                       zehneruebergang ? Carry::Needed : Carry::None, Carry::Any, withLookback);
}

TobixMath::Addition TobixMath::GetCalculationAddition2(int maxNumSum1, int maxNumSum2, int minNumResult,
                                                       int maxNumResult, bool zehneruebergang, int withLookback,
                                                       bool summandMayBeZero, bool hunderteruebergang) {
    if (zehneruebergang && maxNumResult <= 9)
        throw std::invalid_argument("error max result too small to get zehneruebergang");
    if (hunderteruebergang && maxNumResult < 100)
        throw std::invalid_argument("error max result too small to get hunderteruebergang");
    return DrawFitting({maxNumSum1, maxNumSum2, minNumResult, maxNumResult, summandMayBeZero},
                       zehneruebergang ? Carry::Needed : Carry::None, hunderteruebergang ? Carry::Needed : Carry::None,
                       withLookback);
}

TobixMath::Addition TobixMath::GetProperCalculationAddition(int maxNumSum1, int maxNumSum2, int minNumResult,
                                                            int maxNumResult, std::optional<int> uebergang,
                                                            int withLookback, bool summandMayBeZero) {
    if (uebergang && maxNumResult < *uebergang)
        throw std::invalid_argument("error max result too small to get uebergang");
    // Without a value neither place may carry. 10 needs a carry over ten and forbids one over a
    // hundred; 100 needs the one over a hundred and leaves the other open. Any other value leaves
    // both open and only takes part in the check above.
    Carry overTen = uebergang == 10 ? Carry::Needed : uebergang ? Carry::Any : Carry::None;
    Carry overHundred = uebergang == 100 ? Carry::Needed : !uebergang || uebergang == 10 ? Carry::None : Carry::Any;
    return DrawFitting({maxNumSum1, maxNumSum2, minNumResult, maxNumResult, summandMayBeZero}, overTen, overHundred,
                       withLookback);
}

TobixMath::Addition TobixMath::DrawFitting(const Ranges& ranges, Carry overTen, Carry overHundred, int withLookback) {
    if (ranges.maxFirst + ranges.maxSecond < ranges.minSum)
        throw std::invalid_argument("error maxSumRange too small to get result");
    constexpr int mostDraws = 100000, mostRepeats = 100;  // then the ranges hold no task, or no other one
    for (int draws = 0, repeats = 0; draws < mostDraws; draws++) {
        Addition drawn = Draw(ranges);
        int smallest = ranges.mayBeZero ? 0 : 1;
        // `Draw` limits the first summand but gives the second whatever is left of the sum, so one
        // that is too large, or a 0 that is not wanted, is sorted out here.
        if (drawn.first < smallest || drawn.second < smallest || drawn.second > ranges.maxSecond) continue;
        if (!Fits(drawn, 10, overTen) || !Fits(drawn, 100, overHundred)) continue;

        // The larger summand and the sum make the key, so 3 + 5 and 5 + 3 are the same task, {5,
        // 8}.
        Key key{std::max(drawn.first, drawn.second), drawn.sum};
        // The hundredth repeat is accepted, so narrow ranges still give a task when all that fit
        // were used lately.
        if (withLookback > 0 && std::ranges::count(calculationAdditionLookback, key) > 0 && ++repeats < mostRepeats)
            continue;
        // Adds first and trims then: a lookback of 0 leaves the list empty, and a smaller one than
        // in the last call shortens it for later calls too.
        calculationAdditionLookback.push_back(key);
        while (int(calculationAdditionLookback.size()) > withLookback) calculationAdditionLookback.pop_front();
        return drawn;
    }
    throw std::invalid_argument("no addition fits these ranges");
}

TobixMath::Addition TobixMath::Draw(const Ranges& ranges) {
    // The product of the two draws is more often small than large, so sums lean to the upper part
    // of the span: draws of 0.5 and 0.8 give 1 - 0.4, which is 0.6 of it.
    int sum = ranges.minSum + int((1 - Random().Float(0, 1) * Random().Float(0.5f, 1)) * ranges.sumSpan);
    int first = Random().Inclusive(ranges.mayBeZero ? 0 : 1, std::min(sum, ranges.maxFirst));
    return {first, sum - first, sum};
}

bool TobixMath::Fits(const Addition& addition, int place, Carry carry) {
    // A carry shows when the parts cut off at this place add up to less than the sum's. For 47 +
    // 38 = 85 at 10, 4 + 3 is less than 8; for 60 + 50 = 110, 6 + 5 is 11 and nothing carries at
    // 10, but at 100 it does, as 0 + 0 is less than 1.
    bool carries = addition.first / place + addition.second / place < addition.sum / place;
    return carry == Carry::Any || carries == (carry == Carry::Needed);
}
