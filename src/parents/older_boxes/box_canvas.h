#pragma once
#include "app/message_boxes/tx_message_box.h"
#include "engine/interface/actions.h"

class InputField;

/// What the buttons of a `TxMessageBox` call; it stands beside the box's `VelmorMessageboxCanvas`. Pages go by their
/// numbers, as the box's enumeration has them.
class TxMessageBoxCanvas : public Component {
public:
    void SwitchToBox(int index);
    void InstantSwitchToBox(int index);  // it fades all the same
    void Exit(bool instant);

    // an answer alone does not close the box
    void ResponsePositive() { TxMessageBox::Response = TxMessageBox::Positive; }
    void ResponseNegative() { TxMessageBox::Response = TxMessageBox::Negative; }

    // Both take the address from the page that is seen.
    /// Saves it, and turns to that page. Without an answer it is the page "No Connection", after a refusal the last.
    void CheckMailAndSwitchTo(int index);
    void CheckAccountAndLogin();  // on the pages of `MigrateAccount`
    void OnSignedIn();            // the scene below still shows the former account

    void OnAgb();
    void DialPhoneCall(std::string phoneNumber);

private:
    VelmorMessageboxCanvas& Box() const { return Need<VelmorMessageboxCanvas>(); }
    void ShowPage(int index) { Box().ShowPanel(Box().Panels().at(index)); }
    InputField* FieldWithAddress() const;  // none if what it holds is no address
    Task SaveAddress(Ref<InputField> field, int index);
    Task SignIn(std::string address);

    TaskHandle request;  // one at a time

    SCENE_VALUES(TxMessageBoxCanvas, Component, SwitchToBox, InstantSwitchToBox, Exit, ResponsePositive,
                 ResponseNegative, CheckMailAndSwitchTo, CheckAccountAndLogin, OnSignedIn, OnAgb, DialPhoneCall)
};

/// "FacebookEmail": asks whether the account shall get an address. Who says yes, and then leaves the form with a no, is
/// asked once more.
class TxMessageBoxFacebookAndEmail : public Component {
public:
    void OnClickNoThanks();  // shows what the address is good for; the box stays
    void OnClickCancel();
    void OnClickEmail();

private:
    static Task Workaround(Ref<TxMessageBoxCanvas> question);

    Ref<TxMessageBoxCanvas> msgBox;

    SCENE_VALUES(TxMessageBoxFacebookAndEmail, Component, msgBox, OnClickNoThanks, OnClickCancel, OnClickEmail)
};

/// Does something whenever its object is shown.
class TxMessageBoxFireEventOnShow : public Component {
private:
    void Enabled() override { Run(EventToFire); }

    Actions EventToFire;

    SCENE_VALUES(TxMessageBoxFireEventOnShow, Component, EventToFire)
};

/// Gives the `Sprite` beside it the picture of the edition; that of math is one in German, and one for all others.
class TxMessageBoxImageToggle : public Component {
private:
    void Started() override;

    std::string sipuna, ravolinDe, ravolinEn;

    SCENE_VALUES(TxMessageBoxImageToggle, Component, sipuna, ravolinDe, ravolinEn)
};
