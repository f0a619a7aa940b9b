#pragma once
#include "engine/scene/component.h"

/// Shows number boxes of one kind after the other with all their values, as many at a time as fit the screen. Any tap
/// or key goes on.
class BoxSheet : public Component {
    void Started() override { ShowPage(); }
    void EveryFrame() override;
    void ShowPage();

    std::vector<std::string> kinds;  // templates
    int kind = 0, first = 0;         // value on this page

    SCENE_VALUES(BoxSheet, Component, kinds)
};
