#pragma once
#include "engine/scene/component.h"

/// Keeps the start picture until the first scene after the start stands; then it fades.
class TxAutoFadeOut : public Component {
private:
    void Started() override;

    float timeToFade = 1;

    SCENE_VALUES(TxAutoFadeOut, Component, timeToFade)
};
