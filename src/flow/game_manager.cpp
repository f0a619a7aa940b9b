/*
 * Gives the rest of the app one place to start, advance and abandon chains of scenes, passing the
 * work on to the scene loader. It also takes the coins of a finished game and keeps the save data
 * of the running scene.
 */
#include "flow/game_manager.h"
#include "app/scenes/scene_loader.h"
#include "app/utility.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/clock.h"
#include "engine/data/rounding.h"
#include "engine/log.h"

COMPONENT(TxGameManager)

void TxGameManager::Began() {
    // Each loaded scene starts with fresh data, so a game has to save before the next scene loads.
    Scenes::Loaded.Add(this, [this](const std::string&) { txDataSave = {}; });
}

void TxGameManager::StartGame(std::vector<std::string> scenes, bool disableReplacedScenes) {
    // The chain must be in place before the running scene is left, since leaving leads on to it.
    TxSceneLoader::instance().PopulateScenes(std::move(scenes), disableReplacedScenes);
    LeaveScene();
}

void TxGameManager::EndScene() {
    if (float scale = Clock::Scale(); !NearlyEqual(scale, 1)) {
        LogWarning(
            "Time was not 1x. ( Time.timeScale: {} ) Probably because of dev-user-control in game. Resetting to 1.",
            scale);
        TxUtility::SetTimeScaleAndAudioPitches(1);
    }
    TxSceneLoader::instance().SceneEnded();
}

void TxGameManager::LeaveScene() {
    TxSceneLoader::instance().FallSilent();
    EndScene();
}

void TxGameManager::GeheZumHauptmenuGeheNichtUberLosZieheKeine4000Euros() {
    TxSceneLoader::instance().CancelScenesAndGoBackToMainMenu();
}

void TxGameManager::PlayMusic(std::shared_ptr<const SoundClip> track, bool Loop, float Volume) {
    TxSceneLoader::instance().PlayMusic(std::move(track), Loop, Volume);
}

void TxGameManager::PauseMusic(bool paused) { TxSceneLoader::instance().PauseMusic(paused); }

void TxGameManager::SaveData(int coins) {
    if (TarnukAPI::Instance().isParentDemo || Subuser::IsDemoUser()) {
        coinsEarnedLastGame = coins;
        TarnukApiExtensions::fakeSubuser().gold += coins;
    } else {
        instance().txDataSave.SaveData(coins);
    }
}
