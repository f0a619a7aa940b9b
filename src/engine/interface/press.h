#pragma once
#include "engine/scene/component.h"

/// What a pointer does with an object. Places are in the units in which the object's own `Position` is told.
struct Press {
    int pointer = 0;   // 0 = the mouse or the first finger
    Vec2 place;        // now
    Vec2 begin;        // where it went down
    Vec2 pixels;       // now, from the lower left
    bool over = true;  // the pointer is still over the object
};

/// Gets the presses of its object. A component that wants some of these calls derives from this beside `Component`.
///
///     PointerEntered  Pressed  Released  Clicked                                         PointerLeft     a tap
///     PointerEntered  Pressed  DragBegan  Dragged…  Released  (target: Dropped)  DragEnded  PointerLeft  a drag
///
/// In the scene an object needs a `PressArea`. On a canvas the nearest parent with a handler gets the press, and the
/// nearest that takes drags gets the drag; when that is another object, the pressed one gets `Cancelled`.
class PressHandler {
public:
    virtual ~PressHandler() = default;

    /// On a canvas: the whole rectangle takes presses, whatever is drawn there.
    virtual bool FillsRectangle() const { return false; }

    virtual bool TakesPress() const { return true; }
    virtual void Pressed(const Press&) {}
    virtual void Released(const Press&) {}  // wherever the pointer is by then
    virtual void Clicked(const Press&) {}   // released over the object, and not dragged
    virtual void Cancelled() {}             // hidden or destroyed while pressed, or another takes the drag
    virtual void PointerEntered(const Press&) {}
    virtual void PointerLeft(const Press&) {}

    virtual bool TakesDrag() const { return false; }
    virtual void DragBegan(const Press&) {}
    virtual void Dragged(const Press&) {}
    virtual void DragEnded(const Press&) {}                   // always, also after `Cancelled`, when nothing is dropped
    virtual void Scrolled(const Press&, Vec2 /*notches*/) {}  // the mouse wheel; to the nearest that takes drags

    virtual bool TakesDrop() const { return false; }
    virtual void Dropped(const Press&, Object& /*piece*/) {}
};

/// Makes a scene object touchable: a box around its place. Nearer areas win, with or without a handler. An object may
/// have several.
class PressArea : public Component, public PressHandler {
public:
    Vec2 size{100, 100}, centre;

    /// For scene data and code without a class of its own.
    Event<const Press&> pressed, released, clicked;

    /// The message that presses an object by code: its handlers are called as if it was pressed at its own place.
    void OnMouseDown();

    static const std::vector<PressArea*>& All();  // active ones

private:
    void Enabled() override;
    void Disabled() override;
    void Pressed(const Press& press) override { pressed.Raise(press); }
    void Released(const Press& press) override { released.Raise(press); }
    void Clicked(const Press& press) override { clicked.Raise(press); }

    SCENE_VALUES(PressArea, Component, size, centre, OnMouseDown)
};
