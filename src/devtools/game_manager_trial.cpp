/*
 * Starts a chain that holds the running scene twice, and ends a scene, each at a button.
 */
#include "devtools/game_manager_trial.h"
#include "engine/scene/scenes.h"
#include "flow/game_manager.h"

COMPONENT(TxGameManagerTestscript)

void TxGameManagerTestscript::OnButtonStart() {
    TxGameManager::StartGame({Scenes::ActiveName(), Scenes::ActiveName()});
}

void TxGameManagerTestscript::OnButtonSceneEnd() { TxGameManager::EndScene(); }
