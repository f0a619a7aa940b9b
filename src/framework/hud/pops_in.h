#pragma once
#include "engine/scene/component.h"

/// Comes in with a little swing whenever it is shown.
class PopsIn : public Component {
private:
    void Enabled() override;

    SCENE_VALUES(PopsIn, Component)
};
