#pragma once
#include "assessment/shared/gap_test.h"

/// The scene "Test_FZ": the child types the number that is missing in a row.
class Test_FZ : public GapTest {
public:
    Test_FZ();

private:
    MixedRow ExtraCells(std::string_view line) const override { return {line}; }
    std::string AsShown(const std::string& line) const override;
    void Score(TobixMathEvaluationRequest& scores) const override { scores.test9Score = float(RightAnswers()); }

    SCENE_VALUES(Test_FZ, GapTest)
};
