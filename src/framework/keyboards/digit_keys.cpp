#include "framework/keyboards/digit_keys.h"
#include "engine/clock.h"
#include "engine/input/input.h"

std::optional<int> DigitKeyDown() {
    if (Clock::IsHeld()) return {};
    for (int digit = 0; digit < 10; digit++)
        if (Input::WentDown(Key(int(Key::Keypad0) + digit)) || Input::WentDown(Key(int(Key::Alpha0) + digit)))
            return digit;
    return {};
}
