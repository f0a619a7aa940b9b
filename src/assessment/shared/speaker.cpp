/*
 * Handles a press by mode: during the introduction it only sets Repeat, which the scene polls, and
 * afterwards it replays the last voice itself.
 */
#include "assessment/shared/speaker.h"
#include "app/sound/voice.h"

COMPONENT(Speaker)

void Speaker::Pressed(const Press&) {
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
