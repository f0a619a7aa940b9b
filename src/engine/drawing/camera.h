#pragma once
#include "engine/scene/component.h"

/// A view of the scene. Cameras draw by their order; what a camera leaves out is neither drawn nor pressed by it.
class Camera : public Component {
public:
    enum class Kind { Flat, Perspective } kind = Kind::Flat;
    float height = 900;                        // visible units at distance `reach` of a perspective camera
    float reach = 1000;
    float smallestWidth = 0;                   // narrower windows show more height instead
    int order = 0;
    std::vector<std::string> layers;           // empty = all
    Colour background = Colour::clear;         // drawn first unless clear

    Rect View() const;                         // visible units in the plane z = 0; the width follows the window
    Vec2 ToScreen(Vec3 world) const;           // pixels, origin lower left
    Vec3 ToWorld(Vec2 pixels, float z = 0) const;
    bool Draws(const Object& object) const;

    static Camera* Main();                     // the one tagged "MainCamera", else the first
    static Camera* For(const Object& object);  // the last drawn that shows the object
};
