#pragma once
#include "engine/scene/component.h"

/// Shows the room of the reading game that was played last, one picture before the other. What is below it in the scene
/// is seen when that game has none.
class GameBackground : public Component {
    void Started() override;

    SCENE_VALUES(GameBackground, Component)
};
