/*
 * Works out which story scene follows the current one and logs it whenever a scene is loaded.
 * Started keeps the object across scenes, so that it goes on hearing of them.
 */
#include "story/spooler.h"
#include "engine/app.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "flow/game_manager.h"

COMPONENT(CS_Spooler)

void CS_Spooler::Enabled() { Scenes::Loaded.Add(this, &CS_Spooler::SceneLoaded); }
void CS_Spooler::Disabled() { Scenes::Loaded.Remove(this, &CS_Spooler::SceneLoaded); }

void CS_Spooler::Started() {
    object().KeepAcrossScenes();
    size_t question = App::LaunchLink().find('?');
    if (question != std::string::npos) urlGame = App::LaunchLink().substr(question + 1);
    After(2, [this] {
        urlGame.clear();
        TxGameManager::EndScene();
    });
}

std::string CS_Spooler::GetNextCutsceneName() const {
    const std::string& scene = Scenes::ActiveName();
    // Goes before the scene's own name until the delayed call in Started clears it.
    if (!urlGame.empty()) return urlGame;
    if (scene == "CS_Spooler") return "CS_01_IN";
    if (scene.find("_In") != scene.npos) return Replace(scene, "_In", "_Out");
    // "CS_04_Out" gives "04", so "CS_05_In" comes next. The length is tested first because substr
    // throws behind the end of a short name.
    auto day = scene.size() >= 5 ? ReadInt(scene.substr(3, 2)) : std::nullopt;
    return day ? "CS_" + TwoDigits(*day + 1) + "_In" : "";
}

void CS_Spooler::SceneLoaded(const std::string& scene) {
    Log("Current level: {}    Next: {}", scene, GetNextCutsceneName());
    Log("Next name: {}", GetNextCutsceneName());
}
