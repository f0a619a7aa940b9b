/*
 * Turns its object a full circle every two seconds without end.
 */
#include "assessment/shared/clock_hand.h"
#include "engine/tweens/tween.h"

COMPONENT(ClockHand)

void ClockHand::Started() {
    Tween(TurnBy(object(), -360), {.time = 2, .ease = Ease::Linear, .loops = -1, .restart = true});
}
