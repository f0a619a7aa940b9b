#pragma once
#include <optional>

class Component;

/// The digit whose key went down in this frame, in the upper row or in the number block; of several the smallest. What
/// lies over a game passes itself, like whoever asks for `Input::WentDown`.
std::optional<int> DigitKeyDown(const Component* by = nullptr);
/// Likewise, but of several the greatest.
std::optional<int> GreatestDigitKeyDown();
