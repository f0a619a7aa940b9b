#pragma once
#include "engine/scene/component.h"

/// Breathes as long as it waits for a touch.
class Beckons : public Component {
private:
    void Enabled() override;
    void Disabled() override;

    float strength = 0.08f;               // by how much it grows

    SCENE_VALUES(Beckons, Component, strength)
};
