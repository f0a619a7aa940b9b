#pragma once
#include "engine/scene/component.h"

/// Keeps its object at a point of the main camera's view, whatever shape the window has: its place counts from there.
///
///     "at": [-90, 90], "CameraAnchor": { "point": [1, 0] }      90 units inwards from the lower right corner
class CameraAnchor : public Component, public PlaceOrigin {
public:
    Vec2 Origin() const override { return origin; }
    Vec2 Point() const { return point; }

private:
    void Enabled() override { Follow(); }
    void EveryFrame() override { Follow(); }
    void Follow();

    Vec2 point{0.5f, 0.5f};  // of the view, from its lower left corner
    Vec2 origin;

    SCENE_VALUES(CameraAnchor, Component, point)
};
