#include "framework/keyboards/digit_keys.h"
#include "app/message_boxes/message_box.h"
#include "engine/clock.h"
#include "engine/input/input.h"
#include <algorithm>

bool KeysReachTheTask() {
    auto isOpen = [](auto& box) { return bool(box); };
    return !Clock::IsHeld() && std::ranges::none_of(VelmorMessagebox::activeMessageboxes, isOpen);
}

static bool WentDown(int digit) {
    return Input::WentDown(Key(int(Key::Keypad0) + digit)) || Input::WentDown(Key(int(Key::Alpha0) + digit));
}

std::optional<int> AnyDigitKeyDown() {
    for (int digit = 0; digit < 10; digit++)
        if (WentDown(digit)) return digit;
    return {};
}

std::optional<int> DigitKeyDown() { return KeysReachTheTask() ? AnyDigitKeyDown() : std::nullopt; }

std::optional<int> GreatestDigitKeyDown() {
    if (!KeysReachTheTask()) return {};
    for (int digit = 9; digit >= 0; digit--)
        if (WentDown(digit)) return digit;
    return {};
}
