/*
 * Makes blocks of paired equations and checks the digits typed for them. A level comes from a
 * table row; Block lays out rounds by its rules, and Generate lets TryToFill draw numbers until a
 * task comes out. Filling a task moves the numbers to be asked for from the lower equation into
 * `solutions`, which leaves their places empty. The answer works on its own copies, goes through
 * those places from left to right and compares the digits with `solutions`. Where two orders are
 * right, equal indices in these lists belong together.
 */
#include "games/math_edition/frog_pond/frog_pond_tasks.h"
#include "engine/data/names.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/random.h"

namespace math_edition::frog_pond {

// ---- equations

bool Equation::IsTrue() const {
    // An empty place makes this false before its number is read.
    auto& [first, second, result] = numbers;
    return first && second && result && (isSum ? *first + *second : *first - *second) == *result;
}

std::string Equation::Text() const { return Text(0) + (isSum ? "+" : "−") + Text(1) + "=" + Text(2); }
std::string Equation::Text(int place) const { return numbers[place] ? std::to_string(*numbers[place]) : ""; }

std::string TxrGame20TaskItem::SolutionText() const {
    std::string text;
    for (auto& numbers : solutions)
        if (!numbers.empty()) text += fmt::format("{} || ", fmt::join(numbers, ","));
    return text;
}

// ---- levels

TxrGame20Levelling TxrGame20Levelling::From(const LevelRow& row) {
    TxrGame20Levelling level;
    int cell = 1;
    // A negative count becomes 0, so it can't distort the sum of a round.
    for (int& rule : level.rules) rule = std::max(row.Int(cell++), 0);
    for (int* field : {&level.zehnerUebergaenge, &level.zahlenraumErgebnisMax, &level.zahlenraumSummand1Max,
                       &level.zahlenraumSummand2Max, &level.zahlenraumNMax, &level.zeitlimit, &level.feedbackTime})
        *field = row.Int(cell++);
    return level;
}

std::deque<TxrGame20TaskItem> TxrGame20Levelling::Block(int size,
                                                        const std::function<void(TaskType)>& generating) const {
    int64_t round = std::accumulate(rules.begin(), rules.end(), int64_t(0));
    // A block of 10 takes two rounds of 5, but rounds of 4 throw: the loop below adds whole rounds
    // and would run past the end of `overTen`. Testing for less than 1 first keeps a zero out of
    // the remainder.
    if (round < 1 || size % round != 0)
        throw std::runtime_error(fmt::format("{} tasks in a round don't fill a block of {}", round, size));
    std::vector<char> overTen(size);
    std::fill_n(overTen.begin(), std::clamp(zehnerUebergaenge, 0, size), true);
    Random().Shuffle(overTen);

    std::deque<TxrGame20TaskItem> block;
    while (int(block.size()) < size)
        for (TaskType type : EnumValues<TaskType>())
            for (int count = rules[size_t(type)]; count > 0; count--) {
                if (generating) generating(type);
                // The size is read before the push, so it is the index of the new task and picks
                // that task's own flag.
                block.push_back(Generate(type, overTen[block.size()]));
            }
    Random().Shuffle(block);
    return block;
}

TxrGame20TaskItem TxrGame20Levelling::Generate(TaskType type, bool overTen) const {
    bool variantA = Random().Float() < 0.5f;
    for (int tries = 0; tries < 1000; tries++) {
        // Each try starts with a fresh task, so nothing is left over from numbers that were turned
        // down. Type and variant stay the same through the tries.
        TxrGame20TaskItem task{
            .taskType = type, .variantA = variantA, .timeInSeconds = zeitlimit, .tenTransition = overTen};
        if (TryToFill(task, overTen)) return task;
    }
    throw std::runtime_error("no numbers for " + EnumName(type));
}

/// The equation with one of its numbers changed, and its result with it.
static Equation Changed(Equation equation, bool second, int by) {
    *equation.numbers[second] += by;
    *equation.numbers[2] += second && !equation.isSum ? -by : by;
    // From 9 − 4 = 5 with `by` 1, the second number gives 9 − 5 = 4 and the first gives 10 − 4 =
    // 6.
    return equation;
}

/// Draws numbers once. Tells whether they make a task.
bool TxrGame20Levelling::TryToFill(TxrGame20TaskItem& task, bool overTen) const {
    auto draw = [this](int least, int span, bool overTen, bool mayBeZero) {
        constexpr int lookback = 0;
        return TobixMath().GetCalculationAddition(zahlenraumSummand1Max, zahlenraumSummand2Max, least, span, overTen,
                                                  lookback, mayBeZero);
    };
    Equation &top = task.top, &bottom = task.bottom;
    auto sum = [&](TobixMath::Addition drawn) { top = {true, {drawn.first, drawn.second, drawn.sum}}; };
    auto difference = [&](TobixMath::Addition drawn) {
        // The sum 3 + 4 = 7 becomes 7 − 3 = 4 or 7 − 4 = 3.
        if (Random().Index(2)) std::swap(drawn.first, drawn.second);
        top = {false, {drawn.sum, drawn.first, drawn.second}};
    };
    // The places below are to be filled, from the first of them on.
    auto ask = [&](int first) {
        // The lower equation must be complete from `first` on, since `value()` throws on an empty
        // place.
        for (int place = first; place < 3; place++)
            task.solutions[place] = {std::exchange(bottom.numbers[place], {}).value()};
        return true;
    };
    // Two of them may change places.
    auto swappable = [&](int one, int other) {
        // Needs one number in both places. {4} and {3} become {4, 3} and {3, 4}: index 0 is one
        // pair, index 1 the other.
        task.solutions[one].push_back(task.solutions[other][0]);
        task.solutions[other].push_back(task.solutions[one][0]);
        return true;
    };
    auto change = [&](int by, int most = 1000) {
        bottom = Changed(top, task.variantA, by);
        int result = *bottom.numbers[2];
        // The limits are tested before `ask`, which takes the result out of the lower equation. A
        // difference must leave at least 1, a sum may be 0.
        return *bottom.numbers[task.variantA] >= 0 && result >= (top.isSum ? 0 : 1) && result <= most && ask(2);
    };
    auto changeAbove = [&] {
        // The drawn numbers go below and the upper equation is made smaller, so the larger one
        // keeps to the drawn range: 3 + 4 = 7 gets 3 + 3 = 6 above it.
        bottom = top;
        top = Changed(bottom, task.variantA, -1);
        return ask(2);
    };

    auto few = [&] { return task.n = Random().Inclusive(1, zahlenraumNMax); };

    int span = zahlenraumErgebnisMax;
    // These are references into the upper equation; they hold the drawn numbers once `sum` or
    // `difference` has run.
    auto& [first, second, result] = top.numbers;
    using enum TaskType;
    switch (task.taskType) {
    case Com:
        task.variantA = true;
        sum(draw(0, span, overTen, true));
        bottom = {true, {second, first, result}};
        // Equal summands are turned down, as 4 + 4 would look the same after the exchange.
        return first != second && ask(2);
    case AddPlus1: sum(draw(1, span, overTen, false)); return changeAbove();
    case SubPlus1: difference(draw(1, span, overTen, false)); return changeAbove();
    case AddMinus1: sum(draw(1, span, overTen, false)); return change(-1);
    case SubMinus1: difference(draw(1, span, overTen, false)); return change(-1);
    case Add10PlusN:
        sum(draw(10, 10, true, true));
        task.tenTransition = true;
        return change(few());
    case Add10MinusN:
        sum(draw(10, 10, true, true));
        task.tenTransition = true;
        return change(-few());
    case Sub10PlusN:
    case Sub10MinusN:
        difference(draw(10, 10, true, false));
        if (!(task.taskType == Sub10PlusN ? change(-few()) : change(few(), 10))) return false;
        // The lower result now lies in `solutions`. After 13 − 5 = 8, a lower 13 − 7 = 6 counts as
        // going through ten; a result of 10 does not.
        task.tenTransition = task.solutions[2][0] < 10;
        return true;
    case InvAdd1:
        sum(draw(0, span, overTen, false));
        bottom = {false, {result, first, second}};
        if (Random().Index(2)) std::swap(bottom.numbers[1], bottom.numbers[2]);
        return ask(2);
    case InvAdd2:
        task.variantA = true;
        sum(draw(0, span, overTen, false));
        bottom = {false, {result, second, first}};
        // From 3 + 4 = 7 comes 7 − _ = _, which takes 4 then 3, or 3 then 4.
        return ask(1) && swappable(1, 2);
    case InvAdd3:
        task.variantA = true;
        sum(draw(0, span, overTen, false));
        bottom = {false, {result, first, second}};
        ask(0);
        // The total stands twice, so that both orders have an entry in each of the three places.
        task.solutions[0].push_back(*result);
        return swappable(1, 2);
    case InvSub1: {
        TobixMath::Addition drawn = draw(0, span, overTen, false);
        // The lambda takes its own copy, so its random exchange leaves `drawn` as it is for the
        // sum below.
        difference(drawn);
        bottom = {true, {drawn.first, drawn.second, drawn.sum}};
        if (task.variantA) std::swap(bottom.numbers[0], bottom.numbers[1]);
        return ask(2);
    }
    case InvSub2:
        difference(draw(0, span, overTen, false));
        bottom = {true, {second, result, first}};
        if (!task.variantA) std::swap(bottom.numbers[0], bottom.numbers[1]);
        return ask(1);
    case InvSub3:
        task.variantA = true;
        difference(draw(0, span, overTen, false));
        bottom = {true, {second, result, first}};
        return ask(0) && swappable(0, 1);
    case Dec:
        task.variantA = true;
        sum(draw(1, 9, false, false));
        bottom = {true, {*first * 10, *second * 10, *result * 10}};
        // Emptied after the tens were worked out from it; the empty place makes the answer ask for
        // the upper result first.
        result = {};
        return ask(2);
    }
    return false;
}

// ---- the answer

TxrGame20Answer::TxrGame20Answer(const TxrGame20TaskItem& task)
    : top(task.top), bottom(task.bottom), task(task), asksForTop(!top.numbers[2]) {
    // Needs a task with at least one filled list, which ends this search.
    for (place = 0; task.solutions[place].empty();) place++;
}

std::vector<int> TxrGame20Answer::Open() const {
    std::vector<int> open = task.solutions.at(place);
    // With {4, 3} and {3, 4}, a 3 in the first place leaves just 4 for the next. One entry is
    // removed at most, so of {3, 3} a 3 remains.
    if (auto twin = std::ranges::find(open, lastEnteredCorrectSolution); twin != open.end()) open.erase(twin);
    return open;
}

bool TxrGame20Answer::Input(int digit) {
    entered += std::to_string(digit);
    int number = ReadInt(entered).value_or(0);
    // The upper result is judged after a single digit.
    if (asksForTop) {
        top.numbers[2] = number;
        asksForTop = false;
        failed = !top.IsTrue();
        entered.clear();
        return !failed;
    }
    bottom.numbers[place] = number;
    std::vector<int> open = Open();
    size_t longest = 0;
    bool canBegin = false;
    for (int each : open) {
        std::string solution = std::to_string(each);
        longest = std::max(longest, solution.size());
        canBegin |= solution[0] == entered[0];
    }
    auto& all = task.solutions[place];
    // `canBegin` keeps a repeated twin from changing the pair: after 3 from {4, 3}, another 3
    // finds no open solution and index 1 stays for Solve.
    if (auto same = std::ranges::find(all, number); canBegin && same != all.end()) choosenSolution = same - all.begin();
    if (!std::ranges::count(open, number)) {
        // For 12, a 1 returns false but the answer goes on; 2 or 15 ends it. A caller has to ask
        // IsOver to tell these apart.
        failed = !canBegin || entered.size() >= longest;
        return false;
    }
    lastEnteredCorrectSolution = number;
    entered.clear();
    place++;
    return !IsOver();
}

int TxrGame20Answer::NextDigit() const {
    if (asksForTop) return *top.numbers[0] + *top.numbers[1];
    // Needs an unfinished answer, because Open throws at place 3. A completed number has been
    // cleared from `entered`, so a matching solution has a digit left.
    for (int each : Open())
        if (std::string solution = std::to_string(each); solution.starts_with(entered))
            return solution[entered.size()] - '0';
    return 0;  // none leads there any more
}

void TxrGame20Answer::Solve() {
    top.numbers[2] = *top.numbers[0] + (top.isSum ? *top.numbers[1] : -*top.numbers[1]);
    for (int i = 0; i < 3; i++) {
        auto& numbers = task.solutions[i];
        // A place with one number uses it for either pair: {3, 4}, {4, 3}, {7} with index 1 gives
        // 4 + 3 = 7.
        if (!numbers.empty()) bottom.numbers[i] = numbers[std::min(choosenSolution, numbers.size() - 1)];
    }
    asksForTop = failed = false;
    // Past the last place and not failed, so the filled places are marked right.
    place = 3;
}

TxrGame20Answer::Mark TxrGame20Answer::MarkAbove(int at) const {
    // The task is asked, not `top`, as that one also holds what was typed.
    if (task.top.numbers[at]) return Mark::None;
    if (!IsOver()) return asksForTop ? Mark::Now : Mark::Open;
    return top.IsTrue() ? Mark::Right : Mark::Wrong;
}

TxrGame20Answer::Mark TxrGame20Answer::MarkBelow(int at) const {
    if (task.solutions[at].empty()) return Mark::None;
    if (!IsOver()) return at == place && !asksForTop ? Mark::Now : Mark::Open;
    // Places before the present one were accepted; the one where the answer ended and those behind
    // it were not.
    return at < place ? Mark::Right : Mark::Wrong;
}

}  // namespace math_edition::frog_pond
