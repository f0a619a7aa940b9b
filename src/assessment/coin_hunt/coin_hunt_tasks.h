#pragma once
#include <deque>
#include <vector>

namespace assessment::coin_hunt {

using Numbers = std::vector<int>;

/// Calculations as their three numbers, in the order in which they are written. They cross a ten if asked to, and don't
/// repeat the numbers of the last `noDuplicatesCheckDepths` ones.
class TobixNumberGenerator {
public:
    Numbers Generate_Addition(int min, int max, bool crossesTen, bool maximumSummandIs9, int noDuplicatesCheckDepths);
    Numbers Generate_Subtraction(int min, int max, bool crossesTen, bool maximumSummandIs9,
                                 int noDuplicatesCheckDepths);

    /// No, if it holds all numbers of one of the last `depths` valid ones, in whatever order. Remembers a valid one.
    bool CheckIfCalculationIsValid(const Numbers& triple, int depths);

private:
    template <class Draw> Numbers FirstValid(int depths, Draw draw);

    std::deque<Numbers> lastGeneratedNumbers;  // oldest first
};

/// The three kinds of task of the coin hunt.
class LerntestNumberGenerator {
public:
    enum RoundType { Addition, Subtraction, Row, None };

    void GenerateAddition(bool crossesTen);
    void GenerateSubtraction(bool crossesTen);
    void GenerateNumRow();

    Numbers output;                   // of the latest task
    bool enableNumericInput = false;  // it is answered with digits, not with yes or no

    /// Ascending, or with two neighbours behind the first number swapped.
    static void SortIntArray(Numbers& numbers, bool sorted);
    /// Whether the row differs from the last ones; then it is remembered.
    bool CheckForDuplicateCalculations(const Numbers& row);

private:
    static constexpr size_t maxOutputs = 3;

    TobixNumberGenerator cng;
    std::deque<Numbers> lastOutputs;
};

}  // namespace assessment::coin_hunt
