/*
 * Holds the longer sums behind the boxes and matrices of the scene. Matrix::Of builds the columns
 * by sending each scaled axis through the same turn, Inverse leads back from such a matrix, and
 * BoxAround encloses a rectangle's moved corners with Rect::Around.
 */
#include "engine/math.h"
#include <algorithm>

static constexpr float degree = 3.14159265358979f / 180;

Rect Rect::Around(std::span<const Vec2> points) {
    // Starts from a point, since zeros would stretch the box to the origin; so there must be at
    // least one.
    Vec2 least = points[0], most = points[0];
    for (Vec2 p : points) {
        least = {std::min(least.x, p.x), std::min(least.y, p.y)};
        most = {std::max(most.x, p.x), std::max(most.y, p.y)};
    }
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

Rect Matrix::BoxAround(const Rect& rect) const {
    std::array<Vec2, 4> corners = rect.Corners();
    for (Vec2& corner : corners) corner = (*this * Vec3(corner)).XY();
    return Rect::Around(corners);
}

Matrix Matrix::Of(Vec3 place, Vec3 angles, Vec3 scale) {
    // Leaves true zeros beside the scale, so that Inverse can take its exact path.
    if (angles == Vec3()) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, place};

    float sx = std::sin(angles.x * degree), cx = std::cos(angles.x * degree);
    float sy = std::sin(angles.y * degree), cy = std::cos(angles.y * degree);
    float sz = std::sin(angles.z * degree), cz = std::cos(angles.z * degree);
    auto turned = [&](Vec3 v) -> Vec3 {
        // About z first: with 90 degrees, (1, 0, 0) becomes (0, 1, 0).
        v = {v.x * cz - v.y * sz, v.x * sz + v.y * cz, v.z};
        v = {v.x, v.y * cx - v.z * sx, v.y * sx + v.z * cx};
        return {v.x * cy + v.z * sy, v.y, v.z * cy - v.x * sy};
    };
    return {turned({scale.x, 0, 0}), turned({0, scale.y, 0}), turned({0, 0, scale.z}), place};
}

static constexpr Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
static constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

Matrix Matrix::Inverse() const {
    if (x.y == 0 && x.z == 0 && y.x == 0 && y.z == 0 && z.x == 0 && z.y == 0) {  // not turned: exact for whole numbers
        auto over = [](float scale) { return scale == 0 ? 0 : 1 / scale; };
        Vec3 scale(over(x.x), over(y.y), over(z.z));
        return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, -(shift * scale)};
    }
    // The determinant: 0 when the columns lie in one plane, where dividing would give infinities.
    float volume = Dot(x, Cross(y, z));
    float over = volume == 0 ? 0 : 1 / volume;
    Vec3 rowX = Cross(y, z) * over, rowY = Cross(z, x) * over, rowZ = Cross(x, y) * over;
    Matrix back{{rowX.x, rowY.x, rowZ.x}, {rowX.y, rowY.y, rowZ.y}, {rowX.z, rowY.z, rowZ.z}, {}};
    // The shift was added last, so it is taken off first: back * (m * p) has to give p again.
    back.shift = -back.Turned(shift);
    return back;
}
