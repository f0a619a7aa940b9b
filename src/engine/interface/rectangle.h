#pragma once
#include "engine/scene/component.h"

/// The place and size of something on a canvas; every object below a canvas has one.
///
///     parent's rectangle
///     ┌──────────────────────────────────────────┐   Anchors are two points of the parent's rectangle, as fractions.
///     │                  ▲ high (0.8, 0.9)       │   The object's place ("at" in scene data) goes from there to the
///     │    ┌─────────────┼────────┐              │   pivot, a point of the own rectangle.
///     │    │     pivot ──●        │              │
///     │    └──────────────────────┘              │   Between equal anchors `size` is the size, between different ones
///     │  ● low (0.1, 0.2)                        │   it is added to what lies between them.
///     └──────────────────────────────────────────┘
///
/// Nothing is kept that follows from something else, so all of it is right whenever it is read.
class Rectangle : public Component, public PlaceOrigin {
public:
    Vec2 Size() const;                   // as it stands
    void Size(Vec2 size);                // keeps the anchors
    void Width(float width) { Size({width, Size().y}); }
    void Height(float height) { Size({Size().x, height}); }

    Vec2 Anchored() const;               // the pivot's place, counted from the anchors
    void Anchored(Vec2 place);
    Vec2 AnchorLow() const { return anchorLow; }
    Vec2 AnchorHigh() const { return anchorHigh; }
    void Anchors(Vec2 low, Vec2 high);   // keeps the numbers for place and size
    Vec2 Pivot() const { return pivot; }
    void Pivot(Vec2 point);
    void Stretch();                      // fills the parent: offsets 0, scale 1

    Rect Local() const;                  // around the own pivot
    Rect Bounds() const;                 // the upright box around it in the world
    bool Contains(Vec2 pixels) const;
    Vec2 FromScreen(Vec2 pixels) const;  // into own units, counted from the pivot
    Vec2 ToScreen(Vec2 own) const;

    /// Where the object's place is counted from, in the parent's units. `Object::LocalPosition` adds it to the place that
    /// the object keeps, and takes it off when it is set. Whatever changes it (anchors, the size or pivot of the parent)
    /// calls `Object::OriginMoved` on the object, or on the parent, which passes it on.
    Vec2 Origin() const override;

private:
    Vec2 anchorLow{0.5f, 0.5f}, anchorHigh{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vec2 size{100, 100};

    SCENE_VALUES(Rectangle, Component, anchorLow, anchorHigh, pivot, size)
};
