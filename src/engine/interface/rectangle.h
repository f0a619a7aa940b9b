#pragma once
#include "engine/scene/component.h"

/// The place and size of something on a canvas. Anchors are fractions of the parent's rectangle; between equal anchors
/// `size` is the size, between different ones it is what is added to the stretch. Always right when read.
class Rectangle : public Component {
public:
    Vec2 anchorLow{0.5f, 0.5f}, anchorHigh{0.5f, 0.5f}, pivot{0.5f, 0.5f};

    Vec2 Anchored() const;               // the pivot's place, counted from the anchors
    void Anchored(Vec2 place);
    Vec2 Size() const;                   // as it stands
    void Size(Vec2 size);                // keeps the anchors
    void Stretch();                      // fills the parent: offsets 0, scale 1
    Rect Local() const;                  // around the own pivot
    bool Contains(Vec2 pixels) const;
    Vec2 FromScreen(Vec2 pixels) const;  // into own units
};
