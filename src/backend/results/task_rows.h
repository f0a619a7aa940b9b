#pragma once
#include "engine/data/mixed_value.h"

namespace RequestTarnuk {

/// The tasks that a child has played, as the text that goes with their summary. Row 0 names the columns; a column with
/// the child's id comes before all others.
std::string ToCSV(std::uint64_t subuserId, const std::vector<MixedRow>& tasks);

}  // namespace RequestTarnuk
