/*
 * Shows and hides a pair of swinging arrows; Place moves the arrows themselves, while Wave swings
 * the picture inside each, so the two don't disturb each other.
 */
#include "framework/boxes/moving_arrows.h"
#include "engine/tweens/tween.h"

COMPONENT(MovingArrows)

void MovingArrows::Created() { Wave(false); }

void MovingArrows::Place(Vec2 left, Vec2 right) {
    constexpr float inFront = -3;  // of the card
    object().Child("left")->Place(Vec3(left, inFront));
    object().Child("right")->Place(Vec3(right, inFront));
}

void MovingArrows::Wave(bool on) {
    for (auto [name, way] : {std::pair{"left", -25.0f}, {"right", 25.0f}}) {
        Object& arrow = *object().Child(name);
        // Asking twice for the same state leaves a running swing alone.
        if (arrow.IsShown() == on) continue;
        arrow.Show(on);
        Object& picture = *arrow.Child(0);
        // Stopped before the picture is put back, or the old swing would go on moving it.
        Tweens::Stop(picture);
        picture.Place({});
        if (on) Tween(LocalMoveXTo(picture, way), {.time = 0.5f, .ease = Ease::QuadInOut, .loops = -1});
    }
}
