/*
 * Translates key codes to digits by their distance from the zero key, which relies on the ten
 * digits lying in sequence in both blocks. The two searches differ only in direction, which
 * decides between keys pressed together.
 */
#include "framework/keyboards/digit_keys.h"
#include "engine/input/input.h"

static bool WentDown(int digit, const Component* by = nullptr) {
    return Input::WentDown(Key(int(Key::Keypad0) + digit), by) || Input::WentDown(Key(int(Key::Alpha0) + digit), by);
}

std::optional<int> DigitOn(Key key) {
    // The 7 of the number block is out of range against the first zero, then gives 7 against the
    // second.
    for (Key zero : {Key::Alpha0, Key::Keypad0})
        if (int digit = int(key) - int(zero); digit >= 0 && digit < 10) return digit;
    return {};
}

std::optional<int> DigitKeyDown(const Component* by) {
    for (int digit = 0; digit < 10; digit++)
        if (WentDown(digit, by)) return digit;
    return {};
}

std::optional<int> GreatestDigitKeyDown() {
    for (int digit = 9; digit >= 0; digit--)
        if (WentDown(digit)) return digit;
    return {};
}

bool EnterKeyDown(const Component* by) {
    return Input::WentDown(Key::Return, by) || Input::WentDown(Key::KeypadEnter, by);
}
