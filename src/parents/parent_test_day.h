#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/interface/widgets.h"

/// What the box "IntroSwitchParent" holds: it starts the day that parents play to see what awaits their child. The day
/// ends where it was begun.
class VelmorMessageBoxIntroSwitchParent : public Component {
public:
    void OnStartParentDay();

private:
    SCENE_VALUES(VelmorMessageBoxIntroSwitchParent, Component, OnStartParentDay)
};

/// Goes along through that day: a button that skips any scene. A scene's own one, such as a tutorial's, comes first.
class ParentCanvasSkip : public Component {
public:
    void SkipScene();

private:
    void Created() override;
    void EveryFrame() override;
    void SceneChanged(const std::string& next);

    Ref<Button> skipButton;
    Ref<Object> skipButtonInGame;
    float waitSeconds = 0.1f;  // from when that is gone until this one works again
    float sinceHidden = 0;

    SCENE_VALUES(ParentCanvasSkip, Component, skipButton, waitSeconds, SkipScene)
};
