#pragma once
#include "call.h"

/// Gives a child results as if it had played, each so many days ago:
///
///     {"days": [28, 26, 25], "assessments": [28, 1], "coinHunts": [25, 12]}
///
/// A day has two games of the child's edition; assessments and coin hunts get better from one to the next. The results
/// have no rows.
void AddPast(Call& call, std::int64_t child, const json::object& past);
