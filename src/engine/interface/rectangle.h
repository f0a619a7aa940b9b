#pragma once
#include "engine/scene/component.h"

/// The place and size of something on a canvas. What is put below a canvas or another rectangle gets one by itself.
///
///     parent's rectangle
///     ┌──────────────────────────────────────────┐   Anchors are two points of the parent's rectangle, as fractions.
///     │                        high (0.7, 0.8) ▲ │   The object's place ("at" in scene data) leads from between them
///     │    ┌───────────────────────┐             │   to the pivot, a point of the own rectangle.
///     │    │      pivot ●          │             │
///     │    └───────────────────────┘             │   Between equal anchors `size` is the size, between different ones
///     │  ▼ low (0.1, 0.2)                        │   it is added to what lies between them.
///     └──────────────────────────────────────────┘
///
/// Without a size it is as large as its picture or words. Nothing is kept that follows from something else, so all of
/// it is right whenever it is read.
class Rectangle : public Component, public PlaceOrigin {
public:
    Vec2 Size() const;     // as it stands
    void Size(Vec2 size);  // keeps the anchors
    void Width(float width) { Size({width, Size().y}); }
    void Height(float height) { Size({Size().x, height}); }

    /// Its width is that of what it shows or lays out.
    bool FollowsContent() const { return size == natural && anchorLow.x == anchorHigh.x; }

    Vec2 Anchored() const { return object().Place().XY(); }  // the pivot's place, counted from the anchors
    void Anchored(Vec2 place) { object().Place(Vec3(place, object().Place().z)); }
    Vec2 AnchorLow() const { return anchorLow; }
    Vec2 AnchorHigh() const { return anchorHigh; }
    void Anchors(Vec2 low, Vec2 high);  // keeps the numbers for place and size
    Vec2 Pivot() const { return pivot; }
    void Pivot(Vec2 point);
    void Stretch();  // fills the parent: offsets 0, scale 1

    Rect Local() const;                                                  // around the own pivot
    Rect Bounds() const { return object().World().BoxAround(Local()); }  // the upright box around it in the world
    bool Contains(Vec2 pixels) const { return Local().Contains(FromScreen(pixels)); }
    Vec2 FromScreen(Vec2 pixels) const;  // into own units, counted from the pivot
    Vec2 ToScreen(Vec2 own) const;

    Vec2 Origin() const override;  // the point between the anchors, in the parent's units
    void Adopt(Object& child) override { child.Add<Rectangle>(); }

protected:
    virtual Vec2 SizeAtTop() const { return size == natural ? Vec2{} : size; }  // without a rectangle above

private:
    static constexpr Vec2 natural{-1e6f, -1e6f};  // as large as what it shows

    Vec2 anchorLow{0.5f, 0.5f}, anchorHigh{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vec2 size = natural;

    SCENE_VALUES(Rectangle, Component, anchorLow, anchorHigh, pivot, size)
};
