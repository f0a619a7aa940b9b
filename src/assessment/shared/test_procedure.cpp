/*
 * Drives a test as one coroutine: Run builds the items, waits for the introduction, then goes
 * through the practice and the timed items. Both use Ask, which presents the item at _currentTask,
 * polls the subclass for an answer while it is quiet, and adds a row. The callers move
 * _currentTask on, so an item can be asked again. Practice answers only make rows, while test
 * answers are also kept in `answers`, from which the scores are worked out. The results go to
 * ResultManager at the end, if the selected child has a run.
 */
#include "assessment/shared/test_procedure.h"
#include "app/settings/device.h"
#include "app/texts/texts.h"
#include "assessment/shared/debug_control.h"
#include "assessment/shared/result_manager.h"
#include "assessment/shared/test_voice.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "flow/game_manager.h"
#include <algorithm>

using namespace assessment;

static constexpr float betweenItems = 0.5f, afterPractice = 3;

Task TestProcedure::Run() {
    items = InitTasks();
    // Practice items are known by the "B" of their id and have to come first: three of them put
    // the first test item at index 3.
    firstTestItem = std::ranges::count_if(items, [](const Item& item) { return item.id.starts_with('B'); });
    // AddRow fills its cells in this same order, and an item's extra cells have to match the extra
    // columns.
    data = {{"platform", "grade", "language", "taskDateTime", "taskId", "correctResponse", "givenResponse",
             "responseWasCorrect", "reactionTimeInMs"}};
    std::ranges::copy(rules.extraColumns, std::back_inserter(data[0]));
    DebugControl::SetTest(rules.title);
    speaker->Repeated = !ResultManager::Instance().TutorialReloadable();
    speaker->object().Show(!speaker->Repeated);

    co_await Introduction();
    speaker->object().Hide();
    ShowControls(true);
    voice::Play("Start");
    WaitBetweenTasks();
    co_await Practice();
    co_await TestItems();
    Clear();
    co_await HandOver();
}

// ---- one item

TaskOf<TestProcedure::Answer> TestProcedure::Ask() {
    co_await Present();
    awaited = Awaited::Answer;
    std::optional<MixedValue> given;
    while (!given) {
        // At least one frame passes between showing the item and reading an answer.
        co_await NextFrame();
        if (IsQuiet()) given = ReadAnswer();
    }
    awaited = Awaited::Nothing;
    Answer answer{CurrentItem(), *given, IsRight(*given), Clock::Milliseconds(Scenes::Seconds() - *_currentStartTime)};
    AddRow(answer);
    co_return answer;
}

Task TestProcedure::Present() {
    co_await Quiet();
    star->Hide();
    display->Show();
    StartClock();
    ShowItem(CurrentItem());
}

void TestProcedure::StartClock() { _currentStartTime = Scenes::Seconds(); }

void TestProcedure::WaitBetweenTasks() {
    display->Hide();
    star->Show();
    Rest(betweenItems);
}

void TestProcedure::ShowControls(bool shown) {
    for (auto& control : controls) control->Show(shown);
}

void TestProcedure::AddRow(const Answer& answer) {
    MixedRow row{
        ThisDevice::platform,
        ResultManager::Instance().GradeInt(),
        LocManTextManager::currentLanguageShortPrefix(),
        DateTime::Now(),
        answer.item.id,
        answer.item.correct,
        answer.given,
        answer.isRight,
        answer.milliseconds,
    };
    std::ranges::copy(answer.item.extra, std::back_inserter(row));
    data.push_back(std::move(row));
}

// ---- the practice

Task TestProcedure::Practice() {
    bool isRight = false;
    while (IsPractice()) {
        isRight = (co_await Ask()).isRight;
        if (isRight || !_rerun) {  // a second mistake is passed over in silence
            Feedback(isRight);
            Practised(isRight);
        }
        // A first mistake leaves _currentTask where it is, so the loop asks the same item again. A
        // second one clears _rerun and moves on.
        _rerun = !isRight && !_rerun && rules.hasSecondTry;
        if (!_rerun) _currentTask++;
        WaitBetweenTasks();
    }
    orvela->object().Hide();
    voice::Play("EndTutorial", voice::instructions, isRight ? voice::Length("Right") - 0.1f : 0);
    Rest(afterPractice);
}

void TestProcedure::Feedback(bool isRight) {
    if (isRight) orvela->ToHappy();
    else orvela->ToSad();
    voice::Play(isRight ? "Right" : "Wrong", voice::feedback);
}

// ---- the test

Task TestProcedure::TestItems() { co_await TimedPart(items.size() - firstTestItem, voice::Length("EndTutorial")); }

Task TestProcedure::TimedPart(size_t lastItem, float grace) {
    // lastItem is counted from the first test item: with 3 practice items, 20 gives the index 23
    // as the end. If time runs out at index 15, items 15 to 22 get eight open rows.
    size_t end = firstTestItem + lastItem;
    double timeIsUp = Clock::Seconds() + grace + rules.timeLimit;
    TaskHandle asking = Start(AskUpTo(end));
    co_await Until([&] { return !asking.IsRunning() || Clock::Seconds() >= timeIsUp; });
    asking.Stop();
    // Stopping the task can skip the line in Ask that resets this, and Awaits would go on
    // reporting an answer.
    awaited = Awaited::Nothing;
    if (_currentTask == end) co_return;

    // This is also reached when BreaksOff has ended the questions early.
    for (; _currentTask < end; _currentTask++) AddRow({CurrentItem(), "None", false, -1});
    if (_currentTask < items.size()) WaitBetweenTasks();
}

Task TestProcedure::AskUpTo(size_t end) {
    while (_currentTask < end) {
        answers.push_back(co_await Ask());
        _currentTask++;
        if (_currentTask == items.size() || BreaksOff()) break;
        WaitBetweenTasks();
    }
}

void TestProcedure::Clear() {
    display->Hide();
    star->Hide();
    speaker->object().Hide();
    ShowControls(false);
}

// ---- the result

int TestProcedure::RightAnswers(const Filter& among) const {
    return int(
        std::ranges::count_if(answers, [&](auto& each) { return each.isRight && (!among || among(each.item)); }));
}

// With right answers after 800, 1200 and 1300 ms and 10 matching test items, the median 1200 is
// divided by 3 and by 10, which gives 40. Items left open count among the 10.
float TestProcedure::TimeScore(const Filter& among) const {
    auto counts = [&](const Item& item) { return !among || among(item); };
    std::vector<int> times;
    for (const Answer& answer : answers)
        if (answer.isRight && counts(answer.item)) times.push_back(answer.milliseconds);
    if (times.empty()) return 0;
    auto asked = std::count_if(items.begin() + firstTestItem, items.end(), counts);
    return ResultManager::Median(times) / float(times.size()) / float(asked);
}

Task TestProcedure::HandOver() {
    co_await NextFrame();
    // The transfer is given the same request and rows that are written below, so they must not
    // change before it is done.
    co_await Until([] { return !ResultManager::Instance().Publishing; });
    if (ResultManager& results = ResultManager::Instance(); results.HasRun()) {
        Score(*results.evaluationRequest);
        *results.taskData.*rules.table = data;
    } else {
        Log("No assessment was started: the results of {} are not kept", Scenes::ActiveName());
    }
    TxGameManager::EndScene();
}
