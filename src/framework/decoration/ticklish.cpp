/*
 * Answers touches: with a wobble and a sound, or with sparks that last a second.
 */
#include "framework/decoration/ticklish.h"
#include "engine/input/input.h"
#include "engine/scene/scene_file.h"

COMPONENT(Ticklish)
COMPONENT(TouchSparks)

void Ticklish::Pressed(const Press&) {
    // Drops the press, sound included, since a new wobble would start from a tilted angle.
    if (wobble.IsRunning()) return;
    Sound::PlayOnce(sound);
    wobble = Tween(PunchTurn(object(), {0, 0, angle}, 4), {.time = 0.8f});
}

void TouchSparks::EveryFrame() {
    for (auto& pointer : Input::Pointers()) {
        if (!pointer.wentDown) continue;
        Object& sparks = CopyTemplate("tx/hud/TouchSparks", &object());
        sparks.Position(Vec3(Input::PlaceFor(sparks, pointer.pixels), sparks.Position().z));
        DestroyAfter(&sparks, 1);
    }
}
