/*
 * Puts together blocks of ten addition and subtraction stories. A level's row of the table is
 * copied and treated as a set of debts: each of the ten rounds pays some off by coin, or by force
 * once as many are owed as problems remain. Numbers, sign and kind of story are drawn separately;
 * the wording comes last, because it has to match the sign and the kind and needs the finished
 * numbers.
 */
#include "games/math_training/word_problems/word_problems_tasks.h"
#include "app/texts/texts.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/random.h"
#include <algorithm>

namespace math_training::word_problems {

// A bare None in the table is ResultType::None, since BoxType is not imported here. Every pair of
// kind and sign has at least one row, on which DrawStory depends.
const std::vector<Story>& Stories() {
    using enum Kind;
    using enum ResultType;
    using enum AufgabenTyp;
    static const std::vector<Story> stories = {
        // text, kind, sign, picture, error class
        {"#400", combine, +1, None, Typ1},
        {"#401", combine, -1, NoneSledge, Typ3},
        {"#402", combine, -1, NoneIce, Typ3},
        {"#403", change, +1, InSledge, Typ1},
        {"#404", change, +1, OnIce, Typ1},
        {"#405", change, -1, HiddenSledge, Typ5},
        {"#406", change, -1, HiddenIce, Typ5},
        {"#407", change, -1, HiddenSledgeUnknown, Typ5},
        {"#408", change, -1, HiddenIceUnknown, Typ5},
        {"#409", compare, +1, None, Typ1},
        {"#410", compare, +1, None, Typ1},
        {"#411", compare, -1, None, Typ2},
        {"#412", compare, -1, None, Typ2},
        {"#413", compare, -1, None, Typ2},
        {"#414", compare, -1, None, Typ2},
        {"#415", compare, -1, None, Typ2},
        {"#416", compare, -1, None, Typ2},
    };
    return stories;
}

std::string TextOf(const Story& story, const Problem& problem) {
    // The leading :: is needed: without it the lookup would stop at this namespace's own TextOf,
    // which takes a story and a problem.
    std::string text = ::TextOf(story.id);
    text = Replace(text, "X1", std::to_string(problem.zahl1));
    text = Replace(text, "X2", std::to_string(problem.zahl2));
    return Replace(text, "X3", std::to_string(problem.zielzahl));
}

namespace {

constexpr int blockSize = 10;

/// The counts are problems of a block. Those that neither combine nor change compare.
struct Level {
    // Minus and crossing are independent of the kind, so one problem can pay off several debts at
    // once. Combine and change exclude each other, so their sum must not exceed ten.
    int minusCount, combineCount, changeCount, crossingCount;
    int time, scaffolding;
    BoxType box;
    int greatestSum;
    bool mayTrade = false;  // in every other block, by chance, one problem more combines and one less changes
};
constexpr Level levels[] = {
    // minus, combine, change, crossing ten, seconds, scaffolding, picture, greatest sum, trade
    {0, 5, 5, 0, 90, 1, BoxType::Box10, 10},  // plus only
    {2, 5, 5, 0, 90, 1, BoxType::Box10, 10},
    {5, 5, 5, 0, 90, 2, BoxType::BoxText, 10},  // numbers in place of dots
    {2, 5, 5, 0, 90, 2, BoxType::BoxText, 20},  // up to 20
    {2, 5, 5, 5, 90, 2, BoxType::BoxText, 20},  // across the ten
    {7, 5, 5, 7, 90, 2, BoxType::BoxText, 20},
    {5, 4, 4, 3, 90, 2, BoxType::BoxText, 20},  // comparing
    {6, 4, 4, 3, 120, 3, BoxType::None, 20},    // no picture
    {6, 3, 3, 3, 120, 3, BoxType::None, 20},
    {6, 2, 3, 5, 120, 3, BoxType::None, 20, true},
    {3, 2, 3, 7, 120, 3, BoxType::None, 20, true},
};

struct Fact {
    int a, b;
};

// 28 ordered pairs from 2 + 2 to 8 + 2; 3 + 4 and 4 + 3 are separate entries.
std::vector<Fact> FactsWithinTen() {
    std::vector<Fact> facts;
    for (int a = 2; a <= 8; a++)
        for (int b = 2; a + b <= 10; b++) facts.push_back({a, b});
    return facts;
}

// Adds pairs in which one number is at least ten. Two one-digit numbers with a sum above ten, such
// as 4 + 8, stay out, so a level that owes no crossings never shows them. 10 + 10 comes from both
// loops and is in the list twice.
std::vector<Fact> FactsToTwenty() {
    std::vector<Fact> facts = FactsWithinTen();
    for (int a = 2; a <= 10; a++)
        for (int b = 10; a + b <= 20; b++) facts.push_back({a, b});
    for (int b = 2; b <= 10; b++)
        for (int a = 10; a + b <= 20; a++) facts.push_back({a, b});
    return facts;
}

// b starts where the sum reaches 11: 2 goes only with 9, while 9 goes with 2 to 9. That makes 36
// pairs with sums up to 18.
std::vector<Fact> FactsCrossingTen() {
    std::vector<Fact> facts;
    for (int a = 2; a <= 9; a++)
        for (int b = 11 - a; b <= 9; b++) facts.push_back({a, b});
    return facts;
}

bool Coin() { return Random().Index(2) == 1; }

/// Whether the next problem is one of a sort of which `count` are still owed: by the coin, or because there is no
/// other room left for them.
bool Takes(int& count, int problemsLeft, bool coin) {
    // With 5 owed and 5 problems left, each one must be taken whatever the coin says. The bool
    // subtracts 1 or 0, and count stays at or above zero as long as problemsLeft is at least 1.
    bool takes = count >= problemsLeft || (coin && count > 0);
    count -= takes;
    return takes;
}

Kind TakeKind(Level& owed, int problemsLeft, bool compareCoin) {
    int others = owed.combineCount + owed.changeCount;
    // A comparison is allowed only while it leaves room for the others. With 4 + 4 owed in ten
    // problems, two can compare; after that 8 are owed for 8 places. With 5 + 5 it never happens.
    if (others == 0 || (compareCoin && others < problemsLeft)) return Kind::compare;
    bool combines = (Coin() || owed.changeCount <= 0) && owed.combineCount > 0;
    (combines ? owed.combineCount : owed.changeCount)--;
    return combines ? Kind::combine : Kind::change;
}

Story DrawStory(Kind kind, int sign) {
    // Works on a copy, so the shared list stays whole and a story may come again within a block.
    std::vector<Story> fitting = Stories();
    std::erase_if(fitting, [&](const Story& story) { return story.kind != kind || story.sign != sign; });
    return Random().Take(fitting);
}

}  // namespace

std::vector<Problem> DrawBlock(int level) {
    // A copy, because the counts are used up below. A level outside the table gets the first row.
    Level owed = levels[level >= 0 && level < std::ssize(levels) ? level : 0];
    if (owed.mayTrade && Coin()) {
        owed.combineCount++;
        owed.changeCount--;
    }
    Log("Minus: {}", owed.minusCount);
    Log("Change: {}", owed.changeCount);
    Log("Combine: {}", owed.combineCount);
    Log("Übergänge: {}", owed.crossingCount);

    std::vector<Fact> plain = owed.greatestSum == 10 ? FactsWithinTen() : FactsToTwenty();
    std::vector<Fact> crossing = FactsCrossingTen();
    std::vector<Problem> block;
    for (int left = blockSize; left > 0; left--) {
        bool crossingCoin = Coin(), compareCoin = Coin(), minusCoin = Coin();
        // Take shrinks the chosen list itself, so a pair comes back within a block only if it is
        // listed twice. Ten draws cannot empty either list.
        auto [a, b] = Random().Take(Takes(owed.crossingCount, left, crossingCoin) ? crossing : plain);
        bool isMinus = Takes(owed.minusCount, left, minusCoin);
        // Subtraction turns the pair round: 3 and 4 give 3 + 4 = 7 or 7 - 3 = 4. The result is
        // therefore never below 2, and a crossing pair crosses the ten either way.
        Problem problem = isMinus ? Problem{a + b, a, b, -1} : Problem{a, b, a + b, +1};
        Story story = DrawStory(TakeKind(owed, left, compareCoin), problem.sign);
        problem.time = owed.time;
        problem.text = TextOf(story, problem);
        problem.scaffolding = owed.scaffolding;
        problem.type = story.type;
        problem.box = owed.box;
        problem.resultType = story.resultType;
        Log("{}({}, {}): {}{}{} = {}", EnumName(problem.box), EnumName(story.kind), EnumName(problem.resultType),
            problem.zahl1, problem.Sign(), problem.zahl2, problem.zielzahl);
        block.push_back(problem);
    }
    return block;
}

}  // namespace math_training::word_problems
