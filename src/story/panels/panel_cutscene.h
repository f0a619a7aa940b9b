#pragma once
#include "engine/interface/widgets.h"
#include "story/panels/cutscene_element.h"

/// The one scene in which all panel cutscenes play: the pages of a picture book, each a template in
/// "tx/stories/prefabs/". "TxPanelCutscenes?e01_cs02_in" in a chain of scenes shows the one of that name.
class TxPanelCutscene : public Component {
public:
    static inline std::string sceneToSpawn;  // written by the scene loader

    static bool IsCutSceneOut();
    void OnLoadCutscene(int selected);  // an entry of the developers' list

private:
    void Started() override;
    void SpawnCutscene(const std::string& name);
    Task GiveUp();
    Task WaitToFinishCutscene();

    Ref<Canvas> panelCanvas;
    Ref<Object> cutscene;
    Ref<CutsceneElement> cutsceneElement;
    Ref<DropDown> dropdown;

    SCENE_VALUES(TxPanelCutscene, Component, panelCanvas, dropdown, OnLoadCutscene)
};
