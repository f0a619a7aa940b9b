#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

/// "Migration": signs this device in to the account that has an e-mail address.
///
///     address ─┬─ a school: password ──────────┬─ signed in ── the main menu
///              └─ all others: a link in a mail ┴─ failed ── back to the address
///
/// It can be shown with an address that the parents have typed already.
/// Who closes the box while the mail waits is signed in by the next start, if the link was opened by then.
class VelmorMessageBoxMigration : public Component {
public:
    void OnEnteredEmailChanged();
    void OnEmailEnteredButton();
    void OnClickEnterPassword() { passwordEntered = true; }
    void OnOtherAddress();
    void OnClose();
    void OnFinishedMigrationAndReloadLevel();
    void OnStartFacebookLogin();

private:
    void Started() override;
    std::string emailEnteredByUserSafe() const;

    Task Migrate(std::string address);
    TaskOf<bool> SignInByPassword(std::string address);
    TaskOf<bool> SignInByMail(std::string address);
    bool Fail(std::string_view ifRefused);
    void Show(const Ref<VelmorMessageboxPanel>& page) { Need<VelmorMessageboxCanvas>().ShowPanel(page.Get()); }

    Ref<InputField> emailEnteredByUser, passwordEnteredByUser;
    Ref<Button> buttonEmailEnteredContinue;
    Ref<VelmorMessageboxPanel> panelAddress, panelBusy, panelEnterPassword, panelWaitingForEmailResult, panelResultOk,
        panelResultFail;
    Ref<Text> emailPendingText, failureResultText;
    bool passwordEntered = false;
    TaskHandle migration;

    SCENE_VALUES(VelmorMessageBoxMigration, Component, emailEnteredByUser, passwordEnteredByUser,
                 buttonEmailEnteredContinue, panelAddress, panelBusy, panelEnterPassword, panelWaitingForEmailResult,
                 panelResultOk, panelResultFail, emailPendingText, failureResultText, OnEnteredEmailChanged,
                 OnEmailEnteredButton, OnClickEnterPassword, OnOtherAddress, OnClose, OnFinishedMigrationAndReloadLevel,
                 OnStartFacebookLogin)
};

/// The rows of the grown-ups' menu that bring another account or a school's child. Where that succeeds, the box itself
/// leads on to the main menu.
class TxSettingsMigrateAccount : public Component {
public:
    Task OnMigrateAccount() { return ShowAndCloseMenu(VelmorMsgBox::Migration); }
    Task OnMigrateKid() { return ShowAndCloseMenu(VelmorMsgBox::SchoolCatchNewUsers); }

private:
    Task ShowAndCloseMenu(VelmorMsgBox::TobixMessageboxes box);

    SCENE_VALUES(TxSettingsMigrateAccount, Component, OnMigrateAccount, OnMigrateKid)
};
