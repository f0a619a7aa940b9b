#include "assessment/shared/speaker.h"
#include "app/sound/voice.h"
#include "engine/clock.h"

COMPONENT(Speaker)

void Speaker::Pressed(const Press&) {
    if (Clock::IsHeld()) return;
    _clicked = true;
    if (Instructions) {
        bool interrupts = audioInstructions && audioInstructions->IsPlaying();
        if (!Repeated && InstructionsEnded && !interrupts) Repeat = true;
    } else if (!Once || !Repeated) {
        LocalizationManager::Replay();
        Repeated = true;
        if (Once) object().Hide();
    }
}
