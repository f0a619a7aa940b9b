#include "framework/keyboards/digit_keys.h"
#include "engine/clock.h"
#include "engine/input/input.h"

static bool WentDown(int digit) {
    if (Clock::IsHeld()) return false;
    return Input::WentDown(Key(int(Key::Keypad0) + digit)) || Input::WentDown(Key(int(Key::Alpha0) + digit));
}

std::optional<int> DigitKeyDown() {
    for (int digit = 0; digit < 10; digit++)
        if (WentDown(digit)) return digit;
    return {};
}

std::optional<int> GreatestDigitKeyDown() {
    for (int digit = 9; digit >= 0; digit--)
        if (WentDown(digit)) return digit;
    return {};
}
