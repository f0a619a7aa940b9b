#include "framework/hud/freezes_game.h"
#include "engine/clock.h"
#include "engine/sound/sound.h"

COMPONENT(FreezesGame)

void FreezesGame::Enabled() {
    Clock::Hold(*this);
    Sound::Hold(*this);
}
void FreezesGame::Disabled() {
    Clock::LetGo(*this);
    Sound::LetGo(*this);
}
