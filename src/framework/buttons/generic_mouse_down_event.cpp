/*
 * Raises the event and plays the sound only while somebody listens.
 */
#include "framework/buttons/generic_mouse_down_event.h"

COMPONENT(GenericMouseDownEvent)

void GenericMouseDownEvent::Tell() {
    if (!MouseDown.HasHandlers()) return;
    MouseDown.Raise();
    Sound::PlayOnce(cSound);
}
