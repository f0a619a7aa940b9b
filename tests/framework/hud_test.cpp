/*
 * Plays through the HUD in a scene "Game" with the app's own content: the task's clock, hourglass,
 * coins and gems, the help box, the pause menu and the two faces. The tests call the HUD or tap
 * its buttons, let time run, and then look at pictures, words, sounds and the game clock. Help box
 * and pause menu can both hold that clock and hide the tasks, so their tests open and close them
 * in different orders and also leave the scene while they are open.
 */
#include "hud_test.h"
#include "app/scenes/scene_loader.h"
#include "engine/drawing/camera.h"
#include "flow/game_manager.h"
#include "framework/hud/tablet_pause.h"
#include "framework/levels/math_level_controller.h"
#include "framework/levels/reading_level_controller.h"
#include <algorithm>

TEST_CASE("the task's clock: set, run, stop, run out") {
    HudTest test;
    UIControl& hud = test.Hud();
    CHECK(hud.Clock_GetTimeTakenInMs() == 0);  // of the ten seconds that it has at first
    hud.Clock_SetTimer(10);
    // The clock is set but not started, so this second must not count, and neither must the one
    // after the stop. Of 10 seconds 4 are used, which leaves 6 and a bar filled to 0.6.
    test.Run(1);
    hud.Clock_StartTimer();
    test.Run(4);
    hud.Clock_StopTimer();
    test.Run(1);
    CHECK(hud.Clock_GetTimer() == doctest::Approx(6));
    CHECK(test.Find("time left").Child("fill")->Need<Sprite>().Fill() == doctest::Approx(0.6));
    CHECK(hud.Clock_GetTimeTakenInMs() == 4000);
    int told = 0;
    hud.p_script_clock->TimesUp.Add(nullptr, [&] { told++; });
    // Starting again goes on from the 6 seconds left. The listener must hear of the end once, not
    // in every frame after it.
    hud.Clock_StartTimer();
    test.Until([&] { return hud.p_clock_timeisup(); });
    CHECK(told == 1);
    CHECK(Sound::All().back()->clip->name == "time_up");
    CHECK(Sound::All().back()->volume == 0.8f);
    // Once run out, the clock keeps its state: the time taken stays at the full 10000 ms however
    // long one waits, until a new time is set.
    test.Run(1);
    CHECK(hud.p_clock_timeisup());
    CHECK(hud.Clock_GetTimeTakenInMs() == 10000);
    hud.Clock_SetTimer(5);
    CHECK_FALSE(hud.p_clock_timeisup());
}

TEST_CASE("the hourglass shows how much of the game is left") {
    HudTest test;
    // The full picture lasts from 100 down to at least 70. At the other end 5 still shows picture
    // 1, while everything below it, negative values included, shows the empty one.
    struct {
        float percent;
        const char* picture;
    } cases[] = {
        {100, "5"}, {99, "5"}, {70, "5"}, {60, "4"}, {30, "2"}, {5, "1"}, {4.9f, "0"}, {0, "0"}, {-7, "0"},
    };
    for (auto& each : cases) {
        CAPTURE(each.percent);
        test.Hud().SetHourglassPercent(each.percent);
        CHECK(test.Find<Sprite>("hourglass").PictureName() == std::string("hourglass_") + each.picture);
    }
}

TEST_CASE("an hourglass of ten pictures leaves some out") {
    HudTest test(R"({ "name": "clock", "Sandclock": { "p_sprite_sandclock": "glass", "m_str_hourglassSpriteNames": [
        "tx/gfx/ui/hourglass_0", "tx/gfx/ui/hourglass_1", "tx/gfx/ui/hourglass_2", "tx/gfx/ui/hourglass_3", "tx/gfx/ui/hourglass_4",
        "tx/gfx/ui/hourglass_5", "tx/gfx/ui/coin", "tx/gfx/ui/coin", "tx/gfx/ui/coin", "tx/gfx/ui/gem" ] } }, { "name": "glass", "Sprite": {} },)");
    // 45, 55 and 85 percent share the sixth picture and 95 jumps to the tenth. The coins stand in
    // places seven to nine, so one of them would show up here if a picture between were chosen.
    for (auto [percent, picture] :
         {std::pair{45, "hourglass_5"}, {55, "hourglass_5"}, {85, "hourglass_5"}, {95, "gem"}}) {
        test.Find<Sandclock>("clock").SetHourglassPercent(percent);
        CHECK(test.Find<Sprite>("glass").PictureName() == picture);
    }
}

TEST_CASE("coins are heard and seen, and count for the game") {
    // The count is static and outlives scenes. It is set before the HUD exists, so the check after
    // it shows that the start of the game clears it.
    TxGameManager::coinsEarnedLastGame = 7;
    HudTest test;
    CHECK(TxGameManager::coinsEarnedLastGame == 0);
    // A source may have no clip, so that is asked before its name.
    auto sounds = [] {
        return std::ranges::count_if(Sound::All(),
                                     [](auto* source) { return source->clip && source->clip->name == "coin"; });
    };
    size_t parts = test.Find("bar").Children().size();
    test.Hud().p_coins(0);
    CHECK(sounds() == 0);
    CHECK(test.Find("bar").Children().size() == parts);
    test.Hud().p_coins(3);
    CHECK(sounds() == 1);
    // Three coins together make one sound and one new object in the bar, not three of each; zero
    // coins made neither.
    CHECK(test.Find("bar").Children().size() == parts + 1);
    CHECK(test.Find<Text>("coins").Words() == "3");
    CHECK(TxGameManager::coinsEarnedLastGame == 3);
}

TEST_CASE("in the tutorial the help box asks whether to skip it") {
    HudTest test(
        R"({ "name": "music", "SoundSource": { "clip": "txr/sfx/ambient/game_20", "group": "Music", "playAtStart": true } },)");
    UIControl& hud = test.Hud();
    int skipped = 0;
    hud.SkipTutorial.Add(nullptr, [&] { skipped++; });
    hud.skipBTN->Show();
    test.Frame();
    Ref<SoundSource> effect = Sound::PlayOnce("tx/sfx/success_big");
    test.Tap("skipBTN");
    // Time runs for the test but the game's clock is held. The voice must get on in that second
    // nevertheless, and the music must go on, while the effect is gone.
    double before = Clock::Seconds();
    test.Run(1);
    CHECK(Clock::Seconds() == before);
    CHECK_FALSE(effect);
    CHECK(test.Find<SoundSource>("voice").Place() > 0.9f);  // heard, though all else stands still
    CHECK(test.Find<SpokenHint>("voice").clip == "tx/hud/skip_question");
    CHECK(test.Find("repeat").Child("face")->Need<Sprite>().PictureName() == "button_repeat");
    CHECK(test.Find<SoundSource>("music").IsPlaying());
    hud.ShowHelp();  // changes nothing
    CHECK(test.Find<SoundSource>("voice").IsPlaying());
    test.Tap("play");
    CHECK(skipped == 1);
    CHECK(hud.TutorialActive);  // that is the game's matter
    CHECK_FALSE(test.IsShown("skipBTN"));
    test.Run(1);
    CHECK(Clock::Seconds() > before);
}

TEST_CASE("in the game the help box is a pause, and the tasks can't be seen") {
    HudTest test(R"({ "name": "task", "layer": "HideOnPause" },)");
    UIControl& hud = test.Hud();
    // The same "play" button skips the tutorial in the other mode, so here the event itself is a
    // failure.
    hud.SkipTutorial.Add(nullptr, [] { FAIL("skipped"); });
    hud.TutorialActive = false;
    Ref<SoundSource> effect = Sound::PlayOnce("tx/sfx/success_big");
    test.Tap("help");
    test.Run(3);
    CHECK_FALSE(Camera::Main()->Draws(test.Find("task")));
    CHECK(test.Find<SpokenHint>("voice").clip == "tx/hud/pause");
    CHECK(test.Find("repeat").Child("face")->Need<Sprite>().PictureName() == "button_start_over");
    // Unlike in the tutorial, the effect survives the pause, even after three seconds.
    CHECK(effect->IsPlaying());
    test.Tap("play");
    CHECK(Camera::Main()->Draws(test.Find("task")));
    CHECK_FALSE(Clock::IsHeld());

    test.Tap("help");
    // The pause is left by starting over, with a changed speed. The new game must begin neither
    // held nor at double speed.
    Clock::Scale(2);
    test.Tap("repeat");
    test.Frame(2);
    CHECK_FALSE(Clock::IsHeld());
    CHECK(Clock::Scale() == 1);
    // The HUD is looked up again, because the reference above was taken before the restart.
    CHECK(test.Hud().TutorialActive);  // the game began anew
}

TEST_CASE("the pause menu opens with the back key and leaves the help box's freeze alone") {
    HudTest test(R"({ "name": "task", "layer": "HideOnPause" },)");
    Object& task = test.Find("task");
    TxSceneLoader::instance();  // brings the menu
    auto pressBack = [&] { Input::KeyDown(Key::Escape), Input::KeyUp(Key::Escape), test.Frame(2); };
    // Picks the sources that play while the game's clock is held: the voices of the help box and
    // of the menu.
    auto speaks = [](SoundSource* each) { return each->IsPlaying() && each->object().RunsWithoutTimeScale(); };
    test.Hud().ShowHelp();
    test.Run(1);
    pressBack();
    CHECK(test.IsShown("menu"));
    CHECK(std::ranges::count_if(Sound::All(), speaks) == 1);  // the help box is silent below it
    // Closing the menu must not release what the help box holds. Clock and tasks come back only
    // when the box closes too.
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

    test.log.clear();
    // Leaving the app and coming back must not open the menu. The log was cleared before, so it
    // must hold exactly these two lines.
    App::GoAway(5);
    test.Frame(2);
    CHECK_FALSE(test.IsShown("menu"));
    CHECK(test.log == "PAUSE\nRESUME\n");

    SceneFile::GiveScene("TxMainMenu", R"({ "objects": [] })");
    // Both the box and the menu are open when "home" is tapped, so the way to the main menu has to
    // work out of two holds at once.
    test.Hud().ShowHelp();
    pressBack();
    std::string scenes;
    Scenes::Loaded.Add(nullptr, [&](const std::string& scene) { scenes += scene + " "; });
    test.Tap("home");
    test.Run(10);
    // The listener writes to a local string, so it must be removed before that string goes out of
    // scope.
    Scenes::Loaded.RemoveAll(nullptr);
    CHECK(scenes.starts_with("TransitionScene TxMainMenu "));
    for (const char* menu : {"TxMainMenu", "TherapistMenu"}) {  // there is nothing to pause
        test.Load(menu, R"({ "objects": [] })");
        pressBack();
        CHECK_FALSE(test.IsShown("menu"));
    }

    test.Load("Game_1_ZS1", R"({ "objects": [] })");
    pressBack();
    App::LinkOpened.Raise("txravolin://mylink");
    CHECK_FALSE(test.IsShown("menu"));
    // The link has closed the menu, so a single press must open it again. If the menu still
    // believed itself open, this press would only close it.
    pressBack();
    CHECK(test.IsShown("menu"));
    Scenes::Load("TxMainMenu");  // by a link that signs in
    test.Frame(2);
    // A scene loaded from elsewhere must also close the menu and release the clock; otherwise the
    // new scene would stand still.
    CHECK_FALSE(test.IsShown("menu"));
    CHECK_FALSE(Clock::IsHeld());
}

TEST_CASE("both faces are glad with the child, or curious, and one of them says so in its language") {
    // Languages 1 and 4 are answered in German, 2 and 3 in English.
    struct {
        int language;
        bool happy;
        const char* said;
    } cases[] = {
        {1, true, "praise__de"},   {1, false, "comfort__de"}, {2, true, "praise__en"},
        {3, false, "comfort__en"}, {4, true, "praise__de"},
    };
    for (auto& each : cases) {
        CAPTURE(each.said);
        HudTest test;
        LocManTextManager::instance().currentLanguageIndex = each.language;
        test.Hud().SetFaces(each.happy, 2);
        std::string said = Sound::All().back()->clip->name;
        // The digits are removed from the clip's name so that any numbered variant counts. The
        // character is unsigned because isdigit is undefined for negative values.
        std::erase_if(said, [](unsigned char c) { return std::isdigit(c); });
        CHECK(said == each.said);
        for (auto* face : test.Find("bar").AllBelow<Character>())
            CHECK(face->IsPlaying(each.happy ? "happy" : "curious"));
        // The mood was asked for 2 seconds; just after that both faces must be idle again.
        test.Run(2.1f);
        for (auto* face : test.Find("bar").AllBelow<Character>()) CHECK(face->IsPlaying("idle"));
    }
}

TEST_CASE("hidden faces stand still, muted ones say nothing") {
    // Each round tests one switch alone: hidden but not muted, then shown but muted.
    for (bool hidden : {true, false}) {
        HudTest test;
        test.Hud().p_hide_portraits(hidden);
        size_t sounds = Sound::All().size();
        test.Hud().SetFaces(true, 2, !hidden);
        // The bool counts as 0 or 1: hidden faces still make one sound, muted ones none.
        CHECK(Sound::All().size() == sounds + hidden);
        CHECK(test.IsShown("morwick") == !hidden);
        // Hidden faces are asked for explicitly, since the loop is meant to check that they
        // haven't begun to move.
        for (auto* face : test.Find("bar").AllBelow<Character>(Hidden::Included))
            CHECK(face->IsPlaying("happy") == !hidden);
    }
}

TEST_CASE("a level up earns a gem in math games only, also on the highest level") {
    HudTest test(R"({ "name": "levels", "Blockcontroller": {} },)");
    // Twenty right rounds must bring exactly two gems, so rounds without a level up add none.
    for (int i = 0; i < 20; i++) test.Find<Blockcontroller>("levels").AddRound(true);
    CHECK(test.Hud().p_gems() == 2);
    CHECK(test.Find<Text>("gems").Words() == "2");

    HudTest reading(R"({ "name": "levels", "TxsBlockController": { "maxLevel": 2 } },)");
    auto& levels = reading.Find<TxsBlockController>("levels");
    for (int i = 0; i < 20; i++) levels.PlayerResponse(true, true, TxsBlockController::Evaluation::Enabled);
    // The reading game has gone up to level 1 and stays there, which shows that levels were gained
    // while the gems stayed at 0.
    CHECK(levels.CurrentLevel() == 1);
    CHECK(reading.Hud().p_gems() == 0);
}
