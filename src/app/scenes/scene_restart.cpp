/*
 * Restarts the active scene by loading it again, unless a SceneRestart found in the scenes refuses
 * or does it in its own way.
 */
#include "app/scenes/scene_restart.h"
#include "engine/scene/scenes.h"

void SceneRestart::LoadAgain() { Scenes::Load(Scenes::ActiveName()); }

bool SceneRestart::IsOffered() {
    auto* rule = Scenes::First<SceneRestart>();
    return !rule || rule->MayRestart();
}

void SceneRestart::Begin() {
    auto* rule = Scenes::First<SceneRestart>();
    if (!rule) LoadAgain();
    else if (rule->MayRestart()) rule->Restart();
}
