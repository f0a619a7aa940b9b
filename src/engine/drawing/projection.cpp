/*
 * Takes points from the world to screen pixels and back, turning y over, since it grows upwards
 * for the camera and downwards on the screen.
 */
#include "engine/drawing/projection.h"

bool Projection::ToPixels(Vec3 world, Vec2& to) const {
    Vec3 seen = eye * world;
    float size = pixels;
    if (reach > 0) {
        if (seen.z < reach / 1000) return false;
        // With a reach of 10, a point 20 ahead gets half the scale.
        size *= reach / seen.z;
    }
    to = {middle.x + seen.x * size, middle.y - seen.y * size};
    return true;
}

Vec3 Projection::ToWorld(Vec2 pixel, float z) const {
    Matrix back = eye.Inverse();
    Vec2 seen{(pixel.x - middle.x) / pixels, (middle.y - pixel.y) / pixels};
    // Two points of the line of sight, then the one with the wanted z.
    Vec3 near = back * (reach > 0 ? Vec3() : Vec3(seen, 0)), far = back * Vec3(seen, reach > 0 ? reach : 1);
    Vec3 along = far - near;
    // A line of sight with constant z can't be solved for another one.
    if (along.z == 0) return near;
    Vec3 found = near + along * ((z - near.z) / along.z);
    found.z = z;
    return found;
}
