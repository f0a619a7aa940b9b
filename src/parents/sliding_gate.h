#pragma once
#include "engine/interface/canvas.h"
#include <functional>

/// Beside a `CanvasGroup` that lies over a scene: a sheet slides in from the right while the scene grows dim.
class SlidingGate : public Component {
public:
    void SlideIn();
    void SlideOut(std::function<void()> whenGone = {});

private:
    void Created() override;
    void Block(bool blocks);

    Ref<Object> gateTransform;  // the sheet; it is saved out of view
    float outOfView = 0;

    SCENE_VALUES(SlidingGate, Component, gateTransform)
};
