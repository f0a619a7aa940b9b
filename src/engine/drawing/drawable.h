#pragma once
#include "engine/scene/component.h"

class Pen;
class Rectangle;

/// What can be seen: has a colour, a size in units, and its turn in the drawing order.
/// In the scene nearer things are drawn over farther ones; equal depth goes by `order`, then by the tree.
/// On a canvas (below a `Canvas`) the tree alone decides, and the picture fills its object's `Rectangle`.
class Drawable : public Component {
public:
    Colour ColourOf() const { return colour; }
    void ColourOf(Colour to) { colour = to; }
    float Alpha() const { return colour.a; }
    void Alpha(float alpha) { colour.a = alpha; }
    int order = 0;

    /// Switches the drawing off without hiding the object; it still takes presses. For everything below an object:
    /// `for (auto* each : object.AllBelow<Drawable>()) each->drawn = false;`
    bool drawn = true;
    /// On a canvas: whether the pointer stops here. Nothing in the scene takes presses but a `PressArea`.
    bool takesPresses = false;

    /// The box around the picture in own units, before the object's scale.
    virtual Rect Local() const = 0;
    /// The upright box around the picture as it stands in the world.
    Rect Bounds() const { return object().World().BoxAround(Local()); }

    /// Puts its shapes on the screen, in own units. Called only when the screen is drawn anew.
    virtual void Draw(Pen& pen) const = 0;

protected:
    /// The rectangle to fill, or none in the scene.
    const Rectangle* OnCanvas() const;

    Colour colour;

private:
    mutable Ref<const Rectangle> rectangle;  // found among this many components:
    mutable size_t componentsSeen = 0;

    SCENE_VALUES(Drawable, Component, colour, order, drawn, takesPresses)
};
