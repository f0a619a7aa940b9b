#pragma once
#include "assessment/shared/quantity_card.h"
#include "assessment/shared/test_procedure.h"

/// The scene "Test_ZA": how many dots are on the card? One key, 1 to 9, answers.
class Test_ZA : public TestProcedure {
public:
    Test_ZA();

private:
    std::vector<Item> InitTasks() const override;
    Task Introduction() override;
    void ShowItem(const Item& item) override;
    std::optional<MixedValue> ReadAnswer() override;
    void Score(TobixMathEvaluationRequest& scores) const override { scores.test2Score = TimeScore(); }

    SCENE_VALUES(Test_ZA, TestProcedure)
};
