#pragma once
#include "assessment/shared/quantity_card.h"
#include "assessment/shared/two_choice_test.h"

/// The scene "Test_MV": which side shows more? First two numerals, then a numeral and dots.
class Test_MV : public TwoChoiceTest {
public:
    Test_MV();

private:
    std::vector<Item> InitTasks() const override;
    Task Introduction() override;
    void ShowItem(const Item& item) override;
    void Score(TobixMathEvaluationRequest& scores) const override;

    Ref<QuantityCard> displayL, displayR;

    SCENE_VALUES(Test_MV, TwoChoiceTest, displayL, displayR)
};
