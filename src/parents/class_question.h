#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/interface/widgets.h"

/// What the box "SipunaTrainingsplanSelect" holds: the class of a child whose reading training begins, and what it
/// should dwell on. Children that were made in this app have told their class to Mulli; others are asked here, once.
class VelmorMessageBoxSipunaTrainingsplanSelect : public Component {
public:
    static bool IsAskingForClassNecessary();  // the selected child; false without one

    void OnShowNextPanel();  // a school has decided about the rest
    void OnSaveSubuser();

private:
    void EveryFrame() override;
    void SaveFor(class Subuser& child);

    Ref<VelmorMessageboxPanel> panelFocus;
    Ref<ToggleGroup> grades, focus;  // their toggles in the order of `SipunaSettings`
    Ref<Button> buttonP2;

    SCENE_VALUES(VelmorMessageBoxSipunaTrainingsplanSelect, Component, panelFocus, grades, focus, buttonP2,
                 OnShowNextPanel, OnSaveSubuser)
};
