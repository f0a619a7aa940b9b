#pragma once
#include "engine/scene/component.h"

// What pictures do by themselves. Each stands beside a `Sprite`.

/// Backgrounds are 1600 units wide: on wider screens they are stretched to both edges.
class TxScreenWidthLimit : public Component {
    void Created() override { width = object().Scale().x; }
    void EveryFrame() override;

    float width = 1;  // its scale on other screens

    SCENE_VALUES(TxScreenWidthLimit, Component)
};

/// Shows the animal of the child that plays.
class TxAvatarSprite : public Component {
    void Started() override;

    SCENE_VALUES(TxAvatarSprite, Component)
};
