#pragma once
#include "framework/keyboards/letter_keyboard.h"

namespace reading {

/// What the games do with their keyboard.
enum class KeyboardMode {
    Hide,             // slides out, blocked
    Show,             // slides in with its sound, unless it is there; blocked or active as it was
    HighlightLetter,  // for tutorials: the key is seen and heard to be pressed for a second, and does nothing
    HighlightDelete,
    HighlightEnter,
    Active,   // all keys work
    Blocked,  // only Shift does
    UpperCase,
    LowerCase,
};

void ControlKeyboard(QaKeyboard& keyboard, KeyboardMode mode, std::string_view letter = {});

/// Builds the keys, blocked and out of sight. In `Started`: the keyboard must have been created.
void PrepareKeyboard(QaKeyboard& keyboard, QaKeyboardLayout layout, int maxChars);

}  // namespace reading
