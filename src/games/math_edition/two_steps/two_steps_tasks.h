#pragma once
#include "framework/exercises/additions.h"
#include "games/math_edition/shared/level_table.h"
#include "games/math_edition/shared/task_type.h"

namespace math_edition::two_steps {

/// 29 + 17 in two steps: + 10 and then + 7, or + 7 and then + 10.
struct TxrGame23TaskItem {
    TaskType taskType = TaskType::Addition;
    int first = 0, second = 0;
    int timeInSeconds = 0;
    std::optional<int> transition = {};  // the place that it crosses: 10 or 100

    int Tens() const { return second / 10 * 10; }  // with the hundreds
    int Units() const { return second % 10; }
    int With(int part) const { return taskType == TaskType::Addition ? first + part : first - part; }
    int Result() const { return With(second); }

    const char* Operator() const { return taskType == TaskType::Addition ? "+" : "−"; }
    std::string EquationText() const;  // "29+17=46"
    std::string SolutionText() const;  // "39,46,36,46": tens first, then units first
};

/// One level.
struct TxrGame23Levelling {
    Rules rules;
    int zahlenraumAMin = 11,
        zahlenraumAMax = 39;  // the first number; the largest one of a subtraction is `maxSumMinuent`
    int zahlenraumBMin = 11, zahlenraumBMax = 19;  // the second one
    int maxSumMinuent = 39;
    int zehnerUebergaenge = 0, hundertUebergaenge = 0;  // of a block's tasks
    int zeitlimit = 60;                                 // seconds
    int feedbackTime = 0;                               // milliseconds more

    /// The cells stand in the order of the fields, behind the level's number.
    static TxrGame23Levelling From(const LevelRow& row);

    /// What the tasks of a block cross.
    std::vector<std::optional<int>> Crossings(int size) const;
    /// The tasks of a block, in any order. Throws when these numbers allow none.
    std::deque<TxrGame23TaskItem> Block(int size, TobixMath& tobixMath) const;
    void Try(int blockSize) const;

private:
    TxrGame23TaskItem Generate(TaskType type, std::optional<int> crossing, TobixMath& tobixMath) const;
};

/// What the child has typed into the box behind the tens and into that behind the units. The box of the step that comes
/// second takes the final result. Nothing can be deleted, and a wrong digit ends the answer.
class TxrGame23Answer {
public:
    enum Box { Ten, One };
    enum class Progress { GoesOn, Failed, FirstStepDone, Done };

    TxrGame23Answer() = default;
    explicit TxrGame23Answer(const TxrGame23TaskItem& task) : task(task) {}

    Progress Input(int digit);
    bool CanBeSwapped() const { return !firstStepIsDone; }
    void BeginWith(Box box);  // what was typed so far is gone
    void SwitchInputs() { currentInput = Other(currentInput); }
    void Retry();  // only what is right stays

    static Box Other(Box box) { return box == Ten ? One : Ten; }
    Box Current() const { return currentInput; }
    std::optional<int> Entry(Box box) const { return enteredValues[box]; }
    int Expected(Box box) const;
    bool IsRight(Box box) const { return Entry(box) == Expected(box); }
    bool IsRight() const { return IsRight(Ten) && IsRight(One); }
    int NextDigit() const;
    std::string Text() const;  // "39;46"

private:
    TxrGame23TaskItem task;
    Box firstStep = Ten, currentInput = Ten;
    bool firstStepIsDone = false;
    std::array<std::optional<int>, 2> enteredValues;
    std::string enteredValue;  // in the present box
};

}  // namespace math_edition::two_steps
