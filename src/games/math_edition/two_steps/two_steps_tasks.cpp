/*
 * Reads a level, draws a block of tasks from it and checks a typed answer digit by digit. Block
 * gives each task type a crossing from the pool of Crossings, and Generate looks for numbers that
 * suit both. The answer then holds its own copy of a task; Input compares each digit with
 * NextDigit, which depends on the step that came first and on what is already typed.
 */
#include "games/math_edition/two_steps/two_steps_tasks.h"
#include "engine/data/names.h"
#include "engine/random.h"

namespace math_edition::two_steps {

std::string TxrGame23TaskItem::EquationText() const {
    return fmt::format("{}{}{}={}", first, Operator(), second, Result());
}

std::string TxrGame23TaskItem::SolutionText() const {
    return fmt::format("{0},{2},{1},{2}", With(Tens()), With(Units()), Result());
}

// ---- levels

TxrGame23Levelling TxrGame23Levelling::From(const LevelRow& row) {
    TxrGame23Levelling level;
    int cell = 1;
    for (int* field : {&level.rules.additions, &level.rules.subtractions, &level.zahlenraumAMin, &level.zahlenraumAMax,
                       &level.zahlenraumBMin, &level.zahlenraumBMax, &level.maxSumMinuent, &level.zehnerUebergaenge,
                       &level.hundertUebergaenge, &level.zeitlimit, &level.feedbackTime})
        *field = row.Int(cell++);
    return level;
}

std::vector<std::optional<int>> TxrGame23Levelling::Crossings(int size) const {
    constexpr int most = 1000;
    std::vector<std::optional<int>> pool(std::clamp(zehnerUebergaenge, 0, most), 10);
    pool.insert(pool.end(), std::clamp(hundertUebergaenge, 0, most), 100);
    // With size 10, three tens and one hundred, six entries without a crossing are added. A pool
    // that is already larger isn't cut.
    pool.resize(std::max<size_t>(pool.size(), size));
    return pool;
}

std::deque<TxrGame23TaskItem> TxrGame23Levelling::Block(int size, TobixMath& tobixMath) const {
    std::vector<std::optional<int>> pool = Crossings(size);
    std::deque<TxrGame23TaskItem> block;
    for (TaskType type : rules.Fill(size, int(pool.size())))
        block.push_back(Generate(type, Random().Take(pool), tobixMath));
    Random().Shuffle(block);
    return block;
}

/// Any crossing can meet any kind of task.
void TxrGame23Levelling::Try(int blockSize) const {
    TobixMath tobixMath;
    std::vector<std::optional<int>> pool = Crossings(blockSize);
    std::vector<TaskType> types = rules.Fill(blockSize, int(pool.size()));
    // The tasks are dropped: a combination without numbers shows itself by the exception from
    // Generate.
    for (TaskType type : std::set(types.begin(), types.end()))
        for (auto crossing : std::set(pool.begin(), pool.end())) Generate(type, crossing, tobixMath);
}

TxrGame23TaskItem TxrGame23Levelling::Generate(TaskType type, std::optional<int> crossing, TobixMath& tobixMath) const {
    constexpr int lookback = 3;
    for (int tries = 0; tries < 1000; tries++) {
        auto [a, b, sum] = tobixMath.GetProperCalculationAddition(zahlenraumAMax, zahlenraumBMax, 0, maxSumMinuent,
                                                                  crossing, lookback, false);
        // A subtraction turns the sum round: 22 + 17 = 39 becomes 39 − 17 = 22. So the lower limit
        // for the first number applies to 39 here, not to 22.
        int first = type == TaskType::Addition ? a : sum;
        if (first >= zahlenraumAMin && b >= zahlenraumBMin && first != b) return {type, first, b, zeitlimit, crossing};
    }
    throw std::runtime_error("no numbers for " + EnumName(type));
}

// ---- the answer

int TxrGame23Answer::Expected(Box box) const {
    // For 29 + 17 begun with the units, One expects 36 and Ten the result 46.
    if (box != firstStep) return task.Result();
    return task.With(box == Ten ? task.Tens() : task.Units());
}

int TxrGame23Answer::NextDigit() const { return std::to_string(Expected(currentInput))[enteredValue.size()] - '0'; }

TxrGame23Answer::Progress TxrGame23Answer::Input(int digit) {
    // Must come before the digit is appended, as NextDigit takes the length of enteredValue as its
    // index: for 39 an empty text gives 3, and "3" gives 9.
    bool fits = digit == NextDigit();
    enteredValue += std::to_string(digit);
    enteredValues[currentInput] = std::stoi(enteredValue);
    if (fits && !IsRight(currentInput)) return Progress::GoesOn;
    enteredValue.clear();
    if (!fits) return Progress::Failed;
    return std::exchange(firstStepIsDone, true) ? Progress::Done : Progress::FirstStepDone;
}

void TxrGame23Answer::BeginWith(Box box) {
    *this = TxrGame23Answer(task);
    firstStep = currentInput = box;
}

// firstStepIsDone and currentInput stay, so after a mistake in the second step only that one is
// typed again, and solving it yields Done.
void TxrGame23Answer::Retry() {
    enteredValue.clear();
    for (Box box : {Ten, One})
        if (!IsRight(box)) enteredValues[box].reset();
}

std::string TxrGame23Answer::Text() const {
    auto text = [this](Box box) { return Entry(box) ? std::to_string(*Entry(box)) : ""; };
    return text(Ten) + ";" + text(One);
}

}  // namespace math_edition::two_steps
