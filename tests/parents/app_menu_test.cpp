/*
 * Tries the app's menu over different scenes: what it offers, how its tab opens it, and what its
 * settings and dialogues do. The thread through the cases is the clock, which must be held while
 * something lies over a game and run again afterwards. Scenes are mostly loaded with an empty
 * description, since only their name matters to the menu. Settings are checked again after a new
 * start.
 */
#include "app/scenes/scene_loader.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/input/events.h"
#include "flow/game_catalogue.h"
#include "menu_test.h"
#include "parents/app_menu.h"
#include "parents/parental_info_scene.h"

TEST_CASE("the menu offers what fits the scene, and a game stands still below it") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // A scene with the story's overlay in it. It alone does not bring the skip button: CS_01_In
    // has it with this text, CS_KidCreate does not.
    const char* story = R"({ "objects": [ { "template": "tx/story/Overlay" } ] })";
    struct {
        std::string scene, column;
        bool reload, skip;
        // Cases that leave this out load an empty scene.
        std::string text = "{}";
    } cases[] = {
        {"TxMainMenu", "main menu", true, false},        {"ParentalInfoScene", "greeting", true, false},
        {"Game_1_ZS1", "in game", true, false},          {"CS_01_In", "in game", true, true, story},
        {"CS_KidCreate", "in game", true, false, story}, {"CoinGame", "in game", false, false},
        {"TxPanelCutscenes", "in game", true, true},     {"CS_Credits", "in game", false, false},
        {"CS_Credits_En", "in game", true, false},
    };
    for (auto& each : cases) {
        CAPTURE(each.scene);
        app.Load(each.scene, each.text);
        AppMenu::IfThere()->OnShowMenu();
        app.Run(1);
        CHECK(Clock::IsHeld());
        // Of the three columns just the expected one may be active.
        for (const char* column : {"main menu", "greeting", "in game"})
            CHECK(app.Find(column).IsActive() == (column == each.column));
        CHECK(app.Find("reload").IsShown() == each.reload);
        CHECK(app.Find("skip").IsShown() == each.skip);
        // Closing must let the clock go, or the next scene would begin with it held.
        AppMenu::IfThere()->OnCloseMenu();
        CHECK_FALSE(Clock::IsHeld());
    }
}

TEST_CASE("a child's finger opens no menu: its tab wants to be held, but not before there is a child") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // Seconds are how long the finger stays down. In the main menu 0.3 s only brings the hint to
    // hold the tab, in the game 1 s opens the menu, and at the greeting 0.3 s is enough.
    struct {
        std::string scene;
        float seconds;
        bool opens, tells;
    } cases[] = {
        {"TxMainMenu", 0.3f, false, true},
        {"Game_1_ZS1", 1, true, false},
        {"ParentalInfoScene", 0.3f, true, false},
    };
    for (auto& each : cases) {
        CAPTURE(each.scene);
        app.Load(each.scene, "{}");
        app.Run(1);
        // A point given in the tab's own coordinates, turned into the place on the screen that the
        // finger needs.
        Vec2 tab = app.Find("tab").Need<Rectangle>().ToScreen({40, 0});
        Input::PointerDown(0, tab), app.Run(each.seconds);
        Input::PointerUp(0, tab), app.Run(0.1f);
        CHECK(app.Find("blocker").IsShown() == each.opens);
        CHECK(app.Find("hold").IsShown() == each.tells);
        // The hint alone must not stop the game.
        CHECK(Clock::IsHeld() == each.opens);
    }
}

TEST_CASE("whatever a grown-up opens from the menu stops the clock of a test") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // The last scene of each of the two lists of tests stands for the others.
    for (auto* tests : {&TxGames::txrTobixTest, &TxGames::txrProgressTest}) {
        app.Load(tests->back().sceneName, "{}");
        for (const char* row : {"volume", "results", "info"}) {
            CAPTURE(row);
            AppMenu::IfThere()->OnShowMenu();
            CHECK(Clock::IsHeld());
            app.Find("in game").Child(row)->Need<Button>().Click();
            // The menu has already closed by itself, so from here on it is the opened box that has
            // to hold the clock.
            CHECK_FALSE(app.Find("blocker").IsShown());
            app.Run(1);
            CHECK(Clock::IsHeld());
        }
    }
}

TEST_CASE("the parents' test day begins with no child selected") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // A child is selected first; otherwise the check below would hold without the menu doing
    // anything.
    app.client().Subusers->SelectActive(0);
    AppMenu::IfThere()->OnShowMenu();
    app.Click("try");
    CHECK_FALSE(Subusers::ActiveChild());
    CHECK(Scenes::Find("(VelmorMessageBox) IntroSwitchParent"));
}

TEST_CASE("on the parents' test day the picture of a day can be closed") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // Must be set before the scene is loaded, so that the game starts as part of the parents' test
    // day.
    ParentalInfoScene::SetCameFromParentTestDay();
    app.Load("Game_1_ZS1", "{}");
    // From 4:3 over 16:9 to 20:9, as the closing button must be within reach on each shape.
    for (const char* screen : {"960x720", "1280x720", "1600x720"}) {
        CAPTURE(screen);
        app.Do("screen " + std::string(screen));
        AppMenu::IfThere()->OnShowInfoScreen();
        app.Run(1);
        app.Do("tap enough");
        app.Run(1);
        CHECK_FALSE(app.Find("info screen").IsActive());
    }
}

TEST_CASE("language and volume are there after the next start") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // Opens one of the boxes behind the settings. The second after each step lets the panels
    // finish moving, as their buttons don't work before.
    auto open = [&](const std::string& box) {
        AppMenu::IfThere()->OnShowSettingsMenu();
        app.Run(1);
        app.Find("settings panel").Child("sheet/lines/" + box)->Need<Button>().Click();
        app.Run(1);
    };
    open("volume");
    CHECK(Clock::IsHeld());
    app.Find<Slider>("volume slider").Value(40);
    app.Click("ok");
    open("language");
    // This language takes one page more than the next: a word on the voices, which has to be
    // confirmed.
    app.Find<Toggle>("ukrainian").Set(true);
    app.Click("save");
    app.Click("go on");  // after a word on the voices
    open("language");
    app.Find<Toggle>("finnish").Set(true);
    app.Click("save");
    app.Run(0.5f);
    CHECK(Scenes::ActiveName() == "TxMainMenu");
    CHECK_FALSE(app.Find("settings panel").IsShown());
    // The new language must show at once, without a new start.
    AppMenu::IfThere()->OnShowMenu();
    CHECK(app.Find("settings").Child("face/label")->Need<Text>().Words() == "Asetukset");

    // From here on everything must come from what was saved.
    app.OpenAgain();
    CHECK(LocManTextManager::instance().GetStringForId("menu_settings") == "Asetukset");
    CHECK(LocalizationManager::Language() == "FI");
    open("volume");
    CHECK(app.Find<Slider>("volume slider").Value() == 40);
}

TEST_CASE("the settings make room for what one wants to know about the app") {
    MenuTest app(R"({"email": "mia@home.example", "accepted": true, "children": [{"name": "Mia"}]})");
    // The reference is taken once and used after the panel has been hidden and shown again, so the
    // panel must stay the same object.
    Object& settings = app.Find("settings panel");
    AppMenu::IfThere()->OnShowSettingsMenu();
    app.Run(0.2f);
    CHECK_FALSE(settings.Child("sheet/lines/about")->Need<Button>().Works());  // it is still coming
    // Now 0.4 s have passed since the opening, and the same button works.
    app.Run(0.2f);
    settings.Child("sheet/lines/about")->Need<Button>().Click();
    app.Run(1);
    CHECK_FALSE(settings.IsActive());
    Object& about = *app.Find("dialogues").Child("about/sheet");
    CHECK(about.Child("words")->Need<Text>().Words().find("mia@home.example") != std::string::npos);
    about.Child("back")->Need<Button>().Click();
    app.Run(1);
    // Going back from the dialogue leads to the settings, not out of the menu.
    CHECK(settings.IsActive());
    CHECK_FALSE(about.IsActive());
}

TEST_CASE("the lines of the settings spread over their sheet") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    // The order counts: the second case leaves the settings open, and the third opens its dialogue
    // from there.
    struct {
        std::string screen, sheet;
        Vec2 spacing;
    } cases[] = {
        {"960x720", "settings panel", {40, 36}},
        {"1600x720", "settings panel", {90, 36}},
        {"1600x720", "dialogues/about", {90, 56}},  // only two rows
    };
    for (auto& each : cases) {
        CAPTURE(each.screen + " " + each.sheet);
        app.Do("screen " + each.screen);
        if (each.sheet == "settings panel") AppMenu::instance().OnShowSettingsMenu();
        else app.Find("settings panel").Child("sheet/lines/about")->Need<Button>().Click();
        app.Run(1);
        // Wider screens put more room between the columns, 40 at 960 and 90 at 1600, and fewer
        // rows stand further apart, 56 instead of 36.
        CHECK(app.Find("AppMenu").Child(each.sheet + "/sheet/lines")->Need<Layout>().spacing == each.spacing);
        // Closed after the narrow screen, so that the next case opens the settings anew at its own
        // width.
        if (each.screen == "960x720") AppMenu::instance().CloseAll();
        app.Run(1);
    }
}

TEST_CASE("what the menu does about a running game") {
    MenuTest app(R"({"children": [{"name": "Mia"}]})");
    AppMenu& menu = AppMenu::instance();
    int loads = 0;
    // Counts every scene loaded, which tells a reload that was carried out from a tap that was
    // ignored.
    Scenes::Loaded.Add(&menu, [&](auto&) { loads++; });
    app.Load("Game_1_ZS1", "{}");
    // Reloading reads the scene again by its name, so the empty text has to be given for that as
    // well.
    SceneFile::GiveScene("Game_1_ZS1", "{}");
    TxSceneLoader::instance().PopulateScenes({"CoinGame"});

    // An unusual speed, so that one can see the reload set it back to 1.
    Clock::Scale(3);
    // The load that prepared the game must not count.
    loads = 0;
    menu.OnReload();
    menu.OnReload();  // a second tap
    app.Run(1.9f);
    menu.OnReload();  // too soon
    app.Run(0.05f);
    CHECK(loads == 1);
    CHECK(Clock::Scale() == 1);
    // By now 2.15 s have passed since the first reload, and a tap works again; the one at 1.9 s
    // was still refused.
    app.Run(0.2f);
    menu.OnReload();
    app.Run(0.1f);
    CHECK(loads == 2);

    menu.OnShowInfoScreen();  // a day in pictures
    app.Run(3);
    CHECK(Clock::IsHeld());
    CHECK(app.Find("info screen").IsShown());
    // The picture is still open and holds the clock. Loading the next scene has to release it, or
    // that game would stand still.
    app.Load("CoinGame", "{}");
    app.Run(2);
    CHECK_FALSE(Clock::IsHeld());

    menu.OnMainMenu();  // whatever was still to come
    app.Until([&] { return app.IsAtMenu(); });

    Scenes::Load("CS_01_In");
    app.Run(1);
    // Skipping is a routine that runs over several frames, so it has to be started, not just
    // called.
    menu.Start(menu.OnSkipCutscene());
    app.Run(3);
    CHECK_FALSE(TxSceneLoader::instance().IsInTransition());
    // That makes 4.3 s since the start: nothing had happened after 3 s, now the change of scene is
    // under way.
    app.Run(1.3f);  // no sooner, so that nobody skips by accident
    CHECK(TxSceneLoader::instance().IsInTransition());
}
