#pragma once
#include "app/services.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"
#include "parents/settings_menu.h"

/// The menu of the grown-ups. A tab at the left edge of every scene pulls it out when it is held for a moment; what it
/// offers depends on the scene, and a game below it stands still. The first scene brings it.
///
///     ┌──────────────┐
///     │ title      ✕ │    one of three columns: in the main menu, in the greeting, and wherever a child plays
///     │ ● settings   │
///     │ ● …          │ ▌  tab
///     └──────────────┘
class AppMenu : public TxSingleton<AppMenu> {
public:
    static constexpr ServicePolicy policy{};

    void OnTab();  // it was only tapped: tells that it wants to be held
    void OnShowMenu();
    void OnCloseMenu() { SetActive(false); }
    void CloseAll();                                       // also the settings and the day in pictures
    void ShowTab(bool shown) { menuButton->Show(shown); }  // until the next scene decides

    // ---- what it offers
    void OnShowSettingsMenu();
    void OnParentDemoClicked();                             // a test day, on nobody's account
    void OnShowInfoMessagebox(bool sceneContextSensitive);  // the help: its first page, or that about this scene
    void OnInfoClicked() { OnShowInfoMessagebox(false); }
    void OnShowResults();     // behind three locks
    void OnShowInfoScreen();  // a day in pictures
    void OnInfoScreenNext();  // enough of it
    void OnReload();          // the running scene from its beginning
    void OnMainMenu();
    Task OnSkipCutscene();
    void OnCloseApp();

private:
    void Began() override;
    void SceneLoaded(const std::string& scene);
    void SetActive(bool active);
    Task UnloadInfoImage();

    Ref<Object> menuButton, col;  // the tab; what catches touches and stops the game while the menu is open
    Ref<Object> holdHint;
    Ref<Sprite> fadeOut;
    Ref<Rectangle> drawer;
    Ref<Object> buttonsMainMenu, buttonsInGame, buttonsParentalInfoScene;
    Ref<Object> reloadLevelButton, skipCutsceneButton;
    std::vector<Ref<Object>> resultsButtons;
    Ref<Text> textGameName;
    Ref<TxSettingsMenu> settingsMenu;
    Ref<CanvasGroup> infoScreen;
    Ref<Sprite> info;
    bool appMenuIsShowing = false;
    double reloadedAt = -10;  // moving time

    SCENE_VALUES(AppMenu, Component, menuButton, col, holdHint, fadeOut, drawer, buttonsMainMenu, buttonsInGame,
                 buttonsParentalInfoScene, reloadLevelButton, skipCutsceneButton, resultsButtons, textGameName,
                 settingsMenu, infoScreen, info, OnTab, OnShowMenu, OnCloseMenu, OnShowSettingsMenu,
                 OnParentDemoClicked, OnShowInfoMessagebox, OnInfoClicked, OnShowResults, OnShowInfoScreen,
                 OnInfoScreenNext, OnReload, OnMainMenu, OnSkipCutscene, OnCloseApp)
};
