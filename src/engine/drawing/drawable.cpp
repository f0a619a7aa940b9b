#include "engine/drawing/drawable.h"
#include "engine/interface/rectangle.h"

Rect Drawable::Bounds() const {
    Rect local = Local();
    const Matrix& world = object().World();
    Vec2 least{INFINITY, INFINITY}, most{-INFINITY, -INFINITY};
    for (Vec2 corner : {Vec2{local.left, local.bottom}, {local.Right(), local.bottom}, {local.left, local.Top()}, {local.Right(), local.Top()}}) {
        Vec3 there = world * Vec3(corner);
        least = {std::min(least.x, there.x), std::min(least.y, there.y)};
        most = {std::max(most.x, there.x), std::max(most.y, there.y)};
    }
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

const Rectangle* Drawable::OnCanvas() const {
    size_t count = object().Components().size();
    if (componentsSeen != count) {
        componentsSeen = count;
        rectangle = Get<Rectangle>();
    }
    return rectangle;
}
