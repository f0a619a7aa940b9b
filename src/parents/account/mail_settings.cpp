/*
 * Fills a form from the account's notification settings and saves what was entered. Started keeps
 * two snapshots, the account's settings and what the fields made of them, and TakeOver compares
 * against both when saving. Save runs as one task through consent, busy page and result, and the
 * account's settings are touched only after consent to the copies was given and accepted by the
 * backend.
 */
#include "parents/account/mail_settings.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "backend/account/user.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "parents/input_check.h"

COMPONENT(VelmorMessageBoxEmailNotificationSettings)

static bool IsValidEmail(std::string_view text) { return UUIValidator::EmailIsValidNoRegex(text); }

void VelmorMessageBoxEmailNotificationSettings::Started() {
    const NotificationSettings& settings = TarnukAPI::Instance().User->notificationSettings;
    before = settings;
    news->Set(settings.news);
    training->Set(settings.training);
    progressTest->Set(settings.progressTest);
    screener->Set(settings.screener);
    emailUser->Words(settings.email);
    std::string language = settings.emailLanguage.empty() ? LocalizationManager::Language() : settings.emailLanguage;
    // With a language other than these two neither toggle is set here, and WriteInto then reads it
    // as "EN".
    emailUserLanguageGerman->Set(EqualIgnoringCase(language, "DE"));
    emailUserLanguageEnglish->Set(EqualIgnoringCase(language, "EN"));
    emailTeacher->Words(Join(settings.bccEmails, ";"));
    // Read back from the fields and not copied from the settings, because WriteInto trims and
    // fills in values. Otherwise such differences would look like changes by the user.
    WriteInto(shown);
    OnEnteredEmailChanged();
}

/// With ";" between them.
static std::vector<std::string> Addresses(const std::string& typed) {
    std::vector<std::string> addresses = Split(typed, ';');
    for (std::string& each : addresses) each = Trim(each);
    return addresses;
}

/// There are no copies of mails to nobody.
void VelmorMessageBoxEmailNotificationSettings::EveryFrame() {
    emailTeacher->interactable = IsValidEmail(emailUser->Words());
    if (!emailTeacher->interactable && !emailTeacher->Words().empty()) emailTeacher->Words("");
}

bool VelmorMessageBoxEmailNotificationSettings::CheckMailSettings() const {
    const std::string& copies = emailTeacher->Words();
    // One bad address among the copies is enough to keep the save button off; no copies at all are
    // fine.
    return IsValidEmail(emailUser->Words()) && (copies.empty() || std::ranges::all_of(Addresses(copies), IsValidEmail));
}

void VelmorMessageBoxEmailNotificationSettings::SaveEmailSettings() {
    // A second press while a save is under way does nothing.
    if (!saving.IsRunning()) saving = Start(Save());
}

Task VelmorMessageBoxEmailNotificationSettings::Save() {
    TarnukAPI& client = TarnukAPI::Instance();
    bool hasCopies = !emailTeacher->Words().empty();
    if (hasCopies && !co_await AskForConsent()) co_return Need<VelmorMessageboxCanvas>().OnEndMessageBox();

    Show(busyMessageboxPanel);
    if (hasCopies && !co_await client.User->AcceptCustomTerms("bcc disclaimer"))
        co_return ShowError("ENS_SETTINGS_ERROR_CONTENT");
    // Comes after both exits above, so a declined consent or a failed acceptance leaves the
    // settings as they were.
    TakeOver(client.User->notificationSettings);
    if (co_await client.User->SaveAndWaitForSaveToFinish()) co_return Show(successMessageboxPanel);

    bool belongsToOthers = client.Error.HasError(ErrorTarnuk::userDuplicateEmail);
    // The refused address gives way to the one the account holds after the failed save.
    if (belongsToOthers) emailUser->Words(client.User->notificationSettings.email);
    ShowError(belongsToOthers ? "ENS_SETTINGS_ERROR_DUPLICATE_EMAIL" : "ENS_SETTINGS_ERROR_CONTENT");
}

TaskOf<bool> VelmorMessageBoxEmailNotificationSettings::AskForConsent() {
    std::string question = TextOf("mails_consent");
    bccDisclaimer->Words(Fill(question, {emailUser->Words(), emailTeacher->Words()}));
    // Must happen before the wait: on a second save the answer from the first would otherwise end
    // it at once.
    userAcceptedBccDisclaimer.reset();
    Show(bccEmailAlertPanel);
    co_await Until([this] { return userAcceptedBccDisclaimer.has_value(); });
    co_return *userAcceptedBccDisclaimer;
}

void VelmorMessageBoxEmailNotificationSettings::WriteInto(NotificationSettings& settings) const {
    settings.news = news->IsSet();
    settings.training = training->IsSet();
    settings.progressTest = progressTest->IsSet();
    settings.screener = screener->IsSet();
    settings.inactivity = false;  // we remind nobody
    settings.emailLanguage = emailUserLanguageGerman->IsSet() ? "DE" : "EN";
    settings.bccEmails = Addresses(emailTeacher->Words());
    settings.email = Trim(emailUser->Words());
}

/// What has changed elsewhere since the box was filled stays, unless it was changed here, too.
void VelmorMessageBoxEmailNotificationSettings::TakeOver(NotificationSettings& settings) const {
    // A member added to NotificationSettings has to be written by WriteInto, too, or its default
    // would replace the account's value here.
    NotificationSettings entered;
    WriteInto(entered);
    boost::mp11::mp_for_each<MembersOf<NotificationSettings>>([&](auto member) {
        auto value = member.pointer;
        bool isAsBefore = settings.*value == before.*value;
        // Say the address was "a" when the box was filled and has become "b" elsewhere. If the
        // field still says "a", entered equals shown and "b" stays; if "c" was typed, "c" wins.
        // Without a change elsewhere the entered value is taken.
        if (isAsBefore || entered.*value != shown.*value) settings.*value = entered.*value;
    });
}

void VelmorMessageBoxEmailNotificationSettings::ShowError(std::string_view text) {
    errorMessage->Words(TextOf(text));
    Show(errorMessageboxPanel);
}
