#pragma once
#include "engine/scene/component.h"

/// The children of the signed-in account.
class Subusers : public Component {
public:
    int activeIndex = -1;    // the selected one; -1: none

    SCENE_VALUES(Subusers, Component)
};
