#pragma once
#include "engine/scene/component.h"

/// Goes round and round while the child has to wait.
class ClockHand : public Component {
    void Started() override;

    SCENE_VALUES(ClockHand, Component)
};
