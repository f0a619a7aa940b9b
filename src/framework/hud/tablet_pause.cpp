/*
 * Opens and closes one pause menu in answer to the back key, the app's events and the menu's own
 * buttons. All of them go through `SetPaused`, which also fits the restart button and the spoken
 * text to the current scene. Only the first instance registers for events; a later one removes
 * itself before that.
 */
#include "framework/hud/tablet_pause.h"
#include "app/scenes/scene_loader.h"
#include "app/scenes/scene_restart.h"
#include "app/utility.h"
#include "engine/app.h"
#include "engine/assets/assets.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/sound/sound.h"

COMPONENT(TabletPause)

void TabletPause::Created() {
    static Ref<TabletPause> there;
    if (there && there != this) {
        Log("Menu already exists. SELFDESTRUCT NOW.");
        object().Hide();
        return Destroy(&object());
    }
    there = this;
    App::WentToBackground.Add(this, [this] { SetPaused(true); });
    App::CameBack.Add(this, [this] { SetPaused(false); });
    App::LinkOpened.Add(this, [this](auto&) { SetPaused(false); });  // its box would lie below
    Scenes::Loaded.Add(this, [this](auto&) {
        // A menu left open would otherwise cover and freeze the new scene.
        if (menu->IsShown()) SetPaused(false);
    });
}

/// At the start, in the menus and between two scenes there is nothing to pause.
static bool IsUnderWay() {
    const std::string& scene = Scenes::ActiveName();
    bool isMenu = scene == "TxStartup" || scene == "TherapistMenu" || scene == TxSceneLoader::MainMenu();
    return !isMenu && !TxSceneLoader::instance().IsInTransition();
}

void TabletPause::EveryFrame() {
    if (!Input::WentDown(Key::Escape, this)) return;
    Log("ESCAPE PUSHED");
    // An open menu closes anywhere, but a closed one opens only where a game is under way.
    SetPaused(!menu->IsShown() && IsUnderWay());
}

void TabletPause::SetPaused(bool pauseStatus) {
    // Logs only a real change, so repeated calls with the same state stay quiet.
    if (pauseStatus != menu->IsShown()) {
        Log(pauseStatus ? "PAUSE" : "RESUME");
        for (SoundSource* source : Sound::All())
            if (source->IsPlaying() && !source->object().RunsWithoutTimeScale())
                Log("     {}: {}", pauseStatus ? "Pause" : "Resume", source->clip->name);
    }
    bool offersRestart = SceneRestart::IsOffered();
    restart->Show(offersRestart);
    // Chosen before the menu is shown, so that the voice does not mention a button that is hidden.
    voice->clip = offersRestart ? "tx/hud/pause_menu" : "tx/hud/pause_menu_without_restart";
    menu->Show(pauseStatus);
}

void TabletPause::OnRestart() {
    Log("ESCAPE MENU -> RELOAD LEVEL");
    SetPaused(false);
    // The new scene must not inherit a changed speed or pitch.
    TxUtility::SetTimeScaleAndAudioPitches(1);
    SceneRestart::Begin();
}

void TabletPause::OnMainMenu() {
    Log("ESCAPE MENU -> KIDMENU");
    SetPaused(false);
    TxSceneLoader::instance().CancelScenesAndGoBackToMainMenu();
}
