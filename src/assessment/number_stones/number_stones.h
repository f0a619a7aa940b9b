#pragma once
#include "assessment/shared/quantity_card.h"
#include "assessment/shared/two_choice_test.h"

/// The scene "Test_ZT": do two or three stones together make the target? Yes lies on the left, no on the right. The
/// targets 5 and 9 are two blocks, each with a time of its own.
class Test_ZT : public TwoChoiceTest {
public:
    Test_ZT();

private:
    std::vector<Item> InitTasks() const override;
    Task Introduction() override;
    Task TestItems() override;
    void ShowItem(const Item& item) override;
    void Score(TobixMathEvaluationRequest& scores) const override;

    std::vector<Ref<QuantityCard>> stones;  // three
    Ref<Text> targetNumber;
    Ref<Object> keyF;

    SCENE_VALUES(Test_ZT, TwoChoiceTest, stones, targetNumber, keyF)
};
