/*
 * Builds the tasks of a comparison test from short codes and shows them on two cards. InitTasks
 * decodes a code into the right response and two result columns, while the code itself stays in
 * the item as its stimulus. ShowItem decodes that stimulus again to fill the cards, and Score
 * reads it once more to tell mixed items from purely symbolic ones, so the code is the one source
 * for all three.
 */
#include "assessment/comparison/comparison.h"

COMPONENT(Test_MV)

namespace {

// Left, then right; behind each digit "s" for a numeral, "ns" for dots.
constexpr std::string_view practiceCodes[] = {"7s8s", "3ns5s", "3s1s"};
// Tasks 1 to 24 show two numerals, 25 to 48 a numeral and dots. No pair has equal values, as there
// is no response for a tie.
constexpr std::string_view testCodes[] = {
    "5s8s",  "6s2s",  "3s8s",  "5s4s",  "6s8s",  "9s3s",  "6s7s",  "2s8s",   // 1 to 8
    "7s2s",  "9s6s",  "2s4s",  "1s7s",  "2s3s",  "9s8s",  "1s4s",  "6s3s",   // 9 to 16
    "9s4s",  "1s6s",  "9s5s",  "7s1s",  "5s3s",  "9s7s",  "1s5s",  "4s8s",   // 17 to 24
    "6s7ns", "2s4ns", "9ns3s", "4s8ns", "9ns7s", "5ns4s", "7ns2s", "9ns8s",  // 25 to 32
    "2s3ns", "1s7ns", "9ns6s", "5s8ns", "6ns2s", "3s8ns", "1s6ns", "9ns4s",  // 33 to 40
    "6ns3s", "9ns5s", "1s4ns", "6s8ns", "1s5ns", "2s8ns", "7ns1s", "5ns3s",  // 41 to 48
};

struct Side {
    int value;
    bool asDots;

    std::string Name() const { return std::to_string(value) + (asDots ? " Dots" : " Number"); }
};

// The second side begins behind the first "s", which ends the first side whether it is "s" or
// "ns". In "3ns5s" that "s" is at 2, so the right digit is at 3: dots for 3, numeral for 5. Values
// must be single digits.
std::pair<Side, Side> SidesOf(std::string_view code) {
    auto side = [&](size_t at) { return Side{code[at] - '0', code[at + 1] == 'n'}; };
    return {side(0), side(code.find('s') + 1)};
}

// Only the dots suffix contains an "n", so one search covers both sides.
bool IsMixed(const TestProcedure::Item& item) { return item.stim.find('n') != item.stim.npos; }

}  // namespace

Test_MV::Test_MV()
    : TwoChoiceTest({.title = "Mengen Vergleich",
                     .introduction = "TestMV",
                     .table = &TobixMathData::mvList,
                     .timeLimit = 210,
                     .extraColumns = {"leftItem", "rightItem"}},
                    "Item Left", "Item Right") {}

std::vector<TestProcedure::Item> Test_MV::InitTasks() const {
    return Numbered(practiceCodes, testCodes, [this](std::string_view code) {
        auto [left, right] = SidesOf(code);
        return Item{.stim = std::string(code),
                    .correct = Response(left.value > right.value),
                    .extra = {left.Name(), right.Name()}};
    });
}

Task Test_MV::Introduction() {
    display->Show();
    ShowItem(CurrentItem());
    co_await Say();
    ShowControls(true);
    PointAt(displayR->object().Position() + Vec3(60, -110));
    co_await Say();
    display->Hide();
    co_await AskForStart();
}

void Test_MV::ShowItem(const Item& item) {
    auto show = [this](QuantityCard& card, Side side) {
        // The task index goes along with the count, so the same count gets a different second
        // argument in another task.
        if (side.asDots) card.ShowScattered(side.value, int(_currentTask));
        else card.ShowNumeral(side.value);
    };
    auto [left, right] = SidesOf(item.stim);
    show(*displayL, left);
    show(*displayR, right);
}

void Test_MV::Score(TobixMathEvaluationRequest& scores) const {
    // The two scores split the items without overlap, since the second filter is the negation of
    // the first.
    scores.test3MixedScore = TimeScore(IsMixed);
    scores.test3SymbolicScore = TimeScore(std::not_fn(IsMixed));
}
