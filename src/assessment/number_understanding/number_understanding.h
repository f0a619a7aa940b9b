#pragma once
#include "assessment/shared/typed_answer_test.h"

/// The scene "Test_ZV": the child types the number that it hears, and may hear each once more.
class Test_ZV : public TypedAnswerTest {
public:
    Test_ZV();

private:
    std::vector<Item> InitTasks() const override;
    Task Introduction() override;
    Task Explain();
    void WaitBetweenTasks() override {}  // the star is there while the number is spoken
    void ShowItem(const Item& item) override;
    std::optional<MixedValue> ReadAnswer() override;
    void Score(TobixMathEvaluationRequest& scores) const override { scores.test4Score = float(RightAnswers()); }

    SCENE_VALUES(Test_ZV, TypedAnswerTest)
};
