/*
 * Turns the pages of the boxes that ask for an e-mail address, for consent to the terms, and for
 * another child. A handler checks the input, starts a coroutine for the request and passes it to
 * ShowWhileRunning; the coroutine then picks the panel that fits the result. The submit buttons
 * start locked and are opened by the same check that runs again after a failed request. The ways
 * through the address box meet in StartFirstCutscene, whether an address was known, given or
 * declined.
 */
#include "parents/sign_up_boxes.h"
#include "app/resources/asset_bundle.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "flow/game_catalogue.h"
#include "flow/game_manager.h"
#include "parents/account/account_steps.h"

COMPONENT(VelmorMessageBoxEmailGrabber)
COMPONENT(VelmorMessageBoxAcceptAgbs)
COMPONENT(VelmorMessageBoxFbConnect)
COMPONENT(VelmorMessageBoxAddChild)

static void CreateChild() { TxGameManager::StartGame(TxGames::GetScenesForSceneChain(TxGames::TxKidCreate, false)); }

// ---- the address

void VelmorMessageBoxEmailGrabber::Started() {
    submitEmailButton->interactable = false;
    if (!TarnukApiExtensions::HasEmail(TarnukAPI::Instance().User.Get())) return;
    messageboxCanvas->ShowPanel(nullptr);  // there is nothing to ask
    StartFirstCutscene();
}

// In "ParentalInfoScene" the box stays open on the page that hands over to the child, and
// OnStartChild closes it later. Anywhere else it answers yes and closes at once.
void VelmorMessageBoxEmailGrabber::StartFirstCutscene() {
    if (Scenes::ActiveName() == "ParentalInfoScene") return messageboxCanvas->ShowPanel(childsTurnPanel.Get());
    messageboxCanvas->OnResponseOkYes();
    messageboxCanvas->OnEndMessageBox();
}

void VelmorMessageBoxEmailGrabber::OnStartChild() {
    // Asked at the press and not in Started, so that children who arrived in between lead to the
    // main menu instead of a second creation.
    bool isFirst = TarnukAPI::Instance().Subusers->Known().empty();  // some may have come while the parents were busy
    if (isFirst) CreateChild();
    else TxAssetBundle::LoadScene("TxMainMenu");
    messageboxCanvas->OnEndMessageBox();
}

void VelmorMessageBoxEmailGrabber::OnCheckValidEmail() {
    submitEmailButton->interactable = uuiv.ValidateRegisterEmail(*inputField);
}

void VelmorMessageBoxEmailGrabber::OnClickEmail() {
    // A second press while a request is running is dropped, and the address is checked again here,
    // not just by the state of the button.
    if (sending.IsRunning() || !uuiv.ValidateRegisterEmail(*inputField)) return;
    sending = Start(SendEmail());
    account::ShowWhileRunning(*this, sending);
}

Task VelmorMessageBoxEmailGrabber::SendEmail() {
    emailGrabberPanel->Group().interactable = false;
    std::string address = Trim(inputField->Words());
    // Without a news toggle the second argument is false; the pointer is tested before it is read.
    if (!co_await account::SaveAddress(address, newsToggle && newsToggle->IsSet())) {
        ShowErrorMessagebox(address);
        co_return;
    }
    emailPendingText->Words(Fill(TextOf("prekid_email_result07_text_01"), {address}));
    messageboxCanvas->ShowPanel(emailPendingPanel.Get());
}

static void LogLogin(const std::string& text) {
    Log("<color=green>LOGIN</color> {} - {}", DateTime::Now().Text("HH:mm:ss"), text);
}

// Takes the reason from the client's Error, which the failed SaveAddress leaves behind. A
// duplicate address gets its own text and the way to sign in; any other error gets the general
// text.
void VelmorMessageBoxEmailGrabber::ShowErrorMessagebox(const std::string& address) {
    const BaseResponse& error = TarnukAPI::Instance().Error;
    LogLogin("Ein Fehler ist aufgetreten! Die Email konnte nicht versendet werden.");
    LogLogin("ERROR: " + TarnukApiExtensions::AllErrorsAsString(error));
    bool belongsToOthers = error.HasError(ErrorTarnuk::userDuplicateEmail);
    // Noted before OnCheckValidEmail below, so that the validator judges the field with this
    // address on record.
    if (belongsToOthers) uuiv.lastAlreadyExistingRegisterEmail = address;
    // Also called with false, which takes away an offer left from an earlier attempt.
    if (signInInstead) signInInstead->Show(belongsToOthers);
    OnCheckValidEmail();
    errorMessageTextField->Words(
        Replace(TextOf(belongsToOthers ? "email_taken" : "email_not_saved"), "[EMAIL_REPLACEMENT]", address));
    messageboxCanvas->ShowPanel(loginErrorPanel.Get());
}

void VelmorMessageBoxEmailGrabber::OnClickedDontWantEmail() { StartFirstCutscene(); }

Task VelmorMessageBoxEmailGrabber::OnClickAfterEmailLogin() {
    // Waits until the terms box is done. Its answer isn't looked at, so the flow goes on either
    // way.
    co_await VelmorMsgBox::Show(VelmorMsgBox::AcceptAgbs);
    StartFirstCutscene();
}

void VelmorMessageBoxEmailGrabber::OnSignInInstead() {
    VelmorMsgBox::Show(VelmorMsgBox::Migration, {}, {Trim(inputField->Words())});
}

// ---- the terms

void VelmorMessageBoxAcceptAgbs::OnCheckAgbAndPrivacyToggles() {
    submitFormButton->interactable = agbToggle->IsSet() && privacyToggle->IsSet();
}

void VelmorMessageBoxAcceptAgbs::OnSubmitForm() {
    // Locked at once against a second submission. Accept unlocks it after a failure; after a
    // success the box closes.
    submitFormButton->interactable = false;
    account::ShowWhileRunning(*this, Start(Accept()));
}

Task VelmorMessageBoxAcceptAgbs::Accept() {
    if (co_await TarnukAPI::Instance().User->AcceptTermsAndPrivacy()) {
        messageboxCanvas->OnEndMessageBoxInstant();
        co_return;
    }
    // Goes by the toggles as they are now: if one was cleared meanwhile, the button stays locked.
    OnCheckAgbAndPrivacyToggles();
    messageboxCanvas->ShowPanel(errorPanel.Get());
}

// ---- another child

void VelmorMessageBoxAddChild::Started() {
    auto& client = TarnukAPI::Instance();
    int own = 0;
    // Each child that no school manages adds 1. With room for 3, an account with 2 own children
    // and 4 of a school counts 2 and may add one.
    for (int i = 0; i < client.Subusers->Count(); i++)
        own += !TxSchool::subuserIsSchoolManaged(&client.Subusers->Item(i));
    bool hasRoom = own < client.User->accountSettings.maxSubuserCount;
    messageboxCanvas->ShowPanel(hasRoom ? panelAddChildPossible.Get() : panelAddChildImpossible.Get());
}

void VelmorMessageBoxAddChild::OnAddKid() {
    // Comes before the creation scene, so that it doesn't start with the previous child still
    // selected.
    TarnukAPI::Instance().Subusers->UnselectActive();
    CreateChild();
}
