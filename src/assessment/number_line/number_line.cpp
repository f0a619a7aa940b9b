/*
 * Turns a tap or the end of a drag on the line into a number and compares it with the one asked
 * for. PlaceOf() maps numbers to places and Mark() does the reverse. Mark() leaves its result in
 * `marked`, which ReadAnswer() takes and empties, making room for the next mark.
 */
#include "assessment/number_line/number_line.h"
#include "engine/input/input.h"
#include "engine/tweens/tween.h"
#include <algorithm>

COMPONENT(Test_ZS)

static constexpr int practiceNumbers[] = {0, 100};
static constexpr int testNumbers[] = {72, 21, 15, 2,  69, 44, 63, 51, 58, 87, 11, 32,
                                      36, 28, 76, 24, 47, 98, 6,  84, 19, 91, 7};
static constexpr float maximum = 100;
static constexpr int tolerance = 5;

static int Error(const TestProcedure::Item& item, const MixedValue& marked) {
    return std::abs(item.correct.As<int>() - marked.As<int>());
}

Test_ZS::Test_ZS()
    : TestProcedure(
          {.title = "Zahlenstrahl", .introduction = "TestZS", .table = &TobixMathData::zsList, .timeLimit = 210}) {}

std::vector<TestProcedure::Item> Test_ZS::InitTasks() const {
    return Numbered(practiceNumbers, testNumbers,
                    [](int number) { return Item{.stim = std::to_string(number), .correct = number}; });
}

Task Test_ZS::Introduction() {
    // Taps are connected from the start, but Mark() ignores them until an answer is awaited.
    scale->Need<ScaleClickable>().Click.Add(this, &Test_ZS::Mark);
    controlTriangle->SwitchOn(false);
    ResetMarker();
    Tween(ColourTo(*scale, {1, 0, 0}), {.time = 0.5f, .delay = 4, .loops = 4});
    co_await Say();
    PointAt(Vec3(PlaceOf(maximum)));
    co_await Say();
    display->Hide();
    ShowControls(false);
    controlTriangle->SwitchOn(true);
    controlTriangle->OnDragEnd.Add(this, &Test_ZS::Mark);
    co_await AskForStart();
}

Vec2 Test_ZS::PlaceOf(float number) const {
    // The line is centred on its object: with a width of 400, 0 lies at -200, 50 at the centre and
    // 75 at +100.
    return scale->object().Position().XY() + Vec2{(number / maximum - 0.5f) * scale->Size().x, 0};
}

void Test_ZS::ShowItem(const Item& item) {
    ResetMarker();
    targetNumber->Words(item.stim);
}

void Test_ZS::ResetMarker() {
    Object& marker = controlTriangle->object();
    // A move begun by Mark() may still be running and would pull the marker away from the left end
    // again.
    Tweens::Stop(marker);
    marker.LocalPosition({-scale->Size().x / 2 + 4, -40, -1});
    marker.Need<Sprite>().Show(neutral);
}

void Test_ZS::Mark(Vec2 pixels) {
    // The first mark stands until ReadAnswer() has taken it.
    if (Awaits() != Awaited::Answer || marked) return;
    float x = Input::PlaceFor(scale->object(), pixels).x;
    Tween(MoveXTo(controlTriangle->object(), x), {.time = 0.3f});
    float number = (x - PlaceOf(0).x) / scale->Size().x * maximum;
    // Clamping first keeps marks beyond the ends within 0 to 100, and adding 0.5 makes the cut to
    // int round: 74.6 gives 75.
    marked = int(std::clamp(number, 0.f, maximum) + 0.5f);
}

// The tolerance is inclusive: for 72, anything from 67 to 77 is right.
bool Test_ZS::IsRight(const MixedValue& given) const { return Error(CurrentItem(), given) <= tolerance; }

void Test_ZS::Practised(bool isRight) { controlTriangle->Need<Sprite>().Show(isRight ? right : wrong); }

void Test_ZS::Clear() {
    TestProcedure::Clear();
    scale->object().Hide();
}

/// The mean error of what was answered.
void Test_ZS::Score(TobixMathEvaluationRequest& scores) const {
    // Errors of 3 and 8 give 5.5. Without answers the division is avoided and the score is 0.
    int errors = 0;
    for (const Answer& answer : answers) errors += Error(answer.item, answer.given);
    scores.test7Score = answers.empty() ? 0 : float(errors) / float(answers.size());
}
