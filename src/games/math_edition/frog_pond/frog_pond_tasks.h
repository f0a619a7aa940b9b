#pragma once
#include "framework/exercises/additions.h"
#include "games/math_edition/shared/level_table.h"
#include <array>
#include <boost/describe.hpp>
#include <deque>
#include <functional>
#include <string>
#include <vector>

namespace math_edition::frog_pond {

/// How the lower equation follows from the upper one. "A" changes the second number, "B" the first.
///
///                  upper        lower
///     Com          3 + 4 = 7    4 + 3 = _        the summands change places
///     AddPlus1     3 + 3 = 6    3 + 4 = _        one more, one less
///     Add10PlusN   8 + 4 = 12   8 + 6 = _        a few more or less, over ten
///     InvAdd1      3 + 4 = 7    7 - 4 = _        backwards: one place is empty, then two, then all three
///     Dec          3 + 4 = _    30 + 40 = _      the same with tens
BOOST_DEFINE_ENUM_CLASS(TaskType, Com, AddPlus1, AddMinus1, SubPlus1, SubMinus1, Add10PlusN, Add10MinusN, Sub10PlusN,
                        Sub10MinusN, InvAdd1, InvSub1, InvAdd2, InvSub2, InvAdd3, InvSub3, Dec)

struct Equation {
    bool isSum = true;                          // or a difference
    std::array<std::optional<int>, 3> numbers;  // first, second, result

    bool IsTrue() const;                // and complete
    std::string Text() const;           // "3+4="
    std::string Text(int place) const;  // "3", or nothing
};

struct TxrGame20TaskItem {
    TaskType taskType = TaskType::Com;
    bool variantA = true;
    int timeInSeconds = 0;
    int n = 0;  // "a few", in the kinds over ten
    bool tenTransition = false;
    Equation top, bottom;
    std::array<std::vector<int>, 3> solutions;  // of the empty places below: one number or two

    std::string SolutionText() const;  // "5,3 || 3,5 || "
};

/// One level.
struct TxrGame20Levelling {
    std::array<int, 16> rules{1};  // tasks of each type, in one round
    int zehnerUebergaenge = 0;     // of a block's tasks
    int zahlenraumErgebnisMax = 9, zahlenraumSummand1Max = 9, zahlenraumSummand2Max = 9;
    int zahlenraumNMax = 1;  // "a few"
    int zeitlimit = 30;      // seconds
    int feedbackTime = 0;    // milliseconds more

    /// The cells stand in the order of the fields, behind the level's number.
    static TxrGame20Levelling From(const LevelRow& row);

    /// The tasks of a block, in any order; `generating` hears of each before it is made. Throws when these numbers
    /// allow none.
    std::deque<TxrGame20TaskItem> Block(int size, const std::function<void(TaskType)>& generating = {}) const;
    void Try(int blockSize) const { Block(blockSize); }

private:
    TxrGame20TaskItem Generate(TaskType type, bool overTen) const;
    bool TryToFill(TxrGame20TaskItem& task, bool overTen) const;
};

/// What the child has typed. Nothing can be deleted: a wrong first digit ends the answer, and so does a wrong number.
class TxrGame20Answer {
public:
    TxrGame20Answer() = default;
    explicit TxrGame20Answer(const TxrGame20TaskItem& task);

    /// A digit for the present place. Tells whether another place is to be filled now.
    bool Input(int digit);
    bool IsOver() const { return failed || place == 3; }
    int NextDigit() const;  // that leads to a solution

    /// No more digits: what is missing is wrong.
    void End() { failed = !IsOver() || failed; }
    /// Fills in what should have been typed; of two numbers the one that goes with the others.
    void Solve();

    Equation top, bottom;                               // with all that was typed
    enum class Mark { None, Open, Now, Right, Wrong };  // None: the number was given; Now: it takes digits
    Mark MarkAbove(int place) const;
    Mark MarkBelow(int place) const;

private:
    std::vector<int> Open() const;  // solutions of the present place

    TxrGame20TaskItem task;
    bool asksForTop = false;  // before the place below
    bool failed = false;
    int place = 3;                        // to be filled now; 3: none
    std::string entered;                  // in this place so far
    int lastEnteredCorrectSolution = -1;  // its twin in the next place is not asked for
    size_t choosenSolution = 0;           // of two: the one that the child's latest number belongs to
};

}  // namespace math_edition::frog_pond
