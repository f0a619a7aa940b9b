/*
 * Runs the slide-out menu for grown-ups and decides, scene by scene, which of its buttons can be
 * seen. Each loaded scene goes through SceneLoaded, which picks the button column, the title and
 * the tab and then shuts everything through CloseAll. Opening and closing both end in SetActive,
 * which keeps appMenuIsShowing as the one record of the state and moves drawer and tab in opposite
 * directions. Many handlers call OnCloseMenu as well; when the menu is already closed, that only
 * hides the hint.
 */
#include "parents/app_menu.h"
#include "app/message_boxes/message_box.h"
#include "app/resources/resource.h"
#include "app/scenes/scene_loader.h"
#include "app/scenes/scene_restart.h"
#include "app/settings/build_settings.h"
#include "app/texts/texts.h"
#include "app/utility.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/app.h"
#include "engine/clock.h"
#include "engine/data/text.h"
#include "engine/drawing/screen.h"
#include "engine/interface/widgets.h"
#include "engine/sound/scene_sound.h"
#include "engine/tweens/tween.h"
#include "flow/game_catalogue.h"
#include "parents/menu_buttons.h"
#include "parents/rating.h"
#include "parents/school/pin_box.h"
#include "story/cutscene_tools.h"
#include "story/panels/cutscene_element.h"

COMPONENT(AppMenu)

static bool CanReload() {
    // Whole scene names are compared here, while OnShowInfoMessagebox looks for parts of names.
    constexpr std::string_view without[] = {"CoinGame", "lega_treasure", "TxDevMenu", "BadgeBook", "CS_Credits"};
    return std::ranges::count(without, Scenes::ActiveName()) == 0 && SceneRestart::IsOffered();
}

static bool ShowsPanels(const std::string& scene) { return scene.find("TxPanelCutscene") != scene.npos; }

void AppMenu::Began() {
    object().RunWithoutTimeScale();
    Scenes::Loaded.Add(this, &AppMenu::SceneLoaded);
    // Called by hand for the scene that is already active, so its buttons don't have to wait for a
    // later Loaded.
    SceneLoaded(Scenes::ActiveName());
}

/// Every scene begins with all of it closed.
void AppMenu::SceneLoaded(const std::string& scene) {
    bool isMenu = scene == "TxMainMenu", isGreeting = scene == "ParentalInfoScene";
    menuButton->Show(scene != "TxStartup" && scene != "TransitionScene");
    // The search includes hidden objects because the line above may just have hidden the button.
    menuButton->GetBelow<Sprite>(Hidden::Included)
        ->Alpha(isMenu || isGreeting ? 1 : 0.6f);  // children have other things to look at
    buttonsMainMenu->Show(isMenu);
    buttonsParentalInfoScene->Show(isGreeting);
    buttonsInGame->Show(!isMenu && !isGreeting);
    bool isStory = Scenes::First<CS_Tools>() && scene.find("KidCreate") == scene.npos;
    skipCutsceneButton->Show(isStory || ShowsPanels(scene));
    bool hasResults = !TxSchool::subuserIsSchoolManaged(Subusers::ActiveChild());
    for (auto& button : resultsButtons) button->Show(hasResults);

    auto* game = TxGames::GetTxGameDefinitionFromSceneName(scene);
    textGameName->Words(game ? game->fullNameTranslationText() : TextOf("menu_title"));
    CloseAll();
}

void AppMenu::CloseAll() {
    for (auto* panel : object().AllBelow<TxSettingsMenu>()) panel->FadeOut();
    // Only when shown, since OnInfoScreenNext starts a fade and an unload task that a closed
    // screen has no use for.
    if (infoScreen->object().IsShown()) OnInfoScreenNext();
    OnCloseMenu();
}

/// In the greeting there is no child yet whom it must be kept from.
void AppMenu::OnTab() {
    if (appMenuIsShowing) return;
    if (buttonsParentalInfoScene->IsShown()) return OnShowMenu();
    holdHint->Show();
    // A second tap restarts the four seconds. Taps at 0 s and 3 s hide the hint at 7 s; without
    // the cancel, the first call would hide it at 4 s.
    CancelCalls();
    After(4, [this] { holdHint->Hide(); });
}

/// Now a grown-up holds the device, who may be asked for a rating.
void AppMenu::OnShowMenu() {
    // Must come before SetActive, which sets the flag tested here. A call while the menu is open
    // therefore brings up no rating.
    if (!appMenuIsShowing && TxRating::instance && !TxSchool::userIsSchoolAccount()) TxRating::instance->Show();
    SetActive(true);
}

void AppMenu::SetActive(bool active) {
    constexpr float beyondNotch = 400;
    holdHint->Hide();
    // The exchange stores the new state and hands back the old one, so a repeated call ends here
    // and starts no tweens.
    if (std::exchange(appMenuIsShowing, active) == active) return;
    if (active) reloadLevelButton->Show(CanReload());
    // A drawer 600 wide rests at -1000. The tab goes to that same place while the drawer stands at
    // 0, so the two swap.
    float closed = -drawer->Size().x - beyondNotch;
    Tweens::ReplaceBelow(object());
    col->Show(active);
    Tween(FadeTo(*fadeOut, active ? 0.75f : 0), {.time = 0.5f});
    Tween(AnchoredMoveXTo(drawer->object(), active ? 0 : closed), {.time = 0.5f});
    Tween(AnchoredMoveXTo(*menuButton, active ? closed : 0), {.time = 0.5f});
}

// ---- what it offers

void AppMenu::OnShowSettingsMenu() {
    settingsMenu->FadeIn();
    OnCloseMenu();
}

void AppMenu::OnParentDemoClicked() {
    if (auto& children = TarnukAPI::Instance().Subusers) children->UnselectActive();
    OnCloseMenu();
    VelmorMsgBox::Show(VelmorMsgBox::IntroSwitchParent);
}

void AppMenu::OnShowInfoMessagebox(bool sceneContextSensitive) {
    constexpr int aDay = VelmorMessageBoxInfomenu::InfoSubPage_Tagesablauf_Slide;
    constexpr int theMenu = VelmorMessageBoxInfomenu::InfoSubPage_Menu_Slide;
    constexpr struct SceneToPanel {
        std::string_view scene;
        int subpanel, subPanelSlidePage;
    } pages[] = {
        // part of the scene's name, topic, slide
        {"cs_", aDay, 2},      {"game_", aDay, 4},     {"m1g", aDay, 4},
        {"m2g", aDay, 4},      {"m3g", aDay, 4},       {"treasure", aDay, 4},
        {"coingame", aDay, 7}, {"badgebook", aDay, 8}, {"txmainmenu", theMenu, 0},
    };
    std::string scene = LowerCase(Scenes::ActiveName());
    // The first matching row wins. "CS_Credits" becomes "cs_credits", finds "cs_" and opens slide
    // 2. The table must stay in lower case, as the name is; without a match `where` stays empty.
    auto page = std::ranges::find_if(pages, [&](auto& row) { return scene.find(row.scene) != scene.npos; });
    MixedRow where;
    if (sceneContextSensitive && page != std::end(pages)) where = {page->subpanel, page->subPanelSlidePage};
    VelmorMsgBox::Show(VelmorMsgBox::InfoMainPage, {}, where);
}

void AppMenu::OnShowResults() {
    VelmorMessagebox::Show("tx/menu/DashboardGate");
    OnCloseMenu();
}

void AppMenu::OnShowInfoScreen() {
    // An unload still waiting from the last closing would hide the screen that is being opened, so
    // it is stopped first.
    StopTask<&AppMenu::UnloadInfoImage>();
    info->Show(TxResource::Load<Picture>(TxGameModuleManager::gameModulePrefix() + "/infoscreen"));
    infoScreen->object().Show();
    infoScreen->takesPresses = true;
    Tween(FadeTo(*infoScreen, 1).From(0), {.time = 0.5f});
    OnCloseMenu();
}
void AppMenu::OnInfoScreenNext() {
    infoScreen->takesPresses = false;
    Tween(FadeTo(*infoScreen, 0), {.time = 0.5f});
    Start(UnloadInfoImage());
}

/// The picture is large; it must not stay in memory unseen.
Task AppMenu::UnloadInfoImage() {
    // One second outlasts the half-second fade, so the screen isn't hidden halfway through it.
    co_await Seconds(1);
    infoScreen->object().Hide();
    info->Show("");
    Assets::Trim();
}

void AppMenu::OnReload() {
    double now = Clock::MovingSeconds();
    // Two seconds must lie between reloads. reloadedAt starts at -10, so a press at time 0 counts
    // as ten seconds later and passes.
    if (now - reloadedAt < 2 || TxSceneLoader::instance().IsInTransition()) return;
    reloadedAt = now;
    OnCloseMenu();
    // A scale within 0.1 of normal is left alone; 0.5, say, is set back to 1 before the scene
    // starts over.
    if (std::abs(Clock::Scale() - 1) > 0.1f) TxUtility::SetTimeScaleAndAudioPitches(1);
    SceneRestart::Begin();
}

void AppMenu::OnMainMenu() {
    if (Scenes::ActiveName() == "TherapistMenu") VelmorMessageBoxSchoolPin::lastPinWasAccessCode = false;
    OnCloseMenu();
    TxSceneLoader::instance().CancelScenesAndGoBackToMainMenu();
}

/// In its first seconds a story scene can't be skipped yet: then it is as soon as it can.
Task AppMenu::OnSkipCutscene() {
    Sound::LeaveScene();
    OnCloseMenu();
    // The skip is repeated every frame until the scene has gone, so it must bear being called
    // again. The root is looked up anew each time, and while none of type Story is found the loop
    // just waits.
    while (ShowsPanels(Scenes::ActiveName())) {
        auto* root = Scenes::First<CutsceneElement>();
        if (root && root->type == CutsceneElement::Story) root->SkipCutscene();
        co_await NextFrame();
    }
    while (auto* tools = Scenes::First<CS_Tools>()) {
        tools->skipCutscene();
        co_await NextFrame();
    }
}

void AppMenu::OnCloseApp() { App::Quit(); }
