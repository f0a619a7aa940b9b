#pragma once
#include "engine/scene/component.h"

/// What a pointer does with an object. Places are in the units of the camera or canvas that shows the object.
struct Press {
    int pointer = 0;
    Vec2 place;          // now
    Vec2 begin;          // where it went down
    Vec2 pixels;
    bool over = true;    // the pointer is still over the object
};

/// Gets the presses of its object: a press area in the scene, any element that takes presses on a canvas.
/// A component that wants some of these calls derives from this beside `Component`.
class PressHandler {
public:
    virtual ~PressHandler() = default;
    virtual void Pressed(const Press&) {}
    virtual void Released(const Press&) {}
    virtual void Clicked(const Press&) {}          // released over the object
    virtual void Cancelled() {}                    // hidden or destroyed while pressed, or another takes the drag
    virtual void PointerEntered(const Press&) {}
    virtual void PointerLeft(const Press&) {}

    virtual bool TakesDrag() const { return false; }   // the nearest parent that does gets the drag
    virtual void DragBegan(const Press&) {}
    virtual void Dragged(const Press&) {}
    virtual void DragEnded(const Press&) {}
    virtual bool TakesDrop() const { return false; }
    virtual void Dropped(const Press&, Object& piece) {}
};

/// Makes a scene object touchable: a box around its place. Nearer areas win, with or without a handler.
class PressArea : public Component {
public:
    Vec2 size{100, 100}, centre;
    /// For scene data and code without a class of its own.
    Event<const Press&> pressed, released, clicked;
};
