#pragma once
#include "engine/scene/component.h"

/// What can be seen: has a colour, a size in units, and its turn in the drawing order.
/// In the scene nearer things are drawn over farther ones; equal depth goes by `order`, then by the tree.
/// On a canvas (below a `Canvas`) the tree alone decides, and the picture fills its object's `Rectangle`.
class Drawable : public Component {
public:
    Colour ColourOf() const { return colour; }
    void ColourOf(Colour colour);
    float Alpha() const { return colour.a; }
    void Alpha(float alpha);
    int order = 0;

    /// Switches the drawing off without hiding the object; it still takes presses.
    bool drawn = true;
    /// On a canvas: whether the pointer stops here. Nothing in the scene takes presses but a `PressArea`.
    bool takesPresses = false;

    /// The upright box around the picture as it stands in the world.
    virtual Rect Bounds() const = 0;

protected:
    Colour colour;
    SCENE_VALUES(Drawable, Component, colour, order, drawn, takesPresses)
};
