#pragma once
#include "engine/scene/component.h"

/// Asks after a tutorial: play now, or hear it again? Games show it and look at its status in each frame.
///
///     { "template": "TutorialBox", "active": false }
class TutorialBox : public Component {
public:
    int p_tutorialstatus = -1;  // -1 waits, 1 play, 0 repeat

    void OnPlay() { p_tutorialstatus = 1; }
    void OnRepeat() { p_tutorialstatus = 0; }

private:
    void Enabled() override;
    void Started() override;

    SCENE_VALUES(TutorialBox, Component, p_tutorialstatus, OnPlay, OnRepeat)
};
