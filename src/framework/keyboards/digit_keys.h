#pragma once
#include "engine/input/keys.h"
#include <optional>

class Component;

/// The digit on a key, in the upper row or in the number block.
std::optional<int> DigitOn(Key key);
/// The digit whose key went down in this frame, in the upper row or in the number block; of several the smallest. What
/// lies over a game passes itself, like whoever asks for `Input::WentDown`.
std::optional<int> DigitKeyDown(const Component* by = nullptr);
/// Likewise, but of several the greatest.
std::optional<int> GreatestDigitKeyDown();

/// Either of the keys that confirm what was typed.
bool EnterKeyDown(const Component* by = nullptr);
