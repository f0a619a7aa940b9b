#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"
#include "engine/log.h"
#include "parents/input_check.h"

// The boxes with which an account begins. Each is what its box holds, and turns the pages of that.

/// "PreKidEmailResults": asks for an e-mail address before the first child is created. Without one it goes on just as
/// well. "AfterTraining" does so at the end of a day, without the terms.
///
///     address ─┬─ sent ── saved ── terms ─┬─ the child gets the device, and is created
///              │   └─ refused ── again    │
///              └─ no, thanks ─────────────┘
class VelmorMessageBoxEmailGrabber : public Component {
public:
    void OnCheckValidEmail();
    void OnClickEmail();
    void OnNoThanks() { messageboxCanvas->ShowPanel(noThanksPanel.Get()); }
    void OnClickedDontWantEmail();
    Task OnClickAfterEmailLogin();
    void OnStartChild();
    void OnSignInInstead();  // to the account that has the address

private:
    void Started() override;
    void StartFirstCutscene();
    Task SendEmail();
    void ShowErrorMessagebox(const std::string& address);

    Ref<VelmorMessageboxCanvas> messageboxCanvas;
    Ref<VelmorMessageboxPanel> emailGrabberPanel, loginErrorPanel, emailPendingPanel, noThanksPanel, childsTurnPanel;
    Ref<Text> errorMessageTextField, emailPendingText;
    Ref<InputField> inputField;
    Ref<Button> submitEmailButton;
    Ref<Toggle> newsToggle;     // none: no news
    Ref<Object> signInInstead;  // for an address that has an account; may be none
    TaskHandle sending;
    UUIValidator uuiv;

    SCENE_VALUES(VelmorMessageBoxEmailGrabber, Component, messageboxCanvas, emailGrabberPanel, loginErrorPanel,
                 emailPendingPanel, noThanksPanel, childsTurnPanel, errorMessageTextField, emailPendingText, inputField,
                 submitEmailButton, newsToggle, signInInstead, OnCheckValidEmail, OnClickEmail, OnNoThanks,
                 OnClickedDontWantEmail, OnClickAfterEmailLogin, OnStartChild, OnSignInInstead)
};

/// "AcceptAgbs": terms and privacy notice. Who puts them off is asked again by the main menu.
class VelmorMessageBoxAcceptAgbs : public Component {
public:
    void OnCheckAgbAndPrivacyToggles();
    void OnSubmitForm();

private:
    void Started() override { submitFormButton->interactable = false; }
    Task Accept();

    Ref<VelmorMessageboxCanvas> messageboxCanvas;
    Ref<VelmorMessageboxPanel> errorPanel;
    Ref<Button> submitFormButton;
    Ref<Toggle> agbToggle, privacyToggle;

    SCENE_VALUES(VelmorMessageBoxAcceptAgbs, Component, messageboxCanvas, errorPanel, submitFormButton, agbToggle,
                 privacyToggle, OnCheckAgbAndPrivacyToggles, OnSubmitForm)
};

/// "FbConnect": the app signs in by no social network.
class VelmorMessageBoxFbConnect : public Component {
public:
    void OnStartFacebookConnect() { LogError("Connecting with a social network is not implemented."); }

private:
    SCENE_VALUES(VelmorMessageBoxFbConnect, Component, OnStartFacebookConnect)
};

/// "AddChild": another child, if the account has room for one. Children that a school looks after don't count.
class VelmorMessageBoxAddChild : public Component {
public:
    void OnAddKid();

private:
    void Started() override;

    Ref<VelmorMessageboxCanvas> messageboxCanvas;
    Ref<VelmorMessageboxPanel> panelAddChildPossible, panelAddChildImpossible;

    SCENE_VALUES(VelmorMessageBoxAddChild, Component, messageboxCanvas, panelAddChildPossible, panelAddChildImpossible,
                 OnAddKid)
};
