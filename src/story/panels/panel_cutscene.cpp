#include "story/panels/panel_cutscene.h"
#include "app/resources/resource.h"
#include "app/scenes/scene_loader.h"
#include "engine/log.h"
#include "flow/game_manager.h"
#include "story/story_scene.h"

COMPONENT(TxPanelCutscene)

bool TxPanelCutscene::IsCutSceneOut() { return sceneToSpawn.find("_out") != std::string::npos; }

void TxPanelCutscene::Started() {
    if (!sceneToSpawn.empty()) SpawnCutscene(sceneToSpawn);
    dropdown->object().Hide();
}

void TxPanelCutscene::OnLoadCutscene(int selected) {
    if (selected != 0) SpawnCutscene(dropdown->options.at(selected));
}

/// One that can't be shown must not keep the child from its games, and doesn't count as watched.
void TxPanelCutscene::SpawnCutscene(const std::string& name) {
    try {
        const std::string folder = "tx/stories/prefabs/";
        auto found = TxResource::Find<TemplateAsset>(folder + name);  // its name may end in the language
        cutscene = &CopyTemplate(folder + (found ? found->name : name), &panelCanvas->object());
        cutsceneElement = &cutscene->Need<CutsceneElement>();
    } catch (const std::exception& error) {
        LogError("The panel cutscene '{}' can't be shown: {}", name, error.what());
        Start(GiveUp());
        return;
    }
    Start(WaitToFinishCutscene());
}

/// The scene loader takes no end from a scene that it is still bringing.
Task TxPanelCutscene::GiveUp() {
    co_await Until([] { return !TxSceneLoader::instance().IsInTransition(); });
    TxGameManager::EndScene();
}

Task TxPanelCutscene::WaitToFinishCutscene() {
    co_await Until([this] { return cutsceneElement->IsFinished(); });
    if (IsCutSceneOut()) StoryScene::instance().CountDay();
    Log("Cutscene finished");
    TxGameManager::EndScene();
}
