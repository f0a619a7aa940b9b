#pragma once
#include "engine/scene/component.h"

/// Two arrows, its parts "left" and "right", that swing outwards to say "drag me". Hidden until they are
/// asked for.
class MovingArrows : public Component {
public:
    void Place(Vec2 left, Vec2 right);  // in own units
    void Wave(bool on);

private:
    void Created() override;

    SCENE_VALUES(MovingArrows, Component)
};
