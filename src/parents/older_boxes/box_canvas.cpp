/*
 * Carries out what the buttons of a message box ask for: turning pages, closing, saving an address
 * or signing in by mail. Both address jobs first look for a valid field on the page in view, then
 * run as a task kept in request, which blocks a second one meanwhile. The tasks turn to a page
 * that tells how it went, except that failed loading after the login quits the app. Answers go
 * into TxMessageBox::Response, to be read once the box has closed.
 */
#include "parents/older_boxes/box_canvas.h"
#include "app/scenes/scene_loader.h"
#include "app/settings/build_settings.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/app.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/storage/preferences.h"
#include "parents/account/account_steps.h"
#include "parents/app_menu.h"
#include "parents/input_check.h"
#include "parents/menu_buttons.h"

COMPONENT(TxMessageBoxCanvas)
COMPONENT(TxMessageBoxFacebookAndEmail)
COMPONENT(TxMessageBoxFireEventOnShow)
COMPONENT(TxMessageBoxImageToggle)

void TxMessageBoxCanvas::SwitchToBox(int index) {
    if (VelmorSettings::IsDebugBuild()) Log("Switching to panel{}", index);
    ShowPage(index);
}

void TxMessageBoxCanvas::InstantSwitchToBox(int index) {
    if (VelmorSettings::IsDebugBuild()) Log("Instant switching to panel{}", index);
    ShowPage(index);
}

void TxMessageBoxCanvas::Exit(bool instant) {
    if (VelmorSettings::IsDebugBuild()) Log("Exit (intant: {})", instant ? "True" : "False");
    Box().OnEndMessageBox();
    // Without instant, the object stays and its end is left to the box.
    if (instant) Destroy(&object());
}

void TxMessageBoxCanvas::OnAgb() { TxSettingsMenuOpenAGB::OnClickOpenAGB(); }
void TxMessageBoxCanvas::DialPhoneCall(std::string phoneNumber) { App::OpenAddress("tel://" + phoneNumber); }

// ---- addresses

InputField* TxMessageBoxCanvas::FieldWithAddress() const {
    for (VelmorMessageboxPanel* page : Box().Panels()) {
        auto* field = page->object().GetBelow<InputField>();
        // Several pages may have a field, so the group decides which page is in view. It is asked
        // before the check, which would otherwise also tint fields that nobody sees.
        if (field && page->Group().interactable && UUIValidator().ValidateRegisterEmail(*field)) return field;
    }
    return nullptr;
}

void TxMessageBoxCanvas::CheckMailAndSwitchTo(int index) {
    InputField* field = request.IsRunning() ? nullptr : FieldWithAddress();
    if (!field) return;
    // Set before the backend has answered, so it stays positive after a refusal too.
    ResponsePositive();
    request = Start(SaveAddress(field, index));
    account::ShowWhileRunning(*this, request);
}

Task TxMessageBoxCanvas::SaveAddress(Ref<InputField> field, int index) {
    TarnukAPI& client = TarnukAPI::Instance();
    std::string address = Trim(field->Words());
    if (co_await account::SaveAddress(address, client.User->notificationSettings.news)) {
        SwitchToBox(index);
    } else if (account::HadNoAnswer()) {
        if (VelmorSettings::IsDebugBuild()) Log("Kein WIFI & mobile daten aktiviert.");
        Box().OnShowPanel(object().Child("No Connection")->Need<VelmorMessageboxPanel>());
    } else {
        Log("Email could not be set. Email: {}  Message: {}", address,
            TarnukApiExtensions::AllErrorsAsString(client.Error));
        // The form of the address was right, so the field goes back to neutral although the
        // backend refused it.
        UUIValidator::SetValidationStatus(*field, UUIValidator::Neutral);
        Box().ShowPanel(Box().Panels().back());
    }
}

void TxMessageBoxCanvas::CheckAccountAndLogin() {
    if (request.IsRunning()) return;
    if (InputField* field = FieldWithAddress()) request = Start(SignIn(Trim(field->Words())));
}

Task TxMessageBoxCanvas::SignIn(std::string address) {
    using enum TxMessageBox::MigrateAccount;
    constexpr float pause = 5;
    auto show = [this](TxMessageBox::MigrateAccount page) { SwitchToBox(int(page)); };

    if (!co_await TarnukAPI::Instance().LoginEmail(address)) co_return show(NoConnection);
    show(StartLoginProgress);
    if (!co_await account::WaitForMailLogin(pause)) co_return show(LoginProcessFailed);
    // Remembered only after the login went through, so an address that failed is not kept.
    Preferences().Set("LastLoginEmailUsed", address);

    Box().ShowPanel(nullptr);  // it can't be closed while the account is half there
    if (co_await account::LoadEverything()) show(LoginProcessComplete);
    else App::Quit();  // the next start loads until it succeeds
}

void TxMessageBoxCanvas::OnSignedIn() {
    Exit(false);
    TxSceneLoader::LoadMainMenu();
}

// ---- the question before the address

void TxMessageBoxFacebookAndEmail::OnClickNoThanks() {
    OpenWebPage(VelmorSettings::instance()->emailArticleAddress);
    msgBox->ResponseNegative();
}

void TxMessageBoxFacebookAndEmail::OnClickCancel() {
    msgBox->ResponsePositive();
    msgBox->Exit(true);
}

void TxMessageBoxFacebookAndEmail::OnClickEmail() {
    AppMenu::instance().Start(Workaround(msgBox));  // the menu outlives this box
    OnClickCancel();
}

// Static and given the question as a reference, as it goes on after that box is destroyed. The
// reference then turns empty, which ends the loop, so the form opens only when the old box is
// gone. A no in the form brings the question back; any other answer ends the task.
Task TxMessageBoxFacebookAndEmail::Workaround(Ref<TxMessageBoxCanvas> question) {
    while (question) co_await NextFrame();
    co_await TxMessageBox::Show(TxMessageBox::EmailNew::Email);
    // Response is shared by all these boxes, so it is read right after the form closes, before
    // another box can set it.
    if (TxMessageBox::Response == TxMessageBox::Negative)
        co_await TxMessageBox::Show(TxMessageBox::FacebookEmail::FacebookMailQuestion);
}

void TxMessageBoxImageToggle::Started() {
    // The edition goes first: Sipuna has one picture whatever the language.
    if (TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Sipuna) return Need<Sprite>().Show(sipuna);
    Need<Sprite>().Show(LocManTextManager::currentLanguageShortPrefix() == "de" ? ravolinDe : ravolinEn);
}
