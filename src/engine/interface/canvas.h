#pragma once
#include "engine/interface/rectangle.h"

class Camera;
class Drawable;

/// A sheet of interface, 2731 by 1536 units at 16:9, drawn over everything in the order of its number, or by a camera:
/// then it fills that camera's view. Its own units begin in the middle.
///
/// A canvas below a canvas belongs to the sheet above it; with an order of its own it is a sheet for itself.
class Canvas : public Component {
public:
    int Order() const { return order; }
    void Order(int order);
    Camera* DrawnBy() const { return camera.Get(); }   // none = over everything
    void DrawnBy(Camera* camera);
    Vec2 Reference() const { return reference; }
    void Reference(Vec2 size);
    void MatchHeight(float part);        // 0 = the reference width stays, 1 = the height stays
    bool takesPointer = true;            // all pointer input of this canvas

    Vec2 Size() const;                   // in own units
    float UnitsPerPixel() const;

    static Canvas* Of(const Object& object);     // the topmost one above an object
    /// The sheets of a camera, or (none) those over everything, the one drawn last at the end.
    static std::vector<Canvas*> DrawnOver(const Camera* camera);

    /// What drawing and the pointer meet on a sheet, in drawing order. Hidden things are left out.
    struct Element {
        Object* object;
        Drawable* drawable;              // none for an object that only takes presses
        float opacity;                   // of all groups above
        bool takesPresses;               // as all groups above allow
        const Rect* clip;                // in pixels; none = whole
    };
    const std::vector<Element>& Elements() const;

private:
    int order = 0;
    Ref<Camera> camera;
    Vec2 reference{2731, 1536};
    float matchHeight = 1;

    SCENE_VALUES(Canvas, Component, order, camera, reference, matchHeight, takesPointer)
};

/// Opacity and input for everything below; groups nest.
class CanvasGroup : public Component {
public:
    float Opacity() const { return opacity; }
    void Opacity(float opacity);
    bool interactable = true;            // controls work
    bool takesPresses = true;            // off: the pointer goes through to what lies below

    static bool Interactable(const Object& object);    // by all groups above it

private:
    float opacity = 1;

    SCENE_VALUES(CanvasGroup, Component, opacity, interactable, takesPresses)
};

/// Cuts everything below it to its rectangle, for the eye and for the pointer.
class Clip : public Component {
    SCENE_VALUES(Clip, Component)
};
