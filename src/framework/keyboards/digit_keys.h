#pragma once
#include <optional>

/// During a pause, and below a message box, the keys answer no task.
bool KeysReachTheTask();

/// The digit whose key went down in this frame, in the upper row or in the number block; of several the smallest.
std::optional<int> AnyDigitKeyDown();
/// The same, as long as the keys reach the task.
std::optional<int> DigitKeyDown();
/// Likewise, but of several the greatest.
std::optional<int> GreatestDigitKeyDown();
