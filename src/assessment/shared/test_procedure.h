#pragma once
#include "assessment/shared/guided_scene.h"
#include "backend/assessments/evaluation_request.h"
#include "backend/assessments/tobix_math_data.h"
#include <optional>

/// What the nine tests of the math assessment share:
///
///     introduction ─ start ─ practice items, with feedback ─ test items, against the clock ─ score and rows handed
///     over
///
/// A test brings its items, shows one, reads an answer, and works out its score.
///
/// These scenes measure. An item appears whole in one frame, and its time runs from there to the frame of the answer,
/// by game time. Meanwhile nothing else moves or sounds.
class TestProcedure : public GuidedScene {
public:
    struct Item {
        std::string id = {};  // "B1", "B2" … in the practice, then "1", "2" …
        std::string stim;     // what is shown, in the test's own code
        MixedValue correct;   // as the rows tell it
        MixedRow extra = {};  // the cells of the test's own columns
    };
    const Item& CurrentItem() const { return items.at(_currentTask); }
    bool IsPractice() const { return _currentTask < firstTestItem; }
    /// The names of the columns, then a row for each answer and for each item that was left open.
    const std::vector<MixedRow>& Rows() const { return data; }

protected:
    struct Rules {
        std::string title;         // for developers
        std::string introduction;  // the clip
        std::vector<MixedRow> TobixMathData::*table;
        float timeLimit;           // seconds for all test items, or for each part of them
        bool hasSecondTry = true;  // in the practice
        MixedRow extraColumns = {};
    };
    struct Answer {
        Item item;
        MixedValue given;
        bool isRight;
        int milliseconds;
    };
    explicit TestProcedure(Rules rules) : GuidedScene(rules.introduction), rules(std::move(rules)) {}

    // ---- what every test tells
    virtual std::vector<Item> InitTasks() const = 0;
    virtual Task Introduction() = 0;  // ends with `AskForStart`
    virtual void ShowItem(const Item& item) = 0;
    /// Asked in every frame in which an answer counts.
    virtual std::optional<MixedValue> ReadAnswer() = 0;
    virtual void Score(TobixMathEvaluationRequest& scores) const = 0;

    // ---- where a test may go its own way
    virtual Task Present();  // waits for its turn, shows the current item, and starts its clock
    virtual bool IsRight(const MixedValue& given) const { return given == CurrentItem().correct; }
    virtual void Practised(bool isRight) {}  // as Orvela tells
    virtual void WaitBetweenTasks();         // before the current item
    virtual Task TestItems();
    virtual bool BreaksOff() const { return false; }  // asked after each test answer
    virtual void Clear();                             // after the last

    // ---- for them
    /// An item for each entry of the two lists, with its id.
    static std::vector<Item> Numbered(const auto& practice, const auto& test, auto itemOf);
    /// The test items up to that number, for the time limit and `grace` seconds more. What is left then stays open.
    Task TimedPart(size_t lastItem, float grace = 0);
    void Feedback(bool isRight);
    void ShowControls(bool shown);
    void StartClock();

    using Filter = std::function<bool(const Item&)>;
    int RightAnswers(const Filter& among = {}) const;
    /// The median time of the right answers, divided by their number and by that of the items: less is better. 0
    /// without a right answer.
    float TimeScore(const Filter& among = {}) const;

    Ref<Object> display;                // the item
    Ref<Object> star;                   // between two items
    std::vector<Ref<Object>> controls;  // with which the child answers

    size_t _currentTask = 0;  // among all items, the practice first
    size_t firstTestItem = 0;
    bool _rerun = false;                     // the item is on its second try
    std::optional<float> _currentStartTime;  // of the scene; none while the item's clock doesn't run yet
    std::vector<Answer> answers;             // to test items

private:
    /// Nobody answers the same test items twice.
    bool MayRestart() const final { return IsPractice() && GuidedScene::MayRestart(); }
    Task Run() final;
    Task Practice();
    Task AskUpTo(size_t end);
    TaskOf<Answer> Ask();
    void AddRow(const Answer& answer);
    Task HandOver();

    Rules rules;
    std::vector<Item> items;
    std::vector<MixedRow> data;

    SCENE_VALUES(TestProcedure, GuidedScene, display, star, controls)
};

std::vector<TestProcedure::Item> TestProcedure::Numbered(const auto& practice, const auto& test, auto itemOf) {
    std::vector<Item> all;
    for (int number = 1; auto& entry : practice) all.emplace_back(itemOf(entry)).id = "B" + std::to_string(number++);
    for (int number = 1; auto& entry : test) all.emplace_back(itemOf(entry)).id = std::to_string(number++);
    return all;
}
