#pragma once
#include "engine/drawing/projection.h"
#include "engine/scene/component.h"

/// A view of the scene. It looks from its object's place towards greater z; cameras draw by their order. What a camera
/// leaves out is neither drawn nor pressed by it, and nothing else about it changes.
class Camera : public Component {
public:
    enum class Kind { Flat, Perspective } kind = Kind::Flat;
    float height = 900;  // visible units; of a perspective camera at the distance `reach`
    float reach = 1000;
    float smallestWidth = 0;  // narrower windows show more height instead
    int order = 0;
    std::vector<std::string> layers;    // empty = all
    Colour background = Colour::clear;  // drawn first unless clear

    /// Shows or leaves out one layer, whatever `layers` says.
    void ShowLayer(std::string_view layer, bool shown = true);
    bool Draws(const Object& object) const;  // by the object's layer
    /// Its layer was taken out by `ShowLayer`. Canvases go by this alone, those over everything by the main camera.
    bool LeavesOut(const Object& object) const;

    Rect View() const;                // visible units in the plane z = 0; the width follows the window
    Vec2 ToScreen(Vec3 world) const;  // pixels, origin lower left
    Vec3 ToWorld(Vec2 pixels, float z = 0) const;
    Projection Lens() const;

    static Camera* Main();                     // the one tagged "MainCamera", else the first
    static Camera* For(const Object& object);  // the last drawn that shows the object
    static const std::vector<Camera*>& All();  // active ones, in the order in which they draw

private:
    std::vector<std::string> leftOut;

    SCENE_VALUES(Camera, Component, kind, height, reach, smallestWidth, order, layers, background)
};
BOOST_DESCRIBE_ENUM(Camera::Kind, Flat, Perspective)
