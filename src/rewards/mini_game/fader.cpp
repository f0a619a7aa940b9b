/*
 * Loads the mini game, restarts it or leaves it after fixed waits, and looks after its pause and
 * its music. Each wait ends with a look at the active scene, so a request whose scene has gone by
 * then does nothing. The pause is a single flag, from which both the clock's scale and the pause
 * menu follow; the menu is reached through the static `BGMusic`, which the music component sets
 * when it starts.
 */
#include "rewards/mini_game/fader.h"
#include "app/resources/asset_bundle.h"
#include "engine/app.h"
#include "engine/clock.h"
#include "engine/input/input.h"
#include "engine/storage/preferences.h"
#include "framework/hud/tablet_pause.h"
#include "rewards/mini_game/spark.h"

COMPONENT(ScreenFaderSingleton)
COMPONENT(FaderCaller)
COMPONENT(LoadGameLevel)
COMPONENT(ShakeIt)
COMPONENT(BackGroundMenuAndMusic)

static constexpr float clearsAfter = 1.15f, leavesAfter = 1.25f;

static bool IsInGame() { return Scenes::ActiveName() == ScreenFaderSingleton::miniGame; }

void ScreenFaderSingleton::Began() {
    object().RunWithoutTimeScale();  // the ways out are open in the pause, too
    // The clock's scale outlasts a scene, so one that is loaded during the pause would stand still
    // without this.
    Scenes::Loaded.Add(this, [this](const std::string&) {
        if (isPaused) TogglePause();
    });
}

void ScreenFaderSingleton::EveryFrame() {
    if (IsInGame() && (Input::WentDown(Key::M, this) || Input::WentDown(Key::Menu, this))) TogglePause();
}

/// Late, because the back key also opens the app's own pause menu, which would stay and freeze the credits.
void ScreenFaderSingleton::LateFrame() {
    if (!IsInGame() || !Input::WentDown(Key::Escape, this)) return;
    if (auto* appPause = Scenes::First<TabletPause>()) appPause->SetPaused(false);
    FadeAndGoBack();
}

// ---- the ways in and out

void ScreenFaderSingleton::LoadLevelAfter(float seconds) {
    // The name is taken at the call and compared when the time is up, so a second press has no
    // effect once the first has changed the scene.
    After(seconds, [from = Scenes::ActiveName()] {
        if (Scenes::ActiveName() == from) TxAssetBundle::LoadScene(miniGame);
    });
}

void ScreenFaderSingleton::WhileInGame(float after, std::function<void()> step) {
    After(after, [step] {
        if (IsInGame()) step();
    });
}

void ScreenFaderSingleton::FadeAndReloadLevel() {
    // Two separate calls: the score is cleared at 1.15 seconds and the scene loaded at 1.25, each
    // only if the mini game is still active then.
    WhileInGame(clearsAfter, [this] { ZeroOutPlayerScore(); });
    WhileInGame(leavesAfter, [] { TxAssetBundle::LoadScene(miniGame); });
}

void ScreenFaderSingleton::FadeAndLoadPreviousLevel() {
    WhileInGame(clearsAfter, [this] { ZeroOutPlayerScore(); });
    FadeAndGoBack();
}

void ScreenFaderSingleton::FadeAndGoBack() {
    WhileInGame(leavesAfter, [] { TxAssetBundle::LoadScene("CS_Credits"); });
}

void ScreenFaderSingleton::FadeAndQuitApplication() {
    WhileInGame(leavesAfter, [] { App::Quit(); });
}

void ScreenFaderSingleton::ZeroOutPlayerScore() { TemporaryGameVars::playerScore = 0; }

// ---- the pause

void ScreenFaderSingleton::TogglePause() {
    // Turned first, since the menu and `PauseGame` both go by the new value.
    isPaused = !isPaused;
    if (auto& music = BackGroundMenuAndMusic::BGMusic) music->menuCanvas->Show(isPaused);
    PauseGame();
}

void ScreenFaderSingleton::PauseGame() { Clock::Scale(isPaused ? 0 : 1); }

// ---- what goes on from run to run

void ShakeIt::Began() {
    Scenes::Loaded.Add(this, [this](const std::string&) {
        // A restart loads the same scene name, so the object stays; any other scene ends it.
        if (!IsInGame()) Destroy(&object());
    });
}

void BackGroundMenuAndMusic::Started() {
    // A static local is set once per run of the app, so later starts take this same value,
    // whatever `MuteAudio` has stored since.
    static const bool mutedVolume = Preferences().Int("mutedAudio") == 1;  // as the app found it
    BGMusic = this;
    muteAudio = mutedVolume;
    ApplyMute();
    menuCanvas->Hide();
}

void BackGroundMenuAndMusic::MuteAudio() {
    muteAudio = !muteAudio;
    ApplyMute();
    Preferences().Set("mutedAudio", muteAudio ? 1 : 0);
}

void BackGroundMenuAndMusic::ApplyMute() {
    // Unmuted, this is 0.2 * 0.5 = 0.1.
    Need<SoundSource>().volume = muteAudio ? 0 : TemporaryGameVars::soundVolume * 0.5f;
    mutedSign->Show(muteAudio);
}
