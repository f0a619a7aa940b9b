#pragma once
#include "assessment/shared/two_choice_test.h"

/// The scene "Test_RZ": a box appears on the left or on the right, and the child taps that side as fast as it can.
class Test_RZ : public TwoChoiceTest {
public:
    Test_RZ();

private:
    std::vector<Item> InitTasks() const override;
    Task Introduction() override;
    void WaitBetweenTasks() override { display->Hide(); }
    Task Present() override;
    void ShowItem(const Item&) override;
    void ShowBox(Vec2 place);
    void Score(TobixMathEvaluationRequest& scores) const override { scores.test1Score = TimeScore(); }

    Ref<Object> line;
    Ref<Object> keys;     // the two sides
    Ref<Object> fingers;  // one for each

    SCENE_VALUES(Test_RZ, TwoChoiceTest, line, keys, fingers)
};
