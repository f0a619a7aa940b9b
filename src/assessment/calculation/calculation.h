#pragma once
#include "assessment/shared/gap_test.h"

/// The scene "Test_RE": the child types what is missing in a calculation. Additions, subtractions and mixed ones are
/// three parts, each with a time of its own.
class Test_RE : public GapTest {
public:
    Test_RE();

private:
    MixedRow ExtraCells(std::string_view line) const override;
    std::string AsShown(const std::string& line) const override;
    Task TestItems() override;
    void Score(TobixMathEvaluationRequest& scores) const override;

    SCENE_VALUES(Test_RE, GapTest)
};
