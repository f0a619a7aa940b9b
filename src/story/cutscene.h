#pragma once
#include "engine/animation/character.h"
#include "story/cutscene_tools.h"
#include "story/steps/steps.h"

/// Plays the steps of a story scene, which stand in a text of the scene's name. Each of these leads to the next one:
///
///     a mark of the voice       a tap that the child may make       the end of a pause before the end
///
/// It stands on another object than the tools: on theirs, every tap leads on.
class TxCutscene : public Component {
public:
    Ref<CS_Tools> csTools;

    // The steps call who and what plays along by name: these first, then any object of the scene and any sound of
    // "tx/sfx". So a scene lists only what would be missed or mistaken.
    std::vector<Ref<Character>> boneanimations;
    std::vector<Ref<Object>> gameobjects;
    std::vector<std::shared_ptr<const SoundClip>> audioClips;

    void Trigger_MouseDown();

private:
    void Started() override;
    void GoOn() { trigger = true; }
    Task Stepper();

    int step = 0;         // the next one
    bool trigger = true;  // it is due; several reasons in one frame lead to one step

    SCENE_VALUES(TxCutscene, Component, csTools, boneanimations, gameobjects, audioClips, step, trigger,
                 Trigger_MouseDown)
};
