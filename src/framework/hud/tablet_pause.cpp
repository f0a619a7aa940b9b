#include "framework/hud/tablet_pause.h"
#include "app/scenes/scene_loader.h"
#include "app/utility.h"
#include "engine/app.h"
#include "engine/input/input.h"
#include "engine/log.h"

COMPONENT(TabletPause)

void TabletPause::Created() {
    App::WentToBackground.Add(this, [this] { SetPaused(true); });
    App::CameBack.Add(this, [this] { SetPaused(false); });
}

/// At the start, in the main menu and between two scenes there is nothing to pause.
static bool IsUnderWay() {
    const std::string& scene = Scenes::ActiveName();
    return scene != "TxStartup" && scene != TxSceneLoader::MainMenu() && !TxSceneLoader::instance().IsInTransition();
}

void TabletPause::EveryFrame() {
    if (!Input::WentDown(Key::Escape, this)) return;
    Log("ESCAPE PUSHED");
    SetPaused(!menu->IsShown() && IsUnderWay());
}

void TabletPause::SetPaused(bool pauseStatus) {
    if (pauseStatus != menu->IsShown()) Log(pauseStatus ? "PAUSE" : "RESUME");
    menu->Show(pauseStatus);
}

void TabletPause::OnRestart() {
    Log("ESCAPE MENU -> RELOAD LEVEL");
    SetPaused(false);
    TxUtility::SetTimeScaleAndAudioPitches(1);
    Scenes::Load(Scenes::ActiveName());
}

void TabletPause::OnMainMenu() {
    Log("ESCAPE MENU -> KIDMENU");
    SetPaused(false);
    TxSceneLoader::instance().CancelScenesAndGoBackToMainMenu();
}
