/*
 * Runs a test in which a digit key answers how many dots a card shows. InitTasks stores the count
 * as text, both as stimulus and as correct answer; ShowItem turns it back into a number for the
 * card, and ReadAnswer delivers the key as the same kind of text, so that the two can be compared.
 */
#include "assessment/counting/counting.h"
#include "assessment/shared/alternate_input.h"
#include "engine/data/numbers.h"

COMPONENT(Test_ZA)

static constexpr int practiceCounts[] = {6, 2, 8, 7};
static constexpr int testCounts[] = {4, 2, 8, 1, 3, 5, 2, 6, 4, 5, 7, 9, 6, 7, 3, 9, 1, 8};
// Counts up to this one are flagged in the extra result column: 3 is, 4 is not.
static constexpr int seenAtAGlance = 3;

Test_ZA::Test_ZA()
    : TestProcedure({.title = "Zählen",
                     .introduction = "TestZA",
                     .table = &TobixMathData::zaList,
                     .timeLimit = 120,
                     .extraColumns = {"simultaneousRecognition"}}) {}

std::vector<TestProcedure::Item> Test_ZA::InitTasks() const {
    return Numbered(practiceCounts, testCounts, [](int count) {
        std::string digit = std::to_string(count);
        return Item{.stim = digit, .correct = digit, .extra = {FlagText(count <= seenAtAGlance)}};
    });
}

Task Test_ZA::Introduction() {
    constexpr int example = 4;
    // The keys are children in the order of their digits, starting with 1, so the key 4 is child
    // 3.
    auto pointAtKey = [this](int digit) { PointAt(controls[0]->Child(digit - 1)->Position() + Vec3(22, -22)); };
    co_await Say();
    display->Show();
    display->Need<QuantityCard>().ShowScattered(example, 0);
    co_await Say();
    display->Hide();
    pointAtKey(1);
    co_await Say();
    display->Show();
    pointAtKey(example);
    co_await Say();
    display->Hide();
    co_await AskForStart();
}

void Test_ZA::ShowItem(const Item& item) {
    // The example in the introduction passes 0 here, so the items start at 1.
    display->Need<QuantityCard>().ShowScattered(std::stoi(item.stim), int(_currentTask) + 1);
}

std::optional<MixedValue> Test_ZA::ReadAnswer() {
    char digit = AlternateInput::numberKey();
    // 'X' stands for no digit key. 0 is dropped as well, because no card has zero dots, and the
    // test goes on waiting.
    if (digit == 'X' || digit == '0') return {};
    return std::string{digit};
}
