#pragma once
#include "framework/tutorial/spoken_hint.h"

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

    Ref<Object> menu;     // freezes the game while it is shown
    Ref<Object> restart;  // in it, where the scene can begin anew
    Ref<SpokenHint> voice;

    SCENE_VALUES(TabletPause, Component, menu, restart, voice, OnResume, OnRestart, OnMainMenu)
};
