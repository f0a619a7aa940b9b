#pragma once
#include "engine/scene/component.h"

/// The pause menu over any scene: it comes with the back key, and whenever the app was in the background. It stands
/// below an object that survives scenes:
///
///     { "template": "PauseMenu" }
class TabletPause : public Component {
public:
    void SetPaused(bool pauseStatus);

    // for its buttons
    void OnResume() { SetPaused(false); }
    void OnRestart();
    void OnMainMenu();

private:
    void Created() override;
    void EveryFrame() override;

    Ref<Object> menu;  // freezes the game while it is shown

    SCENE_VALUES(TabletPause, Component, menu, OnResume, OnRestart, OnMainMenu)
};
