#include "app/start/pause_manager.h"
#include "app/message_boxes/message_box.h"
#include "app/scenes/scene_loader.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/app.h"

COMPONENT(TxPauseManager)

void TxPauseManager::Began() {
    object().RunWithoutTimeScale();
    App::WentToBackground.Add(this, [this] { startedPauseTime = DateTime::FromUnixTime(App::AwaySince()); });
    App::CameBack.Add(this, &TxPauseManager::CameBack);
}

void TxPauseManager::CameBack() {
    int away = int(InSeconds(DateTime::UtcNow() - startedPauseTime));
    bool isStarting = Scenes::ActiveName() == "TxStartup";  // it reads everything anyway
    if (!TarnukAPI::Instance().LoggedIn() || isStarting || away <= maxPausedTimeBeforeReload) return;
    StopTasks();  // it may still be at work since the last rest
    Start(BeginAnew());
}

Task TxPauseManager::BeginAnew() {
    TxSceneLoader& loader = TxSceneLoader::instance();
    if (Scenes::ActiveName() != TxSceneLoader::MainMenu() || loader.IsInTransition()) {
        loader.CancelScenesAndGoBackToMainMenu();
        while (loader.IsInTransition()) co_await NextFrame();
        co_await Seconds(0.5f);
    }
    TarnukAPI& client = TarnukAPI::Instance();
    const Ref<Subusers> children = client.Subusers;
    const std::string menu = TxSceneLoader::MainMenu();
    TaskHandle refresh = Start(client.Refresh());
    co_await VelmorMsgBox::Show(VelmorMsgBox::WaitForProcessToFinish, [refresh] { return !refresh.IsRunning(); });
    TarnukAPI::Refreshed.Raise();
    // Who was taken out of the account must not be left in a box that is open.
    Subuser* chosen = Subusers::ActiveChild();
    bool isChosenTakenOut = chosen && chosen->id && client.Subusers->HasNoMore(chosen->id);
    // The last one was, or the first one has come. Who signs in meanwhile gets to the menu once all is loaded.
    bool isOtherMenu = client.Subusers == children && TxSceneLoader::MainMenu() != menu;
    if (isChosenTakenOut) client.Subusers->UnselectActive();
    if (isChosenTakenOut || isOtherMenu) TxSceneLoader::LoadMainMenu();
}
