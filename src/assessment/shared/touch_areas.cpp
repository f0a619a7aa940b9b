/*
 * Moves an object sideways with the one finger that holds it: the press notes finger and grip,
 * each frame follows that pointer, and the release sets the final place before the listeners hear
 * of it.
 */
#include "assessment/shared/touch_areas.h"
#include "engine/input/input.h"
#include <algorithm>

COMPONENT(Clickable)
COMPONENT(ScaleClickable)
COMPONENT(Dragable)

void Dragable::Pressed(const Press& press) {
    finger = press.pointer;
    // Keeps the object from jumping to the finger: at 100, pressed at 90, the grip is 10, so a
    // finger at 200 puts it at 210.
    grip = object().LocalPosition().x - press.place.x;
}

void Dragable::EveryFrame() {
    for (const Input::Pointer& pointer : Input::Pointers())
        if (pointer.number == finger) Follow(pointer.pixels);
}

void Dragable::Follow(Vec2 pixels) {
    constexpr float farthest = 421;
    Vec3 place = object().LocalPosition();
    place.x = std::clamp(Input::PlaceFor(object(), pixels).x + grip, -farthest, farthest);
    object().LocalPosition(place);
}

void Dragable::Released(const Press& press) {
    if (press.pointer != finger) return;
    Follow(press.pixels);
    finger.reset();
    OnDragEnd.Raise(Input::PixelsOf(object(), object().Position().XY()));
}
