/*
 * Draws the numbers for the hunt's tasks at random and draws again if they repeat a recent one.
 * Calculations and rows each have a memory of their own, into which only accepted tasks go. The
 * result lies in `output` together with the flag for how it is answered, and both hold until the
 * next task is generated.
 */
#include "assessment/coin_hunt/coin_hunt_tasks.h"
#include "engine/random.h"
#include <algorithm>

namespace assessment::coin_hunt {

static int Between(int first, int last) { return Random().Inclusive(first, last); }
static bool Holds(const Numbers& numbers, int number) { return std::ranges::count(numbers, number) > 0; }

// ---- calculations

template <class Draw> Numbers TobixNumberGenerator::FirstValid(int depths, Draw draw) {
    // After 200 refused draws the last one is returned although it repeats, so a narrow range
    // can't cause an endless loop.
    constexpr int attempts = 200;
    Numbers triple;
    for (int attempt = 0; attempt < attempts; attempt++) {
        triple = draw();
        if (CheckIfCalculationIsValid(triple, depths)) break;
    }
    return triple;
}

Numbers TobixNumberGenerator::Generate_Addition(int min, int max, bool crossesTen, bool maximumSummandIs9,
                                                int noDuplicatesCheckDepths) {
    return FirstValid(noDuplicatesCheckDepths, [=] {
        int sum = Between(crossesTen ? 10 : min + 1, max), first;
        if (!crossesTen) {
            first = Between(1, sum % 10 - 1);
        } else if (maximumSummandIs9) {
            // Two summands up to 9 can't make 19, so it becomes 18, which is 9 + 9.
            if (sum % 10 == 9) sum--;
            // For 14 the first is 5 to 9, which leaves 9 to 5 for the second.
            first = Between(sum % 10 + 1, 9);
        } else {
            int tens = sum / 10 * 10;
            first = Between(tens - 10, tens - 1);
        }
        return Numbers{first, sum - first, sum};
    });
}

Numbers TobixNumberGenerator::Generate_Subtraction(int min, int max, bool crossesTen, bool maximumSummandIs9,
                                                   int noDuplicatesCheckDepths) {
    return FirstValid(noDuplicatesCheckDepths, [=] {
        int minuend = Between(min + 1, max), subtrahend;
        // Below 10 there is no ten to cross: 7 becomes 17.
        if (crossesTen && minuend <= 9) minuend += 10;
        if (!crossesTen) {
            if (minuend % 10 == 0) minuend--;
            // From 17 at most 7 is taken, so the result stays at 10 or above.
            subtrahend = Between(1, minuend % 10);
        } else if (!maximumSummandIs9) {
            subtrahend = Between(min, minuend - 1);
        } else if (minuend % 10 == 9) {
            minuend--;
            subtrahend = 9;
        } else {
            // From 14 at least 5 is taken, so the result falls below 10.
            subtrahend = Between(minuend % 10 + 1, 9);
        }
        return Numbers{minuend, subtrahend, minuend - subtrahend};
    });
}

bool TobixNumberGenerator::CheckIfCalculationIsValid(const Numbers& triple, int depths) {
    constexpr size_t remembered = 20;
    // Order and sign don't matter: after 3 + 5 = 8, both 5 + 3 = 8 and 8 - 3 = 5 count as
    // repeated.
    auto isRepeated = [&](const Numbers& earlier) {
        return std::ranges::all_of(earlier, [&](int number) { return Holds(triple, number); });
    };
    auto& last = lastGeneratedNumbers;
    if (std::any_of(last.end() - std::clamp(depths, 0, int(last.size())), last.end(), isRepeated)) return false;
    last.push_back(triple);
    if (last.size() > remembered) last.pop_front();
    return true;
}

// ---- the hunt's tasks

constexpr int smallest = 1, greatest = 20, notRepeated = 2;

void LerntestNumberGenerator::GenerateAddition(bool crossesTen) {
    output = cng.Generate_Addition(smallest, greatest, crossesTen, true, notRepeated);
    enableNumericInput = true;
}

void LerntestNumberGenerator::GenerateSubtraction(bool crossesTen) {
    output = cng.Generate_Subtraction(smallest, greatest, crossesTen, true, notRepeated);
    enableNumericInput = true;
}

static Numbers DrawRow() {
    constexpr int first = 21, last = 98;
    // One draw in seven is an even row such as 52 54 56, which always ascends. With half of the
    // others sorted, about four in seven rows ascend.
    if (Between(1, 7) == 1) {
        int tens = Between(first, last) / 10 * 10;
        return {tens + 2, tens + 4, tens + 6};
    }
    Numbers row;
    while (row.size() < 3)
        if (int number = Between(first, last); !Holds(row, number)) row.push_back(number);
    LerntestNumberGenerator::SortIntArray(row, Between(1, 2) == 2);
    return row;
}

void LerntestNumberGenerator::GenerateNumRow() {
    do output = DrawRow();
    while (!CheckForDuplicateCalculations(output));
    enableNumericInput = false;
}

void LerntestNumberGenerator::SortIntArray(Numbers& numbers, bool sorted) {
    std::ranges::sort(numbers);
    if (sorted) return;
    // Needs at least three numbers. With three, `before` is 0 and the last two change places: 24
    // 28 31 becomes 24 31 28.
    int before = Between(0, int(numbers.size()) - 3);
    std::swap(numbers.at(before + 1), numbers.at(before + 2));
}

bool LerntestNumberGenerator::CheckForDuplicateCalculations(const Numbers& row) {
    if (std::ranges::count(lastOutputs, row) > 0) return false;
    lastOutputs.push_back(row);
    if (lastOutputs.size() > maxOutputs) lastOutputs.pop_front();
    return true;
}

}  // namespace assessment::coin_hunt
