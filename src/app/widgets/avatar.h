#pragma once
#include "engine/scene/component.h"

/// Shows the animal of the child that plays.
class TxAvatarSprite : public Component {
    void Started() override;

    SCENE_VALUES(TxAvatarSprite, Component)
};
