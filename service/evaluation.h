#pragma once
#include "call.h"

/// Compares the raw scores of an assessment with those of other children of the grade.
std::string Evaluate(Call& call);
