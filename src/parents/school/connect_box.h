#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

/// "SchoolCatchNewUsers": parents type the code from a school's letter, and find their child's card in the main menu.
class VelmorMessageBoxSchoolCatchNewUsers : public Component {
public:
    void OnClickSubmitCode();

private:
    void EveryFrame() override;
    Task Submit();

    Ref<InputField> inputCode;
    Ref<Button> buttonSubmitCode;
    Ref<VelmorMessageboxPanel> panelSubmitCode, panelError;
    Ref<Text> errorText;

    SCENE_VALUES(VelmorMessageBoxSchoolCatchNewUsers, Component, inputCode, buttonSubmitCode, panelSubmitCode,
                 panelError, errorText, OnClickSubmitCode)
};
