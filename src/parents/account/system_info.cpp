/*
 * Gathers account, edition, version, device and children into one text, shows it, and sends it to
 * the helpdesk on request. The text is made once in Started and kept with its layout tags; sending
 * strips them and adds the log as it is at that moment. A toggle switches the debug log and
 * remembers the choice in the preferences.
 */
#include "parents/account/system_info.h"
#include "app/message_boxes/tx_message_box.h"
#include "app/settings/build_settings.h"
#include "app/settings/device.h"
#include "app/texts/texts.h"
#include "backend/account/user.h"
#include "backend/children/subusers.h"
#include "backend/tracking/log_handler.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "engine/drawing/text_layout.h"
#include "engine/storage/preferences.h"
#include "parents/account/helpdesk.h"

COMPONENT(VelmorMessageBoxSysteminfo)

namespace {

constexpr const char* debugLogKey = "DebugLogEnabled";

/// Each child with the number of its games.
std::string GetPlayedDates() {
    Subusers& children = *TarnukAPI::Instance().Subusers;
    // Without children a text of its own stands in the place of the list.
    if (children.Count() == 0) return TextOf("1078");
    std::string list;
    // A child with 12 completed games appears as "name->12". The name passes through TagsAsWords
    // because it lands in a text whose tags set the layout.
    for (int i = 0; i < children.Count(); i++)
        list += fmt::format("{}->{}   ", TagsAsWords(children.Item(i).name),
                            children.Item(i).StatisticsCompletedTrainingGames());
    return list;
}

std::string Information(const User& user) {
    const VelmorSettings& build = *VelmorSettings::instance();
    const std::string& email = user.notificationSettings.email;
    bool isMath = TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Ravolin;
    // The tag pos=35% lines the values up in a second column. An edition other than Ravolin is
    // named Sipuna.
    return fmt::format("<nobr><size=+10><b>{}</b><pos=35%>{}</size></nobr>\n", TextOf("1070"), user.id) +
           fmt::format("<nobr><b>E-Mail</b><pos=35%><nobr>{}\n", email.empty() ? TextOf("1086") : email) +
           fmt::format("<nobr><b>{}</b><pos=35%>Tobix - {}</nobr>\n", TextOf("1073"), isMath ? "Ravolin" : "Sipuna") +
           fmt::format("<nobr><b>{}</b><pos=35%>{} <size=-3>({} / {} / {})</size></nobr>\n", TextOf("1074"),
                       build.version().ToString(), build.gitHash, build.buildDate, ThisDevice::Runtime()) +
           fmt::format("<nobr><b>{}</b><pos=35%>{}</nobr>\n", TextOf("1075"), ThisDevice::OperatingSystem()) +
           fmt::format("<nobr><br><b>{}</b><br>{}</nobr>", TextOf("1076"), GetPlayedDates());
}

}  // namespace

void VelmorMessageBoxSysteminfo::Started() {
    debugLog->Set(Preferences().Int(debugLogKey) == 1);
    const User& user = *TarnukAPI::Instance().User;
    userEmail = user.notificationSettings.email;
    logText = Information(user);
    statusText->Words(logText);
}

void VelmorMessageBoxSysteminfo::OnDebugLogToggle(bool on) {
    // Takes effect at once; the stored 1 or 0 is what Started reads to set the toggle when the box
    // is next opened.
    VelmorLogHandler::enableStandartDebugLog = on;
    Preferences().Set(debugLogKey, int(on));
    Preferences().Save();
}

Task VelmorMessageBoxSysteminfo::SendMailHandler() {
    // Off while the ticket is on its way, so that a second press can't send it twice.
    sendMail->interactable = false;
    co_await TxZendesk::SendToZendesk(fmt::format("Systeminfo  {}  {}", TarnukAPI::Instance().User->id, userEmail),
                                      RemoveTags(logText, "  ") + "\n\nDebugLog:\n\n" +
                                          VelmorLogHandler::GetLogReport());
    // After an error the button works again for another try; after a success it stays off until
    // the box is opened anew.
    sendMail->interactable = TxZendesk::hasError;
    TxMessageBox::ShowGenericMessage(TextOf(TxZendesk::hasError ? "1083" : "1082"), "E-Mail");
}
