/*
 * Drives the developers' menu that lies over the scenes, with its log and its buttons. Began hides
 * it and listens for swipes and log messages; a swipe up or an exception opens it for a
 * developer's account. AddLog only stores a message and sets a flag, from which LateFrame renders
 * the text while the menu can be seen. Buttons that change the account or a child first ask
 * IsSignedIn, HasChildren or SelectedChild, which log why when they refuse.
 */
#include "devtools/overlay.h"
#include "app/settings/build_settings.h"
#include "backend/children/child_rules.h"
#include "backend/tracking/log_handler.h"
#include "backend/transport/client.h"
#include "devtools/autopilot_result.h"
#include "devtools/self_test.h"
#include "engine/app.h"
#include "engine/data/text.h"
#include "engine/interface/widgets.h"
#include "engine/storage/preferences.h"
#include "flow/game_catalogue.h"
#include "framework/coaching/coaching_manager.h"
#include <numeric>
#include <ranges>

COMPONENT(TxDeveloperMode)

namespace {

constexpr size_t mostLogs = 100;
constexpr int badges = 60;

// Takes the value after the change: a flag that has just become true gives "TRUE (was false)".
const char* Flipped(bool now) { return now ? "TRUE (was false)" : "FALSE (was true)"; }

std::string AccountAndChildren(const User& user, const Subusers& children) {
    std::string text = fmt::format("USER ID: {}\n<size=30>", user.id);
    for (int i = 0; i < children.Count(); i++) {
        const Subuser& child = children.Item(i);
        text += fmt::format("{} id:{} ", child.name, child.id);
        if (TxSchool::subuserIsSchoolManaged(&child)) text += "<color=green>SCHOOL</color>  ";
        if (child.developer) text += "<color=red>DEV</color> ";
        text += "\n";
    }
    return text;
}

}  // namespace

void TxDeveloperMode::Began() {
    object().RunWithoutTimeScale();
    SwipeManager::autoDetectSwipes = true;
    SwipeManager::OnSwipeDetected.Add(this, &TxDeveloperMode::SwipeManager_OnSwipeDetected);
    VelmorLogHandler::OnException.Add(this, &TxDeveloperMode::VelmorLogHandler_OnException);
    VelmorLogHandler::OnLogMessage.Add(this, &TxDeveloperMode::VelmorLogHandler_OnLogMessage);
    canvas->Hide();
    goQuickLoginButtons->Hide();
}

// ---- opening and closing

bool TxDeveloperMode::userIsDeveloper() {
    TarnukAPI* client = TarnukAPI::IfThere();
    return client && client->LoggedIn() && client->User->accountSettings.developer;
}

// Closing is open to everyone, but opening needs a developer's account. In "TherapistMenu" swipes
// do neither.
void TxDeveloperMode::SwipeManager_OnSwipeDetected(Swipe direction, Vec2) {
    if (Scenes::ActiveName() == "TherapistMenu") return;
    if (direction == Swipe::Down) ShowDebugControl(false);
    if (direction == Swipe::Up && userIsDeveloper()) ShowDebugControl(true);
}

void TxDeveloperMode::ShowDebugControl(bool show) {
    TxAutopilot* autopilot = TxAutopilot::IfThere();
    if (show && autopilot && autopilot->IsRunning()) return;  // it would stand in its finger's way
    TarnukAPI& client = TarnukAPI::Instance();
    // The text is renewed only when the menu opens with someone logged in; otherwise the former
    // words stay.
    if (show && client.LoggedIn()) textUserId->Words(AccountAndChildren(*client.User, *client.Subusers));
    canvas->Show(show);
}

// ---- the log

void TxDeveloperMode::VelmorLogHandler_OnException(const std::string& message) {
    // The message is kept in any case, also for other accounts and when a running autopilot keeps
    // the menu shut.
    if (userIsDeveloper()) ShowDebugControl(true);
    AddLog(message, LogMessage::Exception);
}

void TxDeveloperMode::AddLog(std::string message, LogMessage::Type type) {
    logs.push_back({DateTime::Now(), type, std::move(message)});
    // The oldest goes first: the 101st message pushes out the first.
    if (logs.size() > mostLogs) logs.pop_front();
    hasNewLogs = true;
}

void TxDeveloperMode::LateFrame() {
    // The order of the two conditions matters: while the menu is hidden the flag isn't touched, so
    // messages that come meanwhile are rendered once it opens.
    if (canvas->IsActive() && std::exchange(hasNewLogs, false)) RenderLog();
}

void TxDeveloperMode::RenderLog() {
    std::string text;
    // The newest message stands at the top, though the queue holds the oldest first.
    for (const LogMessage& entry : logs | std::views::reverse) {
        bool isException = entry.type == LogMessage::Exception;
        std::string line =
            fmt::format("{}<indent=8%>{}</indent><indent=12%>{}</indent>\n", entry.dt.Text(DatePattern::Time),
                        isException ? "<b>!</b>" : "<color=#7ED8C8>•</color>", entry.message);
        text += isException ? "<color=\"red\">" + line + "</color>" : line;
    }
    textLog->Words(text);
}

// The type Exception makes these notes red. They go straight to AddLog and not through the handler
// for exceptions, so they don't open the menu.
void TxDeveloperMode::LogNotLoggedIn() { AddLog("TarnukAPI not ready / User not logged in.", LogMessage::Exception); }
void TxDeveloperMode::LogNoKidSelected() {
    AddLog("You need to select a kid first. Go into cutscene / garden / badgebook / etc. and try again.",
           LogMessage::Exception);
}
void TxDeveloperMode::LogNotYetImplemented() { AddLog("Not yet implemented. Sorry bro!", LogMessage::Exception); }

// Tells whether someone is logged in, and leaves a note in the log if not. Callers need only
// return.
bool TxDeveloperMode::IsSignedIn() {
    if (!TarnukAPI::Instance().LoggedIn()) LogNotLoggedIn();
    return TarnukAPI::Instance().LoggedIn();
}

bool TxDeveloperMode::HasChildren() {
    bool has = TarnukAPI::Instance().LoggedIn() && TarnukAPI::Instance().Subusers;
    if (!has) LogNoKidSelected();
    return has;
}

// Gives null, with a note in the log, when nobody is logged in or no child is active. Callers must
// check for null before they use the child.
Subuser* TxDeveloperMode::SelectedChild() {
    Subuser* child = TarnukAPI::Instance().LoggedIn() ? Subusers::ActiveChild() : nullptr;
    if (!child) LogNoKidSelected();
    return child;
}

// ---- the app

void TxDeveloperMode::OnClearLog() {
    logs.clear();
    // This new entry also sets the flag for rendering; without it the old text would stay on the
    // screen.
    AddLog("Log cleared.");
}

void TxDeveloperMode::OnReloadScene() {
    Scenes::Load(Scenes::ActiveName());
    AddLog("Logs cleared.");
}

void TxDeveloperMode::OnShowLastAutoPilotResult() { TxAutopilot::instance().Need<TxAutopilotResult>().ShowAgain(); }

void TxDeveloperMode::OnDeleteCoachingTriggers() {
    if (HasChildren()) TxCoachingManager::instance().DeleteCoachingTriggers();
}

void TxDeveloperMode::OnClearPlayerPrefs() {
    TarnukAPI::Instance().RemoveAccountFromDevice();
    Preferences().DeleteAll();
    // The deletion is saved before the app quits, so that the next start finds it done.
    Preferences().Save();
    App::Quit();
}

Task TxDeveloperMode::TestTobixSerialization() {
    Ref<Subusers> children = TarnukAPI::Instance().Subusers;
    if (!children || children->Count() == 0) co_return LogNoKidSelected();
    AddLog("Testing Tobix Serilization and Sending for kid " + children->Item(0).name + "...");
    bool wasSent = co_await TxDeveloperModeTobixErrorTest::GenerateRandomTobixTestAndSerializeAndDeserialize();
    // Success needs both: the data was sent, and the test has set no error.
    AddLog(wasSent && !TxDeveloperModeTobixErrorTest::error ? "Result: Success" : "Result: <color=red>FAILED!</color>");
}

// ---- the account

void TxDeveloperMode::OnQuickLogin() {
    // The first click also makes the buttons, later ones only show or hide them.
    goQuickLoginButtons->Show(!goQuickLoginButtons->IsActive());
    // The template is destroyed once the buttons are made, so this check keeps later clicks from
    // making them twice. Without settings there are no logins to offer.
    if (!quickButtonsTemplate || !VelmorSettings::instance()) return;
    for (const auto& login : VelmorSettings::instance()->quickLogins) {
        Object& button = Copy(*quickButtonsTemplate, quickButtonsTemplate->Parent());
        button.name = login.label;
        button.GetBelow<Text>(Hidden::Included)->Words(login.label);
        button.Need<Button>().clicked.Add(this, [this, who = login.label] { QuickLogin(who); });
    }
    DestroyNow(quickButtonsTemplate.Get());
}

// Looks the login up by its label at the click, and hands its link to the listeners of
// App::LinkOpened, as for a link that was opened. Of two logins with the same label the first is
// taken.
void TxDeveloperMode::QuickLogin(const std::string& who) {
    const auto& logins = VelmorSettings::instance()->quickLogins;
    auto login = std::ranges::find(logins, who, &VelmorSettings::QuickLogin::label);
    if (login == logins.end()) return LogError("Could not find quicklogin user: {}", who);
    App::LinkOpened.Raise(login->link);
}

void TxDeveloperMode::OnToggleTherapist() {
    if (!IsSignedIn()) return;
    // A reference, so the change reaches the account's settings in memory; nothing here saves it.
    bool& therapist = TarnukAPI::Instance().User->accountSettings.therapist;
    therapist = !therapist;
    AddLog(fmt::format("TEMPORARILY (until next login) set therapist flag to {}", Flipped(therapist)));
}

void TxDeveloperMode::OnToggleSipunaStudie() {
    if (!IsSignedIn()) return;
    using enum AccountSettings::UserAccountTypes;
    User& user = *TarnukAPI::Instance().User;
    auto& type = user.accountSettings.UserAccountType;
    // Default becomes SipunaEvaluation, and every other type becomes Default. An account of a
    // third type therefore doesn't get it back with a second click.
    auto before = std::exchange(type, type == Default ? SipunaEvaluation : Default);
    // The settings hold the type twice, as an enum and as its name; both must change together
    // before the account is saved.
    user.accountSettings.accountType = EnumName(type);
    AddLog(fmt::format("User account type is now: {} (was {} before)", EnumName(type), EnumName(before)));
    user.Start(user.SaveAndWaitForSaveToFinish());
}

void TxDeveloperMode::OnSetAllKidsPlayable() {
    if (!HasChildren()) return;
    Subusers& children = *TarnukAPI::Instance().Subusers;
    for (int i = 0; i < children.Count(); i++) {
        // With yesterday as the last day played, today still counts as open; the games left over
        // from an earlier day go as well.
        children.Item(i).LastPlayedDate(DateTime::Today() - std::chrono::days(1));
        children.Item(i).GamesToPlay().clear();
    }
}

// ---- the selected child

void TxDeveloperMode::OnToggleKidDeveloper() {
    Subuser* child = SelectedChild();
    if (!child) return;
    child->developer = !child->developer;
    child->Save();
    AddLog(fmt::format("Kid ({}) developer flag set to {}", child->name, Flipped(child->developer)));
}

void TxDeveloperMode::OnEnableAllBadges() {
    Subuser* child = SelectedChild();
    if (!child) return;
    child->badgeList.resize(badges);
    // Replaces whatever the list held by the numbers 1 to 60 in order, so earlier badges leave
    // neither gaps nor doubles.
    std::iota(child->badgeList.begin(), child->badgeList.end(), 1);
    child->Save();
    AddLog(fmt::format("Kid ({}) enabled badges 1 to {}", child->name, badges));
}

void TxDeveloperMode::OnSetAllGamesToMax() {
    Subuser* child = SelectedChild();
    if (!child) return;
    std::vector<std::string> levels;
    // Only games of this edition are changed. Each adds its scene and its own greatest level to
    // the line for the log, such as "Game->12".
    for (const TxGamesDefinition& game : TxGames::GamesOfEdition()) {
        game.SetLevelForUser(game.maxLevel);
        levels.push_back(fmt::format("{}->{}", game.sceneName, game.maxLevel));
    }
    child->Save();
    AddLog(fmt::format("Set all game levels for ({}) to max. ({})", child->name, Join(levels, ", ")));
}

void TxDeveloperMode::OnSetAllGamesTo1() {
    Subuser* child = SelectedChild();
    if (!child) return;
    // The levels are set one by one, and the child is saved once after the last.
    for (const TxGamesDefinition& game : TxGames::GamesOfEdition()) game.SetLevelForUser(1);
    child->Save();
    AddLog(fmt::format("Set all game levels for ({}) to 1.", child->name));
}

void TxDeveloperMode::OnAdd100Coins() {
    Subuser* child = SelectedChild();
    if (!child) return;
    // The new sum is worked out before it is stored, and exchange returns the old one: with 250
    // coins, before is 250 and gold becomes 350.
    int before = std::exchange(child->gold, child->gold + 100);
    child->Save();
    AddLog(
        fmt::format("Added 100 gold for ({}). Total gold now: {} (was {} before)", child->name, child->gold, before));
}
