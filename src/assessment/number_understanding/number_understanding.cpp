/*
 * Speaks a number and has the child type it, with larger numbers for higher grades in the later
 * items. While the number is spoken, a star stands in place of the answer box: ShowItem() sets
 * this up and ReadAnswer() swaps the two. The introduction runs as a task of its own so that it
 * can be cut short.
 */
#include "assessment/number_understanding/number_understanding.h"
#include "assessment/shared/alternate_input.h"
#include "assessment/shared/result_manager.h"
#include "assessment/shared/test_voice.h"

COMPONENT(Test_ZV)

static constexpr struct {
    const char* id;
    int byGrade[3];
} numbers[] = {
    // id, up to the second grade, in the third, above
    {"B1", {15, 15, 15}},    {"B2", {27, 27, 27}},    {"1", {49, 49, 49}},   {"2", {35, 35, 35}},
    {"3", {93, 93, 93}},     {"4", {81, 81, 81}},     {"5", {68, 181, 672}}, {"6", {76, 523, 1015}},
    {"7", {132, 717, 2250}}, {"8", {271, 683, 4575}},
};

Test_ZV::Test_ZV()
    : TypedAnswerTest(
          {.title = "Zahlenverstehen", .introduction = "TestZV", .table = &TobixMathData::zvList, .timeLimit = 120}) {}

std::vector<TestProcedure::Item> Test_ZV::InitTasks() const {
    std::vector<Item> all;
    for (auto& number : numbers) {
        // GradeBand() picks the column, so it must be 0, 1 or 2: item 7 is 132, 717 or 2250. The
        // digits serve both as the name of the voice clip and as the answer.
        std::string digits = std::to_string(number.byGrade[ResultManager::Instance().GradeBand()]);
        all.push_back({number.id, digits, digits});
    }
    return all;
}

/// The key S skips to its last step.
Task Test_ZV::Introduction() {
    TaskHandle explaining = Start(Explain());
    co_await Until([&] { return !explaining.IsRunning() || AlternateInput::GetKeyDown(Key::S); });
    // Explain() may be stopped at any of its steps, so the lines below reset what it can leave
    // behind: an awaited input, the box and the controls.
    explaining.Stop();
    awaited = Awaited::Nothing;
    co_await Quiet();
    display->Hide();
    ShowControls(false);
    co_await AskForStart();
}

Task Test_ZV::Explain() {
    co_await Say();
    PointAtKey(*controlNumbers->Child(1));
    co_await Say();
    // Puts a digit in the box for the backspace lesson to work on.
    inputText->Words("1");
    display->Show();
    PointAtKey(*controlBackspace);
    co_await Say();
    co_await TeachBackspace(false);
    PointAtKey(*controlSpace);
    co_await Say();
}

void Test_ZV::ShowItem(const Item& item) {
    TypedAnswerTest::ShowItem(item);
    // This follows the base call so that the box ends up hidden.
    display->Hide();
    star->Show();
    speaker->Repeated = false;
    speaker->object().Show();
    assessment::voice::Play(item.stim);
}

/// The answer box comes when the number has been spoken.
std::optional<MixedValue> Test_ZV::ReadAnswer() {
    display->Show();
    star->Hide();
    return TypedAnswerTest::ReadAnswer();
}
