/*
 * Flies from one planet scene to the next while two layers of sky scroll behind. StarTravel picks
 * a random way, sends the old scene off against it, and brings in a copy of another from its far
 * end.
 */
#include "games/reading/shared/universe.h"
#include "engine/tweens/tween.h"

COMPONENT(Universe)

static float OneOf(float first, float second) { return Random().Float() > 0.5f ? first : second; }

static float Distance() {
    float length = Random().Exclusive(4000, 6000);
    return OneOf(-length, length);
}

void Universe::Created() {
    if (!object().Children().empty()) planetScene = object().Child(0);
}

void Universe::StarTravel(float seconds) {
    Vec2 way{Distance(), Distance()};
    constexpr float unitsPerSky = 2000;
    // A way of 5000 scrolls the stars by 2.5 pictures and the dust by 1.25.
    if (stars) Scroll(*stars, way * (1 / unitsPerSky), seconds);
    if (dust) Scroll(*dust, way * (0.5f / unitsPerSky), seconds);

    if (planetScene) {
        Tween(LocalMoveTo(*planetScene, Vec3(way * -1)), {.time = seconds, .ease = Ease::QuadInOut});
        Tween(ScaleTo(*planetScene, OneOf(1.5f, 0.5f)), {.time = 2, .ease = {Ease::BackIn, 5}});
        // The old scene is handed over before planetScene is pointed at the new one below.
        DestroyAfter(planetScene.Get(), seconds);
    }

    planetScene = &Copy(*unusedPlanetScenes.Take(planetScenes), &object());
    planetScene->Show();
    planetScene->LocalAngles({0, 0, Random().Float(90, 360)});
    Tween({ScaleTo(*planetScene, 1).From(OneOf(0, 2)), TurnTo(*planetScene, 0)}, {.time = seconds});
    // Same time and ease as the old scene's move, so both keep their distance during the flight.
    Tween(LocalMoveTo(*planetScene, {}).From(Vec3(way)), {.time = seconds, .ease = Ease::QuadInOut});
}

void Universe::Scroll(Sprite& sky, Vec2 pictures, float seconds) {
    // Each step counts from the offset at the start, so rounding doesn't add up.
    auto shift = [&sky, from = sky.Offset(), pictures](float part) { sky.Offset(from + pictures * part); };
    Tween(ValueTo(
              sky, [] { return 0.0f; }, shift, 1),
          {.time = seconds, .ease = Ease::QuadInOut});
}
