#pragma once
#include "app/message_box.h"

/// Beside a button of a message box: leads to another box, in place of its own or, without `closeSelf`, above it.
class VelmorMessageboxButtonSwitchToBox : public Component {
public:
    void OnClickOpenMessagebox();

private:
    void Started() override;

    VelmorMsgBox::TobixMessageboxes boxToOpenOnClick{};
    bool closeSelf = true;

    SCENE_VALUES(VelmorMessageboxButtonSwitchToBox, Component, boxToOpenOnClick, closeSelf)
};
