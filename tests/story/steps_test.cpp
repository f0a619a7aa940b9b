/*
 * Runs short step texts in a small story scene and checks when steps follow each other, what their
 * commands do and what is said about mistakes. A step text is handed to the fixture, time is let
 * pass, and then the step counter, the objects or the log are read. The counter names the step to
 * come, so it is already 1 when step 0 has been carried out. The last tests are about leaving a
 * scene early.
 */
#include "app/scenes/scene_loader.h"
#include "app/sound/voice.h"
#include "story_test.h"

TEST_CASE("a step follows a mark of the voice, a permitted tap, or the end of a pause") {
    StoryTest test("CS_00_In", R"(
0: voice tx/v
1: pause 2 s
2: wait; tap
3: resume
4: wait; next in 2 s
5: nothing
6: end)");
    CHECK(test.Step() == 1);  // the first comes by itself
    // Reaching 2 means that step 1 has begun its pause. Step 2, which permits the tap, has not run
    // yet, so the tap below is lost.
    test.Run(1.5f);
    CHECK(test.Step() == 2);
    test.Tools().Trigger_MouseDown();
    test.Frame();
    test.Run(2);
    CHECK(test.Step() == 2);  // nothing was to be tapped, and the voice pauses
    test.Run(0.7f);
    CHECK(test.Step() == 3);
    test.Run(10);
    CHECK(test.Step() == 3);  // the voice waits
    // Two taps and a mark arrive before the same frame. They lead one step on, and the second
    // frame shows that the surplus isn't kept for later.
    test.Tools().Trigger_MouseDown();
    test.Tools().Trigger_MouseDown();
    LocalizationManager::OnTrigger.Raise();
    test.Frame();
    CHECK(test.Step() == 4);  // one step a frame, whatever leads to it
    test.Frame();
    CHECK(test.Step() == 4);
    test.Run(1);
    CHECK(test.Step() == 5);
    // Step 4 asks for the next one in 2 seconds: after 1.9 it is still waited for, after 2.1 it
    // has come.
    test.Run(1.9f);
    CHECK(test.Step() == 5);
    test.Run(0.2f);
    CHECK(test.Step() == 6);
}

TEST_CASE("commands do what they say") {
    // Results are compared as text. Rounding to whole units swallows what a frame more or less
    // makes, and "hidden" is added for what can't be seen.
    auto where = [](Object& it) {
        return fmt::format("{:.0f} {:.0f}{}", it.Position().x, it.Position().y, it.IsShown() ? "" : " hidden");
    };
    // Gives back a function and not a place, because the object is only there once a case has
    // built its scene.
    auto at = [=](const char* name) { return [=](StoryTest& test) { return where(test.Find(name)); }; };
    auto item = [=](StoryTest& test) { return where(test.Tools().Item()); };
    auto size = [](StoryTest& test) {
        return fmt::format("{:.2f} {:.2f}", test.Find("star").Scale().x, test.Find("star").Scale().y);
    };
    auto alpha = [](StoryTest& test) { return fmt::format("{:.1f}", test.Find<Sprite>("star").Alpha()); };
    auto itemAlpha = [](StoryTest& test) { return fmt::format("{:.1f}", test.Tools().Item().Need<Sprite>().Alpha()); };
    auto words = [](const char* name) { return [=](StoryTest& test) { return test.Find<::Text>(name).Words(); }; };
    auto overlay = [=](const char* part) {
        return [=](StoryTest& test) { return where(*test.Tools().object().Child(part)); };
    };
    // Lists the elements in the order of the children, not of the command, so "fireItem air" gives
    // "air fireItem ".
    auto found = [](StoryTest& test) {
        std::string names;
        for (Object* each : test.Tools().object().Child("elements")->Children())
            if (each->Child("on")->IsShown()) names += each->name + " ";
        return names;
    };
    auto cover = [](const char* colour) {
        return [=](StoryTest& test) {
            return fmt::format("{:.1f}", test.Tools().object().Child(colour)->Need<Sprite>().Alpha());
        };
    };
    // One source plays both sounds after each other: at 1.4 seconds the wind has faded to 0.0, and
    // at 3.1 the rain has reached its 0.2.
    auto ambient = [](StoryTest& test) {
        auto& source = test.Tools().Need<SoundSource>();
        return fmt::format("{} {:.1f}", source.clip->name, source.volume);
    };
    auto playing = [](StoryTest& test) { return test.Find<::Character>("Tobix").Playing(); };
    auto sounds = [](StoryTest& test) { return test.Tools().Need<SoundSource>().IsPlaying() ? "sounds" : "silent"; };
    // Each case reads one value after so many seconds. "2 times" goes there and back, so after 2.1
    // seconds the star is at 0 again. Moves along different axes run side by side, while a later
    // one along the same axis takes the place of the first. A fade through white of 2 seconds with
    // 3 of rest takes 1 to cover, rests until 4 and is half gone at 4.5.
    struct {
        std::string commands;
        float seconds;
        std::function<std::string(StoryTest&)> what;
        std::string is;
    } cases[] = {
        {"move star by 100 50 in 2 s, linear", 1, at("star"), "50 25"},
        {"move star by 100 50 in 1 s, after 1 s", 0.9f, at("star"), "0 0"},
        {"move star by 100 50 in 1 s, 2 times", 2.1f, at("star"), "0 0"},
        {"move star by 100 0 in 1 s, for ever, linear", 101.5f, at("star"), "50 0"},
        {"move star from -100 0 in 2 s, linear", 1, at("star"), "-50 0"},
        {"put moon 300 200; move star to moon in 1 s", 1.1f, at("star"), "300 200"},
        {"put moon 300 200; move star to x of moon in 1 s; move star by 0 7 in 1 s", 1.1f, at("star"), "300 7"},
        {"move star by 0 50 in 1 s, for ever; move star by 0 0 in 1 s", 2.9f, at("star"), "0 0"},
        {"hide moon star; show star", 0, at("star"), "0 0"},
        {"hide moon star", 0, at("moon"), "0 0 hidden"},
        {"later 1 s hide moon star", 0.9f, at("star"), "0 0"},
        {"later 1 s hide moon star", 1.1f, at("star"), "0 0 hidden"},
        {"size star 0.5 in 1 s", 1.1f, size, "0.50 0.50"},
        {"size star 0.5 2 in 1 s", 1.1f, size, "0.50 2.00"},
        {"appear star 2 s", 1, alpha, "0.5"},
        {"vanish star 1 s", 1.2f, at("star"), "0 0 hidden"},
        {"pale star 0.4 in 1 s", 1.1f, alpha, "0.4"},
        {"scrolls 3", 0, words("count"), "3 /  12"},
        {"item bow", 2.1f, item, "600 170"},
        {"item bow; pack item", 2.2f, item, "-295 95 hidden"},  // where the bag waits
        {"item bow; pack item; item star", 3, item, "600 170"},
        {"item bow; vanish item 0.3 s; later 1 s item star", 1.1f, itemAlpha, "1.0"},
        {"bring bag", 2.1f, overlay("bag"), "-95 95"},
        {"bring ball; item icon_ball_moon", 2.1f, overlay("ball"), "1295 95 hidden"},  // the large one is enough
        {"elements fireItem air", 0, found, "air fireItem "},
        {"point", 1.8f, overlay("hand"), "652 52"},
        {"point; point back", 0.6f, overlay("hand"), "1320 -460"},
        {"fade in black 2 s, after 1 s", 2, cover("black"), "0.5"},
        {"fade through white 2 s, resting 3 s", 3, cover("white"), "1.0"},
        {"fade through white 2 s, resting 3 s", 4.5f, cover("white"), "0.5"},
        {"ambient wind 0.4; ambient rain 0.2", 1.4f, ambient, "wind 0.0"},
        {"ambient wind 0.4; ambient rain 0.2", 3.1f, ambient, "rain 0.2"},
        {"ambient wind 0.4; ambient stops", 0.1f, sounds, "silent"},
        {"Tobix wave, then nod; Tobix halts", 1.5f, playing, "wave"},
        {"Tobix wave, then nod; Tobix halts; Tobix goes on", 1.5f, playing, "nod"},
        {"Tobix wave", 0, playing, "wave"},
        {"Tobix wave, then nod", 1.5f, playing, "nod"},
        {"Tobix softly wave; Tobix next nod", 0.5f, playing, "wave"},
    };
    for (auto& each : cases) {
        CAPTURE(each.commands);
        // A new scene for each case, so that no movement or sound of another case is left in it.
        StoryTest test("CS_00_In", fmt::format("0: {}\n1: end // bow star moon Tobix wave nod", each.commands));
        test.Run(each.seconds);
        CHECK(each.what(test) == each.is);
        // A command that was understood leaves nothing in the log, so a misspelt case can't pass
        // by chance.
        CHECK(test.log == "");
    }
}

TEST_CASE("whoever hasn't tapped is no longer asked to when the scene has ended") {
    // Step 1 permits a tap but doesn't wait, so the voice runs on and its next mark leads to the
    // end without one.
    StoryTest test("CS_00_In", "0: voice tx/v\n1: tap; item bow\n2: end");
    Object& hint = *test.Tools().Item().Child("tapHint");
    test.Run(1.5f);
    CHECK(hint.IsActive());
    test.Run(1);
    CHECK_FALSE(hint.IsActive());
}

TEST_CASE("what makes no sense in the steps is told with its line, the rest goes on") {
    // The expected words are searched for within the log, so a case may give just the part that
    // matters. A command on a continued line is told with the line it stands on, not the one its
    // step began on. Step 1 stands twice in the second last case because the range 0-2 includes
    // it.
    struct {
        std::string steps, told;
    } cases[] = {
        {"0: dance\n1: end", "CS_00_In, line 1: 'dance': there is no command 'dance'"},
        {"0: hide star,\n   moon moves\n1: end", "line 2: 'moon moves': there is no command 'moon'"},
        {"0: move star by here 0\n1: end", "'here' should be a number"},
        {"0: move star by 1 0 upwards\n1: end", "'upwards' is no way to move"},
        {"0: pause\n1: end", "something is missing at the end"},
        {"0: resume now\n1: end", "'now' is too much"},
        {"0: nothing\n2: end", "CS_00_In: step 1 is missing"},
        {"0-2: nothing\n1, 3: end", "line 2: step 1 stands there twice"},
        {"first: nothing\n0: end", "line 1: 'first' is no number of a step"},
    };
    for (auto& each : cases) {
        CAPTURE(each.steps);
        StoryTest test("CS_00_In", each.steps);
        CHECK_MESSAGE(test.log.find(each.told) != std::string::npos, test.log);
        // Even with a mistake in it the scene has started and step 0 is behind it.
        CHECK(test.Step() == 1);
    }
}

TEST_CASE("the menu can skip a scene after five seconds") {
    StoryTest test("CS_00_In", "0: nothing\n1: end");
    test.Run(4.9f);
    test.Tools().skipCutscene();
    CHECK_FALSE(TxSceneLoader::instance().IsInTransition());
    // Together 5.1 seconds, just past the limit, while the first attempt at 4.9 had to do nothing.
    test.Run(0.2f);
    test.Tools().skipCutscene();
    CHECK(TxSceneLoader::instance().IsInTransition());
}

TEST_CASE("eleven presses at the right edge leave a scene at any time, but only at a stretch") {
    StoryTest test("CS_00_In", "0: nothing\n1: end");
    // Twelve presses with more than a second between them must not add up. If they did, the quick
    // ones below would leave the scene too early.
    for (int press = 1; press <= 12; press++) test.Do("tap gui_right\nsleep 1.1");
    for (int press = 1; press <= 11; press++) {
        // Checked before each press, so it is the eleventh and none before it that leaves.
        CHECK_FALSE(TxSceneLoader::instance().IsInTransition());
        test.Do("tap gui_right");
    }
    CHECK(TxSceneLoader::instance().IsInTransition());
}
