#include "hud_test.h"
#include "app/scene_loader.h"
#include "engine/drawing/camera.h"
#include "framework/hud/tablet_pause.h"
#include "framework/levels/math_level_controller.h"

TEST_CASE("the task's clock: set, run, stop, run out") {
    HudTest test;
    UIControl& hud = test.Hud();
    CHECK(hud.Clock_GetTimeTakenInMs() == 0);    // of the ten seconds that it has at first
    hud.Clock_SetTimer(10);
    test.Run(1);
    hud.Clock_StartTimer();
    test.Run(4);
    hud.Clock_StopTimer();
    test.Run(1);
    CHECK(hud.Clock_GetTimer() == doctest::Approx(6));
    CHECK(hud.Clock_GetTimeTakenInMs() == 4000);
    hud.Clock_StartTimer();
    test.Run(7);
    CHECK(hud.p_clock_timeisup());
    CHECK(hud.Clock_GetTimeTakenInMs() == 10000);
    hud.Clock_SetTimer(5);
    CHECK_FALSE(hud.p_clock_timeisup());
}

TEST_CASE("the hourglass shows how much of the game is left") {
    HudTest test;
    struct { float percent; const char* picture; } cases[] = {
        {100, "5"}, {99, "5"}, {70, "5"}, {60, "4"}, {30, "2"}, {5, "1"}, {4.9f, "0"}, {0, "0"}, {-7, "0"},
    };
    for (auto& each : cases) {
        CAPTURE(each.percent);
        test.Hud().SetHourglassPercent(each.percent);
        CHECK(test.Find<Sprite>("hourglass").PictureName() == std::string("hourglass_") + each.picture);
    }
}

TEST_CASE("in the tutorial the help box asks whether to skip it") {
    HudTest test;
    UIControl& hud = test.Hud();
    int skipped = 0;
    hud.SkipTutorial.Add(nullptr, [&] { skipped++; });
    hud.skipBTN->Show();
    test.Frame();
    Ref<SoundSource> effect = Sound::PlayOnce("tx/sfx/success_big");
    test.Tap("skipBTN");
    double before = Clock::Seconds();
    test.Run(1);
    CHECK(Clock::Seconds() == before);
    CHECK_FALSE(effect);
    CHECK(test.Find<SoundSource>("voice").Place() > 0.9f);    // heard, though all else stands still
    hud.ShowHelp();                                                  // changes nothing
    test.Tap("play");
    CHECK(skipped == 1);
    CHECK(hud.TutorialActive);                                       // that is the game's matter
    CHECK_FALSE(test.IsShown("skipBTN"));
    test.Run(1);
    CHECK(Clock::Seconds() > before);
}

TEST_CASE("in the game the help box is a pause, and the tasks can't be seen") {
    HudTest test(R"({ "name": "task", "layer": "HideOnPause" },)");
    UIControl& hud = test.Hud();
    hud.SkipTutorial.Add(nullptr, [] { FAIL("skipped"); });
    hud.TutorialActive = false;
    Ref<SoundSource> effect = Sound::PlayOnce("tx/sfx/success_big");
    test.Tap("help");
    test.Run(3);
    CHECK_FALSE(Camera::Main()->Draws(test.Find("task")));
    CHECK(effect->IsPlaying());
    test.Tap("play");
    CHECK(Camera::Main()->Draws(test.Find("task")));
    CHECK_FALSE(Clock::IsHeld());

    test.Tap("help");
    test.Tap("repeat");
    test.Frame(2);
    CHECK_FALSE(Clock::IsHeld());
    CHECK(test.Hud().TutorialActive);                                // the game began anew
}

TEST_CASE("the pause menu opens with the back key and leaves the help box's freeze alone") {
    HudTest test(R"({ "name": "task", "layer": "HideOnPause" },)");
    Object& task = test.Find("task");
    TxSceneLoader::instance();    // brings the menu
    auto pressBack = [&] { Input::KeyDown(Key::Escape), Input::KeyUp(Key::Escape), test.Frame(2); };
    test.Hud().ShowHelp();
    pressBack();
    CHECK(test.IsShown("menu"));
    pressBack();
    CHECK_FALSE(test.IsShown("menu"));
    CHECK(Clock::IsHeld());
    CHECK_FALSE(Camera::Main()->Draws(task));
    test.Hud().HideHelp();
    CHECK_FALSE(Clock::IsHeld());
    CHECK(Camera::Main()->Draws(task));
    pressBack();
    CHECK_FALSE(Camera::Main()->Draws(task));
    pressBack();

    App::GoAway(5);
    test.Frame(2);
    CHECK_FALSE(test.IsShown("menu"));

    SceneFile::GiveScene("TxMainMenu", R"({ "objects": [] })");
    test.Hud().ShowHelp();
    pressBack();
    std::string scenes;
    Scenes::Loaded.Add(nullptr, [&](const std::string& scene) { scenes += scene + " "; });
    test.Tap("home");
    test.Run(10);
    Scenes::Loaded.RemoveAll(nullptr);
    CHECK(scenes.starts_with("TransitionScene TxMainMenu "));
}

TEST_CASE("both faces are glad or sad with the child, and one of them says so in its language") {
    struct { int language; bool happy; const char* said; } cases[] = {
        {1, true, "praise_#_de"}, {1, false, "comfort_#_de"}, {2, true, "praise_#_en"}, {3, false, "comfort_#_en"}, {4, true, "praise_#_de"},
    };
    for (auto& each : cases) {
        CAPTURE(each.said);
        HudTest test;
        LocManTextManager::instance().currentLanguageIndex = each.language;
        test.Hud().SetFaces(each.happy, 2);
        std::string said = Sound::All().back()->clip->name;
        said[said.find('_') + 1] = '#';
        CHECK(said == each.said);
        for (auto* face : test.Find("bar").AllBelow<Character>()) CHECK(face->IsPlaying(each.happy ? "happy" : "sad"));
        test.Run(2.1f);
        for (auto* face : test.Find("bar").AllBelow<Character>()) CHECK(face->IsPlaying("idle"));
    }
}

TEST_CASE("a level up earns a gem, also on the highest level") {
    HudTest test(R"({ "name": "levels", "Blockcontroller": {} },)");
    for (int i = 0; i < 20; i++) test.Find<Blockcontroller>("levels").AddRound(true);
    CHECK(test.Hud().p_gems() == 2);
    CHECK(test.Find<Text>("gems").Words() == "2");
}
