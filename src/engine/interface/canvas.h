#pragma once
#include "engine/interface/rectangle.h"
#include <deque>

class Camera;
class Drawable;
class PressHandler;

/// A sheet of interface, 2731 by 1536 units at 16:9, drawn over everything in the order of its number, or by a camera:
/// then it fills that camera's view. Its own units begin in the middle.
///
/// A canvas below a canvas is an ordinary rectangle of that one; with an order of its own it is drawn as a sheet for
/// itself.
class Canvas : public Rectangle {
public:
    int Order() const { return order; }
    void Order(int number);
    Camera* DrawnBy() const { return camera.Get(); }  // none = over everything
    void DrawnBy(Camera* by);
    Vec2 Reference() const { return reference; }
    void Reference(Vec2 size);
    /// What stays when the window has another shape: 0 = the reference width, 1 = the height. As it begins (below 0):
    /// the whole reference size is always visible.
    void MatchHeight(float part);
    bool takesPointer = true;  // all pointer input of this canvas

    float UnitsPerPixel() const;

    static Canvas* Of(const Object& object);  // the topmost one above an object
    /// The sheets of a camera, or (none) those over everything, the one drawn last at the end.
    static std::vector<Canvas*> DrawnOver(const Camera* camera);

    /// What drawing and the pointer meet on a sheet, in drawing order. Hidden things are left out.
    struct Element {
        Object* object;
        Drawable* drawable;  // none for an object that only takes presses
        float opacity;       // of all groups above
        bool isHandler;      // has a `PressHandler`
        bool takesPresses;   // as all groups above allow
        const Rect* clip;    // in pixels; none = whole
    };
    const std::vector<Element>& Elements() const;  // good until it is asked again

    /// Follows the shape of the window or of its camera's view; in the layout step.
    static void FollowViews();

private:
    void Enabled() override;
    void Disabled() override;
    Vec2 SizeAtTop() const override;
    void FollowView();

    int order = 0;
    Ref<Camera> camera;
    Vec2 reference{2731, 1536};
    float matchHeight = -1;

    Vec2 lastSize;
    Rect lastView;

    /// What on a sheet matters here, found anew only after the tree changed.
    struct Part {
        Object* object;
        std::vector<Drawable*> drawables;
        class CanvasGroup* group;
        class Clip* clip;
        bool isHandler;
        size_t end;  // behind the last part below this one
    };
    void FindParts(Object& from) const;
    mutable std::vector<Part> parts;
    mutable uint64_t partsSince = 0;
    mutable std::vector<Element> elements;
    mutable std::deque<Rect> clips;
    static inline uint64_t ordersChanged = 0;

    SCENE_VALUES(Canvas, Rectangle, order, camera, reference, matchHeight, takesPointer)
};

/// Opacity and input for everything below; groups nest.
class CanvasGroup : public Component {
public:
    float Opacity() const { return opacity; }
    void Opacity(float value) { opacity = value; }
    bool interactable = true;  // controls work
    bool takesPresses = true;  // off: the pointer goes through to what lies below

    static bool Interactable(const Object& object);  // by all groups above it, its own included

private:
    float opacity = 1;

    SCENE_VALUES(CanvasGroup, Component, opacity, interactable, takesPresses)
};

/// Cuts everything below it to its rectangle, for the eye and for the pointer.
class Clip : public Component {
    SCENE_VALUES(Clip, Component)
};
