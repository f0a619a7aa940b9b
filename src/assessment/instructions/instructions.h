#pragma once
#include "assessment/shared/guided_scene.h"

/// The scene "Instructions": settles the child's grade, begins a run of the math assessment, and lets Orvela tell what
/// is to come.
class Instructions : public GuidedScene {
public:
    Instructions() : GuidedScene("Instruktionen") {}

private:
    Task Run() override;
    bool ReadSkipKey() override;
    Task BeginRun();
    Task TeachSpeaker();

    Ref<Object> keyboardSpace;  // what lies on her table
    Ref<Object> clock;
    bool initialized = false;

    SCENE_VALUES(Instructions, GuidedScene, keyboardSpace, clock)
};
