/*
 * Works out the size and place of a rectangle from its anchors, pivot, stored size and the
 * rectangle of its direct parent. Reading may climb the chain of parents, since setters store
 * plain numbers and then report through `OriginMoved`.
 */
#include "engine/interface/rectangle.h"
#include "engine/input/input.h"
#include "engine/interface/content_size.h"
#include <algorithm>

COMPONENT(Rectangle)

static Vec2 Times(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }

static const Rectangle* Above(const Rectangle& rectangle) {
    Object* parent = rectangle.object().Parent();
    return parent ? parent->Get<Rectangle>() : nullptr;
}

Vec2 Rectangle::Size() const {
    const Rectangle* above = Above(*this);
    if (!above) return SizeAtTop();
    // Anchors 0.1 and 0.7 in a parent 1000 wide give 600 here; a stored width of -20 makes that
    // 580.
    Vec2 stretch = anchorLow != anchorHigh ? Times(above->Size(), anchorHigh - anchorLow) : Vec2{};
    if (size != natural) return stretch + size;
    Vec2 own = ContentSize(object());
    // Without a stored size each axis decides for itself: content where the anchors meet, the
    // stretch where they differ.
    return {anchorLow.x == anchorHigh.x ? own.x : stretch.x, anchorLow.y == anchorHigh.y ? own.y : stretch.y};
}

void Rectangle::Size(Vec2 wanted) {
    const Rectangle* above = Above(*this);
    size = above && anchorLow != anchorHigh ? wanted - Times(above->Size(), anchorHigh - anchorLow) : wanted;
    object().OriginMoved();
}

Vec2 Rectangle::Origin() const {
    const Rectangle* above = Above(*this);
    if (!above) return {};
    Rect outer = above->Local();
    // With those anchors and pivot 0.5 the fraction is 0.4; a parent from -500 to 500 puts the
    // origin at -100.
    return Vec2{outer.left, outer.bottom} + Times(outer.Size(), anchorLow + Times(anchorHigh - anchorLow, pivot));
}

void Rectangle::Anchors(Vec2 low, Vec2 high) {
    anchorLow = low;
    anchorHigh = high;
    object().OriginMoved();
}

void Rectangle::Pivot(Vec2 point) {
    pivot = point;
    object().OriginMoved();
}

void Rectangle::Stretch() {
    Anchors({0, 0}, {1, 1});
    size = {};
    object().Place({});
    object().Scale(1);
}

Rect Rectangle::Local() const {
    Vec2 all = Size();
    return {-pivot.x * all.x, -pivot.y * all.y, all.x, all.y};
}

Vec2 Rectangle::FromScreen(Vec2 pixels) const {
    const Matrix& world = object().World();
    return (world.Inverse() * Vec3(Input::PlaceFor(object(), pixels), world.shift.z)).XY();
}

Vec2 Rectangle::ToScreen(Vec2 own) const { return Input::PixelsOf(object(), (object().World() * Vec3(own)).XY()); }
