/*
 * Shows a box on the left or right after a varying wait and takes the side as the answer. `boxes`
 * drives everything: InitTasks() makes one item for each entry in the same order, so
 * `_currentTask` also serves as the index of the box's place and wait. Present() waits, starts the
 * clock and then shows the box.
 */
#include "assessment/reaction/reaction.h"
#include "assessment/shared/test_voice.h"

COMPONENT(Test_RZ)

namespace {

// The sign of x decides the right answer, so a box must not stand at x = 0 or near enough to look
// central. Every wait must exceed timeToDraw, or the time passed to Seconds() is no longer
// positive.
constexpr struct {
    const char* id;
    Vec2 place;
    int wait;
} boxes[] = {
    // id, place, milliseconds before it
    {"B1", {-200, -15}, 500},   {"B2", {200, 5}, 1500},   {"B3", {150, 0}, 1500},    {"B4", {150, -15}, 1000},
    {"B5", {-150, -50}, 1000},  {"1", {-165, 50}, 1000},  {"2", {190, 55}, 500},     {"3", {-140, -25}, 1000},
    {"4", {145, 0}, 500},       {"5", {165, 120}, 500},   {"6", {-140, -115}, 500},  {"7", {-165, -25}, 1000},
    {"8", {145, 55}, 500},      {"9", {135, -70}, 1500},  {"10", {-135, -35}, 1500}, {"11", {135, 0}, 1500},
    {"12", {130, 105}, 500},    {"13", {205, -80}, 1000}, {"14", {-165, -55}, 500},  {"15", {165, 0}, 1000},
    {"16", {-145, 85}, 1000},   {"17", {165, -35}, 1500}, {"18", {-175, -60}, 1000}, {"19", {-165, 90}, 500},
    {"20", {-150, -105}, 1000},
};
constexpr int timeToDraw = 30;           // milliseconds by which each wait is shortened
constexpr float fingersGetReady = 5.5f;  // then the start button comes

}  // namespace

Test_RZ::Test_RZ()
    : TwoChoiceTest({.title = "Reaktionszeit",
                     .introduction = "TestRZ",
                     .table = &TobixMathData::rzList,
                     .timeLimit = 60,
                     .hasSecondTry = false},
                    "Box Left", "Box Right") {}

std::vector<TestProcedure::Item> Test_RZ::InitTasks() const {
    std::vector<Item> all;
    // `stim` stays empty, as the place of the box is the whole task.
    for (auto& box : boxes) all.push_back({box.id, "", Response(box.place.x < 0)});
    return all;
}

Task Test_RZ::Introduction() {
    co_await Say();
    // The first two practice boxes serve as examples, and the pointing relies on B1 being left and
    // B2 right.
    ShowBox(boxes[0].place);
    co_await Say();
    keys->Show();
    PointAt({-260, -150});
    co_await Say();
    display->Hide();
    hand->Hide();
    co_await Say();
    ShowBox(boxes[1].place);
    PointAt({260, -150});
    co_await Say();
    display->Hide();
    line->Hide();
    fingers->Show();
    After(fingersGetReady, [this] { fingers->Hide(); });
    co_await AskForStart({.delay = fingersGetReady, .firstReminder = 11});
    // Hides the fingers even if the start comes before the delayed call.
    fingers->Hide();
}

/// The clock starts when the wait is over. In the practice Orvela may still be speaking then, and the box waits for
/// her.
Task Test_RZ::Present() {
    // The first test item also waits for the length of the closing words of the practice.
    if (_currentTask == firstTestItem) co_await Seconds(assessment::voice::Length("EndTutorial"));
    // A wait of 1500 becomes 1470 milliseconds, or 1.47 seconds.
    co_await Seconds((boxes[_currentTask].wait - timeToDraw) * 0.001f);
    StartClock();
    co_await Quiet();
    ShowItem(CurrentItem());
}

void Test_RZ::ShowItem(const Item&) { ShowBox(boxes[_currentTask].place); }

void Test_RZ::ShowBox(Vec2 place) {
    display->LocalPosition(Vec3(place));
    display->Show();
}
