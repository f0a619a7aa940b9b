#pragma once
#include "engine/interface/rectangle.h"

/// A sheet of interface, 2731 by 1536 units at 16:9, drawn over everything in the order of its number, or by a camera.
class Canvas : public Component {
public:
    int Order() const;
    void Order(int order);
    Ref<class Camera> camera;        // none = over everything
    Vec2 reference{2731, 1536};
    float matchHeight = 1;           // 0 = the width stays, 1 = the height stays
    bool takesPointer = true;        // all pointer input of this canvas
};

/// Opacity and input for everything below; groups nest.
class CanvasGroup : public Component {
public:
    float Opacity() const;
    void Opacity(float opacity);
    bool interactable = true, takesPresses = true;
};
