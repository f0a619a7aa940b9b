#pragma once
#include "call.h"

/// Compares the raw scores of an assessment with those of other children of the grade.
std::string Evaluate(Call& call);

// The evaluation of a second-grader who lies about `place` standard deviations above the average.
json::object MathAssessmentAround(double place);
json::object ReadingAssessmentAround(double place);
