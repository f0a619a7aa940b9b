/*
 * Brings the app from its start to the main menu. Created sets the basics and starts two tasks on
 * the client instead of on this component: the questions to the file server, and SignIn, which
 * holds back until those are answered. SignIn repeats TrySignIn until link, login and account have
 * all gone through in one pass; then it starts the watchdog and opens the menu. BeginAnew runs
 * this second half again without asking the file server.
 */
#include "app/start/startup.h"
#include "app/message_boxes/message_box.h"
#include "app/scenes/event_system.h"
#include "app/scenes/scene_loader.h"
#include "app/settings/build_settings.h"
#include "app/settings/file_server.h"
#include "app/settings/server_toggles.h"
#include "app/start/deep_link.h"
#include "app/start/start_boxes.h"
#include "app/start/watchdog.h"
#include "app/utility.h"
#include "backend/account/login_token.h"
#include "backend/children/child_rules.h"
#include "backend/tracking/log_handler.h"
#include "backend/tracking/tracking.h"
#include "backend/transport/client.h"
#include "engine/clock.h"
#include "engine/data/numbers.h"
#include "engine/drawing/screen.h"
#include "engine/log.h"

COMPONENT(TxStartup)

static bool IsMath() { return TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Ravolin; }

/// What the backend had against the last call.
static std::string Errors() { return TarnukApiExtensions::AllErrorsAsString(TarnukAPI::Instance().Error); }
/// Tells the log how long a step took, and begins to measure the next one.
static void LogTime(std::string_view step, Stopwatch& watch) {
    Log("{} -> {} ms", step, Clock::Milliseconds(watch.Seconds()));
    watch.Restart();
}

void TxStartup::Created() {
    TxUtility::SetTimeScaleAndAudioPitches(1);
    Screen::NeverSleep(300);
    TxEventSystemCleaner::instance();
    VelmorLogHandler::Install();
    // The handle has to be set before BeginAnew, because SignIn waits for this very task to end.
    fileServer = TarnukAPI::Instance().Start(AskFileServer());
    BeginAnew();
}

void TxStartup::BeginAnew() {
    TarnukAPI& client = TarnukAPI::Instance();  // what is left to do is done also when the menu is open
    // Ends a sign-in that is still under way, so that two don't run side by side.
    client.StopTask<&TxStartup::SignIn>();
    client.Start(SignIn());
}

Task TxStartup::SignIn() {
    Stopwatch watch;
    watch.Start();
    // A box of the version check is awaited inside that task, so it holds up the sign-in too. When
    // BeginAnew is called later, the task has long ended and this passes at once.
    co_await Until([] { return !fileServer.IsRunning(); });
    while (!co_await TrySignIn()) co_await Seconds(2);
    // The total holds the wait for the file server and the pauses between attempts as well.
    LogTime("Total time for login", watch);
    TxWatchdog::StartWatchdog();
    TobixTrackingFunctions::TrackUserJourney(TobixTrackingFunctions::AppStart);
    // After a BeginAnew from another scene the user stays where they are; only the start scene
    // goes on to the menu.
    if (Scenes::ActiveName() == "TxStartup") TxSceneLoader::LoadMainMenu();
}

// The order counts: a link may change who is signed in, and the account is loaded for whoever that
// is. After a failed load SignIn comes back here 2 s later, and LogIn then passes at once if the
// client is still signed in.
TaskOf<bool> TxStartup::TrySignIn() {
    try {
        co_await WaitForLink();
        co_await LogIn();
        co_return co_await LoadAccount();
    } catch (const std::exception& error) {
        LogException(error);
        co_return false;
    }
}

// ---- the file server

Task TxStartup::AskFileServer() {
    co_await EndOfFrame();
    co_await EndOfFrame();
    // Runs beside the request for the toggles, so that the two waits overlap. The toggles are read
    // even while a version box is open.
    TaskHandle version = TarnukAPI::Instance().Start(CheckVersionAndServerReachability());
    co_await CheckServerToggles();
    co_await version;
}

Task TxStartup::CheckVersionAndServerReachability() {
    auto text = co_await FileServer::Read("app/versioncheck/version.json");
    auto online = JsonTarnuk::FromJson<CurrentProductVersionData>(text.value_or(""));
    const VelmorSettings* build = VelmorSettings::instance();
    // Without a readable answer or build settings there is nothing to compare: the check ends
    // without a box and the start goes on.
    if (!online || !build) co_return;
    if (online->ServerOffline) co_await VelmorMsgBox::Show(VelmorMsgBox::ServerMaintenance);  // which ends the app

    using UpdateBox = VelmorMessageBoxVersionNumberNotValid;
    UpdateBox::versionApp = build->version().ToString();
    UpdateBox::versionOnline = IsMath() ? online->RavolinVersionAndroid : online->SipunaVersionAndroid;
    Log("VERSION APP: {}   VERSION ONLINE: {}", UpdateBox::versionApp, UpdateBox::versionOnline);
    auto newest = TxSemanticVersion::StringToVersion(UpdateBox::versionOnline);
    // Only an older build gets the box: with 2.4.0 online, 2.3.9 sees it, but 2.4.0 and 2.5.0
    // don't. An online version that can't be parsed brings no box either.
    if (newest && build->version() < *newest) co_await VelmorMsgBox::Show(VelmorMsgBox::VersionNumberNotValid);
}

Task TxStartup::CheckServerToggles() {
    auto text = co_await FileServer::Read("app/servertoggles/servertoggles.json");
    // If nothing readable arrives, the toggles keep the values they had.
    if (auto read = JsonTarnuk::FromJson<TxServerToggles>(text.value_or(""))) serverToggles = *read;
}

// ---- the backend

/// It may sign in as somebody else.
Task TxStartup::WaitForLink() {
    auto& links = ProcessDeepLinkManager::instance();
    if (!links.deepLinkWasSet()) co_return;
    Log("TxStartup waiting for Deep Link Login ...");
    // There is no time limit here: the sign-in goes on once the link manager no longer reports a
    // link.
    co_await Until([&] { return !links.deepLinkWasSet(); });
    Log("TxStartup Continue. LoggedIn: {}", FlagText(TarnukAPI::Instance().LoggedIn()));
}

Task TxStartup::LogIn() {
    auto& client = TarnukAPI::Instance();
    // If this already signs the client in, the loop below isn't entered.
    if (!client.LoggedIn() && TarnukAPI::HasUnfinishedEmailMigration()) co_await client.LoginEmailStatus();
    while (!client.LoggedIn() && !co_await TryLogIn()) co_await Seconds(5);
}

bool TxStartup::IsNewDevice() {
    auto& client = TarnukAPI::Instance();
    // As long as KnowsItsLogin is false the answer is no, even if both tokens are missing;
    // TryLogIn makes no attempt then either.
    return client.KnowsItsLogin() && !client.DeviceToken() && !TxLoginToken::loginToken();
}

// Tries a former login first, and the client's own Login only if there is none or the backend
// refused it. While KnowsItsLogin is false neither call is made, and false comes back.
TaskOf<bool> TxStartup::TryLogIn() {
    auto& client = TarnukAPI::Instance();
    Stopwatch watch;
    watch.Start();
    bool isKnown = client.KnowsItsLogin();
    std::optional<TxLoginToken::Token> former;
    // A device token goes first: with one at hand, the former login isn't looked up at all.
    if (isKnown && !client.DeviceToken()) former = TxLoginToken::loginToken();
    if (former) {
        bool isConverted = co_await client.LoginPassword(former->firstPart, former->secondPart);
        // This restarts the watch, so the time logged for Login below leaves this call out.
        LogTime("TarnukAPI.Instance.LoginPassword", watch);
        if (isConverted) co_return true;
        Log("Convert Quenmark Login error: {}", Errors());
        using enum ErrorTarnuk::Id;
        // Whatever else went wrong may pass: no new account must take the place of this one.
        bool isRefused = client.Error.HasError(loginIdentifierNotFound) || client.Error.HasError(loginWrongPassword);
        // A broken connection, for example, ends the attempt here, and LogIn tries the same former
        // login again after 5 s.
        if (!isRefused) co_return false;
    }
    bool isSignedIn = isKnown && co_await client.Login();
    LogTime("TarnukAPI.Instance.Login", watch);
    if (!isSignedIn) Log("TarnukApi Login error: {}", Errors());
    co_return isSignedIn;
}

// Loads the user first, then the children with their data. Either failure is logged with the
// backend's errors and returned as false, which makes SignIn repeat the whole pass.
TaskOf<bool> TxStartup::LoadAccount() {
    auto& client = TarnukAPI::Instance();
    Stopwatch watch;
    watch.Start();
    if (!co_await client.User->Load()) {
        LogError("ERROR TarnukAPI.Instance.User.Load -> {}", Errors());
        co_return false;
    }
    LogTime("TarnukAPI.Instance.User.Load", watch);
    Log("TarnukAPI.Instance.User.id -> {}", client.User->id);
    if (!co_await TarnukApiExtensions::LoadSubusersAndAllData()) {
        LogError("Error LoadSubusersAndAllData -> {}", Errors());
        co_return false;
    }
    LogTime("TarnukAPI.Instance.Subusers.Load + Data", watch);
    co_return true;
}
