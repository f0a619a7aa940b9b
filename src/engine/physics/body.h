#pragma once
#include "engine/scene/component.h"

/// A body that falls and collides in the picture plane.
class Body : public Component {
public:
    Vec2 Velocity() const;
    void Velocity(Vec2 unitsPerSecond);
    void Push(Vec2 force, bool atOnce = false);
    void Twist(float torque);
    bool fixed = false, falls = true;
    float mass = 1, bounce = 0, friction = 0.4f;
};

class Collider : public Component {
public:
    Vec2 size{100, 100}, centre;
    float radius = 0;                // above 0: a circle
    bool trigger = false;
};

namespace Physics {
Vec2 Gravity();
void Gravity(Vec2 unitsPerSecondSquared);
void UnitsPerMetre(float units);
} // namespace Physics
