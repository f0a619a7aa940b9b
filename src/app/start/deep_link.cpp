/*
 * Takes the link that launched the app and those that arrive later, and signs in with each. A new
 * link stops the run at work and starts `TryToSignIn`, which shows the popup, logs in, loads the
 * account and leads to the main menu. `deeplinkURL` is filled while a run is at work, and the
 * public flags tell the popup how it goes. `hasChangedAccount` outlives a stopped run, so that the
 * next one still loads the account and refreshes the menu, even if its own link fails.
 */
#include "app/start/deep_link.h"
#include "app/message_boxes/message_box.h"
#include "app/scenes/scene_loader.h"
#include "app/start/startup.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/app.h"
#include "engine/data/text.h"
#include "engine/log.h"

COMPONENT(ProcessDeepLinkManager)

void ProcessDeepLinkManager::Began() { object().RunWithoutTimeScale(); }

void ProcessDeepLinkManager::Started() {
    App::LinkOpened.Add(this, &ProcessDeepLinkManager::OnDeepLinkActivated);
    if (!App::LaunchLink().empty()) OnDeepLinkActivated(App::LaunchLink());
}

/// The token is a secret, and in a wrong link it may stand anywhere behind the scheme.
static std::string Scheme(const std::string& link) {
    // A text without "://" yields an empty scheme, so nothing of it gets into the log.
    size_t end = link.find("://");
    return end == link.npos ? "" : link.substr(0, end);
}

void ProcessDeepLinkManager::OnDeepLinkActivated(const std::string& link) {
    deeplinkURL = Trim(link);
    Log("Deep Link detected: {}", Scheme(deeplinkURL));
    // The former run has to end first: it would clear the new `deeplinkURL` when it finishes.
    StopTasks();
    Start(TryToSignIn());
    if (Scenes::ActiveName() == "TxStartup")
        TxStartup::BeginAnew();  // it waits for the link, and then goes on to the menu
}

/// What is thrown counts as a failure.
static TaskOf<bool> Try(TaskOf<bool> step) {
    try {
        // Awaited within the `try`, since this is where the step's exceptions come out. Uncaught,
        // they would keep `TryToSignIn` from taking back its flag.
        co_return co_await std::move(step);
    } catch (const std::exception& error) {
        LogException(error);
        co_return false;
    }
}

Task ProcessDeepLinkManager::TryToSignIn() {
    currentlyTryingDeepLinkLogin = true;
    lastLoginWasSuccessfull = false;
    co_await EndOfFrame();
    VelmorMsgBox::Show(VelmorMsgBox::DeepLinkPopup);
    // Taken right after `Show`, before another box can become the last one spawned.
    // `MayLeaveAccount` needs it during the login.
    box = VelmorMessagebox::lastSpawnedMessageboxGameobject->Get<VelmorMessageBoxDeepLinkPopup>();
    // The login is tried once, but loading is repeated every two seconds until it succeeds,
    // because the device has already changed its account. That holds also for a change made by an
    // earlier link.
    lastLoginWasSuccessfull = co_await Try(SignIn(deeplinkURL));
    while (hasChangedAccount && !co_await Try(LoadAccount())) co_await Seconds(2);
    // This lets the popup show the outcome; the emptied link then lets others sign in again.
    currentlyTryingDeepLinkLogin = false;
    deeplinkURL.clear();
    if (!hasChangedAccount) co_return;
    Log("Deep Link Login and Load Data successfull. Going to Mainmenu.");
    if (Scenes::ActiveName() != "TxStartup") co_await Seconds(1);
    // Cleared after the wait: a newer link that comes within that second stops this task, and its
    // own run must still find the flag. The scene is asked for again, as it may have changed
    // meanwhile.
    hasChangedAccount = false;
    if (Scenes::ActiveName() == "TxStartup") co_return;  // it goes there by itself
    TxSceneLoader::instance().CancelScenesAndGoBackToMainMenu();
}

/// Tells the log how a step went.
static bool Tell(bool succeeded, std::string_view step, std::string_view failure, LogKind kind = LogKind::Error) {
    if (succeeded) Log("Deep Link {} - okay", step);
    else LogAbout("", kind, std::string(failure) + TarnukApiExtensions::AllErrorsAsString(TarnukAPI::Instance().Error));
    return succeeded;
}

TaskOf<bool> ProcessDeepLinkManager::SignIn(std::string link) {
    TarnukAPI& client = TarnukAPI::Instance();
    // Clears old errors, so that what `Tell` logs belongs to this attempt.
    client.ClearError();
    std::vector<std::string> parts = Split(link, '?');
    // Exactly one question mark is accepted; what follows it is the token.
    if (parts.size() != 2) co_return false;
    bool isSignedIn = co_await client.LoginQR(parts[1], [this] { return MayLeaveAccount(); });
    if (!Tell(isSignedIn, "Login", "Deep Link Login error: ", LogKind::Log)) co_return false;
    Log("Deep Link Token Set. Trying to Login.");
    // An assignment, not a comparison: it notes the change and returns true.
    co_return hasChangedAccount = true;
}

/// Only the device's login leads to an account without an address, unless a link has: who plays there would be out of
/// reach.
TaskOf<bool> ProcessDeepLinkManager::MayLeaveAccount() {
    TarnukAPI& client = TarnukAPI::Instance();
    // No question is needed once an earlier link has changed the account, or on a new device where
    // nobody is logged in.
    if (hasChangedAccount || (!client.LoggedIn() && TxStartup::IsNewDevice())) co_return true;
    if (client.LoggedIn() || client.KnowsItsLogin()) {  // else nobody can tell who plays here
        if (!client.LoggedIn() && !co_await TxStartup::TryLogIn()) co_return false;
        // When a step fails, it stays unknown whether the present account can be reached again, so
        // the answer is no without asking.
        if (client.User->id == 0 && !co_await client.User->Load()) co_return false;
        if (TarnukApiExtensions::HasEmail(client.User.Get())) co_return true;
        if (!client.Subusers->IsLoaded() && !co_await client.Subusers->Load()) co_return false;
        // An empty list proves that there are no children only if it is whole. Then nothing is
        // lost, and leaving needs no consent.
        if (client.Subusers->IsWhole() && client.Subusers->Known().empty()) co_return true;
    }
    box->AskFirst();
    // The wait also ends when the box is gone, which counts as a no.
    co_await Until([this] { return !box || box->Answer(); });
    co_return box && box->Answer() == VelmorMessagebox::Ok;
}

TaskOf<bool> ProcessDeepLinkManager::LoadAccount() {
    // If just the children fail to load, the caller's next try loads the user again too.
    bool hasAccount = co_await TarnukAPI::Instance().User->Load();
    if (!Tell(hasAccount, "User Load", "ERROR Deep Link TarnukAPI.Instance.User.Load -> ")) co_return false;
    bool hasChildren = co_await TarnukApiExtensions::LoadSubusersAndAllData();
    co_return Tell(hasChildren, "LoadSubusersAndAllData", "Error Deep Link LoadSubusersAndAllData -> ");
}
