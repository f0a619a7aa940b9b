/*
 * Shrinks an object under a press, springs it back at the release and raises the event then. The
 * held flag, the running tween and the cooldown together decide whether a new press is taken.
 */
#include "framework/buttons/generic_button.h"
#include "engine/clock.h"

COMPONENT(GenericButton)

bool GenericButton::IsCooling() const { return Clock::Seconds() < coolsUntil; }

// Overwrites the stored size, so it must start from the object at rest; begun while shrunk, it
// would make the smaller size the one to return to.
Change GenericButton::Shrunk() {
    origScale = object().Scale();
    return ScaleTo(object(), origScale * Vec3(1 - AnimationStrength, 1 - AnimationStrength, 1));
}

void GenericButton::Pressed(const Press&) {
    if (IsBusy()) return;
    held = true;
    animation = Tween(Shrunk(), {.time = 0.25f});
    Sound::PlayOnce(cSound);
}

void GenericButton::Released(const Press&) {
    if (IsCooling()) return;
    coolsUntil = Clock::Seconds() + cooldowntime;
    SpringBack();
    MouseDown.Raise();
}

void GenericButton::SpringBack() {
    if (!std::exchange(held, false)) return;
    animation.Stop();
    animation = Tween(ScaleTo(object(), origScale), {.time = 0.2f});
}

void GenericButton::SimulateMouseDown() {
    if (IsBusy()) return;
    animation = Sequence({{Shrunk(), {.time = 0.25f}}, {ScaleTo(object(), origScale), {.time = 0.2f}}});
}

/// Hidden in the middle of a press, it comes back in its own size.
void GenericButton::Disabled() {
    if (!held && !animation.IsRunning()) return;
    animation.Stop();
    held = false;
    object().Scale(origScale);
}
