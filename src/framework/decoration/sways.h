#pragma once
#include "engine/scene/component.h"

/// Swings softly to and fro for ever, so that a background lives: seaweed, boats, light.
///
///     "Sways": { "turn": 4, "seconds": 3 }
class Sways : public Component {
private:
    void Created() override;
    void EveryFrame() override;

    Vec2 move;          // units to each side
    float turn = 0;     // degrees to each side
    float fade = 0;     // of its picture's opacity, to each side
    float seconds = 3;  // for one way

    float phase = 0;     // no two begin alike
    Vec3 place, angles;  // in the middle
    float opacity = 1;

    SCENE_VALUES(Sways, Component, move, turn, fade, seconds)
};
