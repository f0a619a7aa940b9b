/*
 * Swings place, angle and opacity about the values noted at creation, all with one sine.
 */
#include "framework/decoration/sways.h"
#include "engine/drawing/drawable.h"
#include "engine/random.h"
#include <numbers>

COMPONENT(Sways)

void Sways::Created() {
    phase = Random().Float(0, 2);
    place = object().Place();
    angles = object().LocalAngles();
    if (auto* picture = Get<Drawable>()) opacity = picture->Alpha();
}

void Sways::EveryFrame() {
    // A phase of 2 is a whole swing, so wrapping there makes no jump; 0.5 is one far side, 1.5 the
    // other.
    phase = std::fmod(phase + FrameTime() / seconds, 2.f);
    float side = std::sin(phase * std::numbers::pi_v<float>);
    if (move != Vec2{}) object().Place(place + Vec3(move * side));
    if (turn != 0) object().LocalAngles(angles + Vec3(0, 0, turn * side));
    if (fade != 0) Need<Drawable>().Alpha(opacity + fade * side);
}
