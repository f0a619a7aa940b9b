/*
 * Signs a user in from a link that opens the app. A link present at launch and one that arrives
 * later go through the same handler, which stores it and starts a task. The task shows a popup,
 * runs the client's steps one after another, and goes to the main menu if all of them succeed. Two
 * flags tell whether a try is running and how the last one ended.
 */
#include "app/deep_link.h"
#include "app/message_box.h"
#include "app/scene_loader.h"
#include "backend/child_rules.h"
#include "backend/client.h"
#include "engine/app.h"
#include "engine/data/text.h"
#include "engine/log.h"

COMPONENT(ProcessDeepLinkManager)

void ProcessDeepLinkManager::Began() { object().RunWithoutTimeScale(); }

void ProcessDeepLinkManager::Started() {
    App::LinkOpened.Add(this, &ProcessDeepLinkManager::OnDeepLinkActivated);
    if (!App::LaunchLink().empty()) OnDeepLinkActivated(App::LaunchLink());
}

void ProcessDeepLinkManager::OnDeepLinkActivated(const std::string& link) {
    deeplinkURL = Trim(link);
    Log("Deep Link detected: {}", Split(deeplinkURL, '?')[0]);    // the token behind it is a secret
    Start(TryToSignIn());
}

Task ProcessDeepLinkManager::TryToSignIn() {
    currentlyTryingDeepLinkLogin = true;
    lastLoginWasSuccessfull = false;
    co_await EndOfFrame();
    VelmorMsgBox::Show(VelmorMsgBox::DeepLinkPopup);
    lastLoginWasSuccessfull = co_await SignIn(deeplinkURL);
    currentlyTryingDeepLinkLogin = false;
    deeplinkURL.clear();
    if (!lastLoginWasSuccessfull) co_return;
    Log("Deep Link Login and Load Data successfull. Going to Mainmenu.");
    co_await Seconds(1);
    TxSceneLoader::LoadMainMenu();
}

// `link` is taken by value, so the coroutine keeps its own copy even if another link overwrites
// `deeplinkURL` during a wait.
TaskOf<bool> ProcessDeepLinkManager::SignIn(std::string link) {
    TarnukAPI& client = TarnukAPI::Instance();
    client.ClearError();
    std::vector<std::string> parts = Split(link, '?');
    const char* step = "Login";
    // The login gets what follows the '?'. A link without one splits into a single part and fails
    // here, with no request sent.
    bool isDone = parts.size() == 2 && co_await client.LoginQR(parts[1]);
    // `step` changes before each call, so the error names the step that failed; those after it are
    // skipped.
    if (isDone) step = "User Load", isDone = co_await client.User->Load();
    if (isDone) step = "Load Data", isDone = co_await TarnukApiExtensions::LoadSubusersAndAllData();
    if (!isDone) LogError("Deep Link {} error: {}", step, TarnukApiExtensions::AllErrorsAsString(client.Error));
    co_return isDone;
}
