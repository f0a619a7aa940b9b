#pragma once
#include <optional>

/// The digit whose key went down in this frame, in the upper row or in the number block; of several the smallest.
/// None during a pause.
std::optional<int> DigitKeyDown();
/// The same, but of several the greatest.
std::optional<int> GreatestDigitKeyDown();
