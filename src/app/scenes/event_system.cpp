/*
 * Cancels all input whenever the active scene changes.
 */
#include "app/scenes/event_system.h"
#include "engine/input/events.h"

COMPONENT(TxEventSystemCleaner)

void TxEventSystemCleaner::Began() {
    Scenes::ActiveChanged.Add(this, [] { Input::CancelAll(); });
}
