#pragma once
#include "engine/scene/component.h"
#include <utility>

class b2Body;
class b2Fixture;

/// What the physics have made for one component. A copy of the component begins without.
template <class T> class Simulated {
public:
    Simulated() = default;
    Simulated(const Simulated&) {}
    void operator=(T* made) { it = made; }
    operator T*() const { return it; }
    T* operator->() const { return it; }
    T* Take() { return std::exchange(it, nullptr); }

private:
    T* it = nullptr;
};

/// A body that falls and collides in the picture plane; depth is free. Its shape are the colliders on it and below it.
class Body : public Component {
public:
    Vec2 Velocity() const;
    void Velocity(Vec2 unitsPerSecond);
    void Push(Vec2 force);    // as long as the frame lasts, in mass × units / s²
    void Kick(Vec2 impulse);  // at once, in mass × units / s
    void Twist(float torque);

    bool falls = true;
    float mass = 1, bounce = 0, friction = 0.4f;

private:
    friend struct PhysicsWorld;
    void Enabled() override;
    void Disabled() override;

    Simulated<b2Body> body;

    SCENE_VALUES(Body, Component, falls, mass, bounce, friction)
};

/// A box or a circle that bodies touch. Without a body above it, it stands still, or goes where its object is moved.
/// A trigger stops nobody; it only tells who entered. It keeps the size at which its object stands when it is enabled.
class Collider : public Component {
public:
    Vec2 size{100, 100}, centre;
    float radius = 0;  // above 0: a circle
    bool trigger = false;

private:
    friend struct PhysicsWorld;
    void Enabled() override;
    void Disabled() override;

    Simulated<b2Fixture> fixture;
    Ref<Body> owner;

    SCENE_VALUES(Collider, Component, size, centre, radius, trigger)
};

/// The calls `TriggerEntered` and `CollisionEntered` go to every component of both objects, after the step.
namespace Physics {

constexpr float stepTime = 0.02f;  // seconds
constexpr float usualUnitsPerMetre = 100;

Vec2 Gravity();  // (0, -981) at first
void Gravity(Vec2 unitsPerSecondSquared);
void UnitsPerMetre(float units);  // bodies should be between 0.1 and 10 metres large

void Step(float seconds);  // for the frame loop

}  // namespace Physics
