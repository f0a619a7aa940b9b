#pragma once
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

/// "Systeminfo": what the helpdesk needs to know of account, app and device. A button sends it there, with the newest
/// lines of the log.
class VelmorMessageBoxSysteminfo : public Component {
public:
    void OnDebugLogToggle(bool on);
    void OnSendInfoViaEmail() { Start(SendMailHandler()); }

private:
    void Started() override;
    Task SendMailHandler();

    Ref<Button> sendMail;
    Ref<Toggle> debugLog;
    Ref<Text> statusText;
    std::string logText, userEmail;  // as the box began with them

    SCENE_VALUES(VelmorMessageBoxSysteminfo, Component, sendMail, debugLog, statusText, OnDebugLogToggle,
                 OnSendInfoViaEmail)
};
