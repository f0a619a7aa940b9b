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

/// The token is a secret. In a link without "?" it may stand anywhere behind the scheme.
static std::string WithoutToken(const std::string& link) {
    for (const char* end : {"?", "://"})
        if (size_t at = link.find(end); at != link.npos) return link.substr(0, at);
    return "";
}

void ProcessDeepLinkManager::OnDeepLinkActivated(const std::string& link) {
    deeplinkURL = Trim(link);
    Log("Deep Link detected: {}", WithoutToken(deeplinkURL));
    Start(TryToSignIn());
    if (Scenes::ActiveName() == "TxStartup")
        TxStartup::BeginAnew();  // it waits for the link, and then goes on to the menu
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
    if (Scenes::ActiveName() == "TxStartup") co_return;  // it goes there by itself
    co_await Seconds(1);
    if (Scenes::ActiveName() != "TxStartup") TxSceneLoader::instance().CancelScenesAndGoBackToMainMenu();
}

/// Tells the log how a step went.
static bool Tell(bool succeeded, std::string_view step, std::string_view failure) {
    if (succeeded) Log("Deep Link {} - okay", step);
    else LogError("{}{}", failure, TarnukApiExtensions::AllErrorsAsString(TarnukAPI::Instance().Error));
    return succeeded;
}

TaskOf<bool> ProcessDeepLinkManager::SignIn(std::string link) {
    TarnukAPI& client = TarnukAPI::Instance();
    client.ClearError();
    std::vector<std::string> parts = Split(link, '?');
    if (parts.size() != 2) co_return false;
    bool isSignedIn = co_await client.LoginQR(parts[1]);
    if (!Tell(isSignedIn, "Login", "Deep Link Login error: ")) co_return false;
    Log("Deep Link Token Set. Trying to Login.");
    bool hasAccount = co_await client.User->Load();
    if (!Tell(hasAccount, "User Load", "ERROR Deep Link TarnukAPI.Instance.User.Load -> ")) co_return false;
    bool hasChildren = co_await TarnukApiExtensions::LoadSubusersAndAllData();
    co_return Tell(hasChildren, "LoadSubusersAndAllData", "Error Deep Link LoadSubusersAndAllData -> ");
}
