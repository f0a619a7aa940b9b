#pragma once
#include "backend/assessments/assessment_summaries.h"
#include "backend/waiting/outcome.h"

/// Empty when that fails, and why.
template <class Summary> struct Evaluated : std::optional<Summary> {
    Outcome outcome = Outcome::Taken;
};

/// Lets the backend compare the scores of an assessment with those of other children.
namespace EvaluationTarnuk {
TaskOf<Evaluated<TobixMathSummaryData>> EvaluateTobixMath(TobixMathEvaluationRequest scores);
TaskOf<Evaluated<TobixDeuSummaryData>> EvaluateTobixDeu(TobixDeuEvaluationRequest scores);
}  // namespace EvaluationTarnuk
