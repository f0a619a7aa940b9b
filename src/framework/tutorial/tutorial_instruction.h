#pragma once
#include "engine/scene/component.h"

/// Tobix comes and offers to explain the game once more; then his check button waits for the child.
///
///     { "template": "tobix_Tut", "active": false }
class TutorialInstruction : public Component {
public:
    Task StartInstruction();  // shows its object, and ends when the button is there
    Event<> Checked;          // the button was pressed; who waits for that hides the object
    void OnClickCheckOnTobixInstruction() { Checked.Raise(); }

private:
    std::vector<std::string> tutorialInstruction;  // clips without their language ending; one of them is taken
    Ref<Object> BTN;

    SCENE_VALUES(TutorialInstruction, Component, tutorialInstruction, BTN, OnClickCheckOnTobixInstruction)
};
