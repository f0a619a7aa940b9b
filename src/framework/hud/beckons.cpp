/*
 * Loops a scale tween up to 1 plus `strength` while enabled, then restores scale 1.
 */
#include "framework/hud/beckons.h"

COMPONENT(Beckons)

void Beckons::Enabled() {
    breath =
        Tween(ScaleTo(object(), 1 + strength), {.time = 0.8f, .ease = Ease::SineInOut, .loops = -1, .owner = this});
}
void Beckons::Disabled() {
    breath.Stop();
    object().Scale(1);
}
