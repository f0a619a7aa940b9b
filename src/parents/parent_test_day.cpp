/*
 * Runs the trial day that parents play in place of their child, with a skip button laid over its
 * scenes. OnStartParentDay picks one of two scene chains, marks the day as running in
 * ParentalInfoScene and hands the chain to TxGameManager. ParentCanvasSkip then follows each scene
 * change to show or hide its button, and clears the mark when the main menu loads.
 */
#include "parents/parent_test_day.h"
#include "app/settings/build_settings.h"
#include "engine/scene/scenes.h"
#include "flow/game_manager.h"
#include "parents/parental_info_scene.h"
#include <algorithm>

COMPONENT(VelmorMessageBoxIntroSwitchParent)
COMPONENT(ParentCanvasSkip)

static const std::vector<std::string> ravolinScenesChain = {"CS_01_In", "Game_3_MVA", "Treasure", "Game_1_ZS1",
                                                            "Treasure", "CS_01_Out",  "CoinGame", "ParentalInfoScene"},
                                      sipunaScenesChain = {
                                          "CS_01_In",      "m4g01",     "lega_treasure", "m4g02",
                                          "lega_treasure", "CS_01_Out", "CoinGame",      "ParentalInfoScene"};

void VelmorMessageBoxIntroSwitchParent::OnStartParentDay() {
    if (ParentalInfoScene::isParentDemo()) return;  // a second tap
    bool math = TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Ravolin;
    auto scenesChain = math ? ravolinScenesChain : sipunaScenesChain;
    // Works on a copy, so the static chains keep "ParentalInfoScene" as their last scene for the
    // next start.
    if (Scenes::ActiveName() == "TxMainMenu") scenesChain.back() = "TxMainMenu";
    ParentalInfoScene::SetCameFromParentTestDay();
    TxGameManager::StartGame(scenesChain);
}

void ParentCanvasSkip::Created() {
    Scenes::Loaded.Add(this, &ParentCanvasSkip::SceneChanged);
    skipButton->object().Hide();
}

void ParentCanvasSkip::SceneChanged(const std::string& next) {
    if (next == "TxMainMenu") {
        // A chain that ends in "ParentalInfoScene" is closed by Greet there instead.
        ParentalInfoScene::GetCameFromParentTestDay();  // ends the day, and this with it
        return;
    }
    constexpr std::string_view withoutButton[] = {"TransitionScene", "BadgeBook", "CoinGame", "Treasure",
                                                  "lega_treasure"};
    // "m4g01" counts 0 and shows the button, "CoinGame" counts 1 and hides it.
    skipButton->object().Show(std::ranges::count(withoutButton, next) == 0);
    skipButton->interactable = true;
    // Hidden ones are found too, as a scene may show its own button later. Where there is none,
    // EveryFrame returns at once and ours stays usable.
    skipButtonInGame = Scenes::Find("skipBTN", Hidden::Included);
}

void ParentCanvasSkip::EveryFrame() {
    if (!skipButtonInGame) return;
    // Held at 0 while the scene's button is active. With 0.1 s to wait and frames of 0.04 s, ours
    // works again in the third frame after it: 0.04, 0.08, 0.12.
    sinceHidden = skipButtonInGame->IsActive() ? 0 : sinceHidden + FrameTime();
    skipButton->interactable = sinceHidden > waitSeconds;
}

void ParentCanvasSkip::SkipScene() { TxGameManager::LeaveScene(); }
