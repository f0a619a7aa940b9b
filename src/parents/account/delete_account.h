#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

/// "DeleteAccount": its button works only after there was time to read. Afterwards the app can only be closed, and
/// begins as on a new device.
class VelmorMessageBoxDeleteAccount : public Component {
public:
    Task OnClickDelete();
    void OnClickExitApp();

private:
    void Started() override { Start(CountDown()); }
    Task CountDown();

    Ref<Button> buttonDisclaimerWait;
    Ref<Text> txtButtonDisclaimer;
    Ref<VelmorMessageboxPanel> panelBusy, panelError, panelDeleteSuccess;

    SCENE_VALUES(VelmorMessageBoxDeleteAccount, Component, buttonDisclaimerWait, txtButtonDisclaimer, panelBusy,
                 panelError, panelDeleteSuccess, OnClickDelete, OnClickExitApp)
};
