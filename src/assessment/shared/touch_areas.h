#pragma once
#include "engine/interface/press.h"
#include <optional>

// Each stands beside a `PressArea`. Places are pixels.

/// Tells of a finger as soon as it is down.
class Clickable : public Component, public PressHandler {
public:
    Event<> Click;

private:
    void Pressed(const Press&) override { Click.Raise(); }

    SCENE_VALUES(Clickable, Component)
};

/// The same, and where.
class ScaleClickable : public Component, public PressHandler {
public:
    Event<Vec2> Click;

private:
    void Pressed(const Press& press) override { Click.Raise(press.pixels); }

    SCENE_VALUES(ScaleClickable, Component)
};

/// Follows the finger sideways, along a number line.
class Dragable : public Component, public PressHandler {
public:
    Event<Vec2> OnDragEnd;  // where the object stands, also after a mere tap; forgets its listeners when it is hidden

private:
    void Pressed(const Press& press) override;
    void Released(const Press& press) override;
    void Cancelled() override { finger.reset(); }
    void EveryFrame() override;
    void Disabled() override { OnDragEnd.Clear(); }
    void Follow(Vec2 pixels);

    std::optional<int> finger;  // that holds it
    float grip = 0;             // from the finger to the object

    SCENE_VALUES(Dragable, Component)
};
