#pragma once
#include "backend/assessments/assessment_summaries.h"
#include "engine/tasks/task.h"

/// Lets the backend compare the scores of an assessment with those of other children. None when that fails.
namespace EvaluationTarnuk {
TaskOf<std::optional<TobixMathSummaryData>> EvaluateTobixMath(TobixMathEvaluationRequest scores);
TaskOf<std::optional<TobixDeuSummaryData>> EvaluateTobixDeu(TobixDeuEvaluationRequest scores);
}  // namespace EvaluationTarnuk
