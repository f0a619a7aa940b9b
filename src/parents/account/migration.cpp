/*
 * Signs the device in to an existing account, by password or by a link in a mail, and then loads
 * that account. Migrate is the one task behind the pages: it asks the backend for the kind of
 * account, waits for the matching sign-in and shows the result. The buttons either set a flag that
 * it waits for or stop it.
 */
#include "parents/account/migration.h"
#include "app/scenes/scene_loader.h"
#include "app/settings/build_settings.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/app.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "parents/account/account_steps.h"
#include "parents/app_menu.h"
#include "parents/input_check.h"

COMPONENT(VelmorMessageBoxMigration)
COMPONENT(TxSettingsMigrateAccount)

void VelmorMessageBoxMigration::Started() {
    const MixedRow& typed = Need<VelmorMessageboxCanvas>().parametersFromMessageboxShow;
    if (!typed.empty()) emailEnteredByUser->Words(typed[0].Text());
    OnEnteredEmailChanged();
}

// Trimmed and in small letters, so that the check of the button, the request and the comparison
// with the review address see the same text.
std::string VelmorMessageBoxMigration::emailEnteredByUserSafe() const {
    return LowerCase(Trim(emailEnteredByUser->Words()));
}

void VelmorMessageBoxMigration::OnEnteredEmailChanged() {
    buttonEmailEnteredContinue->interactable = UUIValidator::EmailIsValidNoRegex(emailEnteredByUserSafe());
}

void VelmorMessageBoxMigration::OnEmailEnteredButton() {
    if (!migration.IsRunning()) migration = Start(Migrate(emailEnteredByUserSafe()));
}

Task VelmorMessageBoxMigration::Migrate(std::string address) {
    TarnukAPI& client = TarnukAPI::Instance();
    Show(panelBusy);
    if (!co_await client.LoginGetAccountType(address)) {
        Fail("migration_failed");
        co_return;
    }
    Log("Migration - Login Type : {}", EnumName(client.LastLoginAccountType));
    // The address for store reviews signs in by password whatever its account type, so no mail has
    // to be opened for it.
    bool hasPassword = client.LastLoginAccountType == LoginTypeResponse::AccountType::School ||
                       address == LowerCase(VelmorSettings::instance()->storeReviewEmail);
    TaskOf<bool> signIn = hasPassword ? SignInByPassword(address) : SignInByMail(address);
    // Fail has already shown the reason, so there is nothing left to do.
    if (!co_await std::move(signIn)) co_return;

    Show(panelBusy);  // it can't be closed: the scene below still shows the former account
    if (co_await account::LoadEverything()) Show(panelResultOk);
    else App::Quit();  // the next start loads until it succeeds
}

TaskOf<bool> VelmorMessageBoxMigration::SignInByPassword(std::string address) {
    // Reset before the page appears: after a wrong password the flag is still set and would end
    // the next wait at once, with an empty password.
    passwordEntered = false;
    passwordEnteredByUser->Words("");
    Show(panelEnterPassword);
    co_await Until([this] { return passwordEntered; });
    Show(panelBusy);
    if (co_await TarnukAPI::Instance().LoginPassword(address, passwordEnteredByUser->Words())) co_return true;
    co_return Fail("migration_wrong_password");
}

TaskOf<bool> VelmorMessageBoxMigration::SignInByMail(std::string address) {
    TarnukAPI& client = TarnukAPI::Instance();
    emailPendingText->Words(Fill(TextOf("migration_p5_text"), {address}));
    Show(panelWaitingForEmailResult);
    if (!co_await client.LoginEmail(address)) co_return Fail("migration_failed");
    // Asks every two seconds, until the sign-in is done or the request no longer stands.
    if (co_await account::WaitForMailLogin(2)) co_return true;
    co_return Fail("migration_expired");
}

// Returns false so that a sign-in step can hand it straight on. It reads the client's last error,
// so no other call may come between the failure and this.
bool VelmorMessageBoxMigration::Fail(std::string_view ifRefused) {
    Log("Migration - failed: {}", TarnukApiExtensions::AllErrorsAsString(TarnukAPI::Instance().Error));
    failureResultText->Words(TextOf(account::HadNoAnswer() ? "account_no_answer" : ifRefused));
    Show(panelResultFail);
    return false;
}

void VelmorMessageBoxMigration::OnOtherAddress() {
    // First the tasks, then the request: a Migrate still waiting for the mail could otherwise find
    // the request gone and put its failure page over the address page.
    StopTasks();
    TarnukAPI::CancelMigration();
    Show(panelAddress);
}

void VelmorMessageBoxMigration::OnClose() {
    // Unlike OnOtherAddress this leaves the mail request standing, so the link can still be used
    // at the next start.
    StopTasks();  // nobody is signed in while the box fades
    Need<VelmorMessageboxCanvas>().OnEndMessageBox();
}

void VelmorMessageBoxMigration::OnFinishedMigrationAndReloadLevel() {
    Need<VelmorMessageboxCanvas>().OnEndMessageBox();
    TxSceneLoader::LoadMainMenu();
}

void VelmorMessageBoxMigration::OnStartFacebookLogin() { Log("Signing in by a social network is not implemented."); }

Task TxSettingsMigrateAccount::ShowAndCloseMenu(VelmorMsgBox::TobixMessageboxes box) {
    // The outcome isn't looked at: the menu closes however the box ended.
    co_await VelmorMsgBox::Show(box);
    AppMenu::instance().CloseAll();
}
