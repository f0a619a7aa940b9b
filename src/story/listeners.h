#pragma once
#include "engine/animation/character.h"

/// Lets everybody in a story scene look at whoever speaks. The overlay has it: there Tobix speaks through the ball.
class Listeners : public Component {
    void Started() override;
    void Listen();

    SCENE_VALUES(Listeners, Component)
};
