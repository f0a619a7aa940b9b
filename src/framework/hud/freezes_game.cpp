#include "framework/hud/freezes_game.h"
#include "engine/clock.h"
#include "engine/drawing/camera.h"
#include "engine/sound/sound.h"

COMPONENT(FreezesGame)

static void ShowTask(bool shown) {
    if (Camera* camera = Camera::Main()) camera->ShowLayer("HideOnPause", shown);
}

void FreezesGame::Enabled() {
    Clock::Hold(*this);
    Sound::Hold(*this);
    ShowTask(false);
}
void FreezesGame::Disabled() {
    Clock::LetGo(*this);
    Sound::LetGo(*this);
    ShowTask(!Clock::IsHeld());
}
