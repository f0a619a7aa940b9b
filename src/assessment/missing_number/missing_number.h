#pragma once
#include "assessment/shared/typed_answer_test.h"

/// The scene "Test_FZ": the child types the number that is missing in a row.
class Test_FZ : public TypedAnswerTest {
public:
    Test_FZ();

private:
    std::vector<Item> InitTasks() const override;
    Task Introduction() override;
    void ShowItem(const Item& item) override;
    void Score(TobixMathEvaluationRequest& scores) const override { scores.test9Score = float(RightAnswers()); }

    SCENE_VALUES(Test_FZ, TypedAnswerTest)
};
