/*
 * Holds input, sound and clock in its own name while enabled, and releases them when disabled.
 */
#include "framework/hud/freezes_game.h"
#include "engine/clock.h"
#include "engine/drawing/camera.h"
#include "engine/input/input.h"
#include "engine/sound/sound.h"

COMPONENT(FreezesGame)

static void ShowTask(bool shown) {
    if (Camera* camera = Camera::Main()) camera->ShowLayer("HideOnPause", shown);
}

void FreezesGame::Enabled() {
    Input::Hold(*this);
    Sound::Hold(*this);
    Clock::Hold(*this);
    ShowTask(false);
}
void FreezesGame::Disabled() {
    Input::LetGo(*this);
    Sound::LetGo(*this);
    Clock::LetGo(*this);
    // Asked after its own release, so another holder of the clock keeps the layer hidden.
    ShowTask(!Clock::IsHeld());
}
