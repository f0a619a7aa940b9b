#pragma once
#include "assessment/shared/typed_answer_test.h"

/// The scene "Test_RE": the child types what is missing in a calculation. Additions, subtractions and mixed ones are
/// three parts, each with a time of its own.
class Test_RE : public TypedAnswerTest {
public:
    Test_RE();

private:
    std::vector<Item> InitTasks() const override;
    Task Introduction() override;
    Task TestItems() override;
    void ShowItem(const Item& item) override;
    void Score(TobixMathEvaluationRequest& scores) const override;

    SCENE_VALUES(Test_RE, TypedAnswerTest)
};
