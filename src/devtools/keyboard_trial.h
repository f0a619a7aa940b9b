#pragma once
#include "framework/keyboards/letter_keyboard.h"
#include "framework/keyboards/stone_keyboard.h"

/// The scene "Keyboards": lets the letter keyboard type into a text, and tells how much of the screen it covers.
class KeyboardTrial : public Component {
public:
    void OnLayout(int layoutMode) { keyboard->OnSetupKeyboard(layoutMode); }

private:
    void Started() override;
    void EveryFrame() override;

    Ref<QaKeyboard> keyboard;
    Ref<Text> typed, height;
    Ref<StoneKey> cross;  // becomes a cross stone at its first press

    SCENE_VALUES(KeyboardTrial, Component, keyboard, typed, height, cross, OnLayout)
};
