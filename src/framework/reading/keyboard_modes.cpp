/*
 * Turns the keyboard steps of a game into calls on its `QaKeyboard`. `PrepareKeyboard` comes first
 * and leaves the keys blocked and hidden; `ControlKeyboard` then carries out one mode per call.
 * Sight and input are separate: after the preparation a game needs both `Show` and `Active` before
 * a child can type.
 */
#include "framework/reading/keyboard_modes.h"
#include "framework/reading/sounds.h"

namespace reading {

static void EnableKeys(QaKeyboard& keyboard, bool enabled) {
    using enum QaKeyboard::SpecialKeys;
    keyboard.OnInputEnabled(enabled);
    // Enter and Delete are switched by kind, apart from the call above; Shift is left out and
    // stays as it was.
    for (QaKeyboard::SpecialKeys kind : {Enter, Delete}) keyboard.OnInputEnabled(enabled, kind);
}

void ControlKeyboard(QaKeyboard& keyboard, KeyboardMode mode, std::string_view letter) {
    constexpr float pressTime = 1;
    switch (mode) {
    case KeyboardMode::Hide:
        if (keyboard.keyboardActive) keyboard.SetKeyboardVisibility(false, true);
        // Blocks even when the keyboard is already away.
        return EnableKeys(keyboard, false);
    case KeyboardMode::Show:
        // Checked before the sound, so a second `Show` is silent.
        if (keyboard.keyboardActive) return;
        PlaySharedAudioClip(Clips::shared_sfx_swipeup);
        return keyboard.SetKeyboardVisibility(true, true);
    case KeyboardMode::HighlightLetter: return keyboard.ShowKeypress(letter, pressTime);
    case KeyboardMode::HighlightDelete: return keyboard.ShowKeypress("delete", pressTime);
    case KeyboardMode::HighlightEnter: return keyboard.ShowKeypress("enter", pressTime);
    case KeyboardMode::Active: return EnableKeys(keyboard, true);
    case KeyboardMode::Blocked: return EnableKeys(keyboard, false);
    case KeyboardMode::UpperCase: return keyboard.SetShiftMode(true);
    case KeyboardMode::LowerCase: return keyboard.SetShiftMode(false);
    }
}

void PrepareKeyboard(QaKeyboard& keyboard, QaKeyboardLayout layout, int maxChars) {
    keyboard.OnSetupKeyboard(layout);
    keyboard.maxChars = maxChars;
    EnableKeys(keyboard, false);
    keyboard.SetKeyboardVisibility(false, false);
}

}  // namespace reading
