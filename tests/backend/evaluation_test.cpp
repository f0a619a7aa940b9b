/*
 * Sends scores for two kinds of assessment to the service and checks the comparison that comes
 * back, then that a grade of 0 is refused with an error of its own.
 */
#include "backend/assessments/evaluation.h"
#include "backend_test.h"

TEST_CASE("an assessment comes back compared with other children, or with the reason why not") {
    BackendTest device;
    TobixMathEvaluationRequest math{.grade = 2, .test5AdditionScore = 7, .test5SubtractionScore = 7};
    auto compared = device.Wait(EvaluationTarnuk::EvaluateTobixMath(math));
    REQUIRE(compared);
    CHECK(compared->calculation > compared->basalNumber);
    CHECK(compared->Raw->calculation.percentileRank == compared->calculation);
    TobixMathSummaryData summary;
    summary.grade = 2;
    summary.UpdateEval(*compared);
    // Equal JSON on both sides shows that UpdateEval took over the whole comparison.
    CHECK(ToJson(summary) == ToJson(*compared));
    TobixDeuEvaluationRequest reading{.grade = 2, .lesenScore = 40};
    CHECK(device.Wait(EvaluationTarnuk::EvaluateTobixDeu(reading))->lesen > 50);

    math.grade = 0;
    CHECK_FALSE(device.Wait(EvaluationTarnuk::EvaluateTobixMath(math)));
    CHECK(device.client().Error.HasError(ErrorTarnuk::evaluationNotPossible));
}
