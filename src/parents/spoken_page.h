#pragma once
#include "engine/scene/component.h"

/// On a page of a box: its child "voice" is there only while the page is turned to.
class SpokenPage : public Component {
private:
    void LateFrame() override;

    SCENE_VALUES(SpokenPage, Component)
};
