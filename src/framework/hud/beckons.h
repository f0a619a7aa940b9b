#pragma once
#include "engine/scene/component.h"
#include "engine/tweens/tween.h"

/// Breathes as long as it waits for a touch.
class Beckons : public Component {
private:
    void Enabled() override;
    void Disabled() override;

    float strength = 0.08f;  // by how much it grows
    TweenHandle breath;

    SCENE_VALUES(Beckons, Component, strength)
};
