#pragma once
#include "engine/math.h"

/// How the world comes to the screen, through a camera or as a canvas. Pixels here have their origin at the upper left.
struct Projection {
    Matrix eye;        // from the world to the camera's own axes; what is ahead of it has a greater z
    Vec2 middle;       // of the screen
    float pixels = 1;  // a unit; in perspective: at the distance `reach`
    float reach = 0;   // 0 = flat

    /// False when the point lies behind a perspective camera.
    bool ToPixels(Vec3 world, Vec2& to) const;
    /// The point under a pixel with that z in the world.
    Vec3 ToWorld(Vec2 pixel, float z) const;
};
