#include "framework/hud/beckons.h"
#include "engine/tweens/tween.h"

COMPONENT(Beckons)

void Beckons::Enabled() {
    Tween(ScaleTo(object(), 1 + strength), {.time = 0.8f, .ease = Ease::SineInOut, .loops = -1, .owner = this});
}
void Beckons::Disabled() {
    Tweens::Stop(object());
    object().Scale(1);
}
