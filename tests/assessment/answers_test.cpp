/*
 * Plays the tests of the battery as a child would, by keys and touches, and checks timing, rows,
 * scores and the flow from introduction to end. `BatteryTest` opens a scene at a given item, waits
 * until the next one can be answered and reads the rows written so far. Cases share one child
 * across several scenes, so a new run is begun where grade or earlier steps would matter. Frames
 * last 1/64 s, which makes the expected times exact.
 */
#include "app/message_boxes/message_box.h"
#include "app/resources/resource.h"
#include "assessment/matrix_span/matrix_span.h"
#include "assessment/number_line/number_line.h"
#include "assessment/shared/alternate_input.h"
#include "assessment/shared/dot_patterns.h"
#include "battery_test.h"

TEST_CASE("an answer is timed from the frame that shows its item to that of the press; a pause adds nothing") {
    struct {
        const char* scene;
        Key key;
        const char* touched;
    } cases[] = {{"Test_RZ", Key::F, "keyJ"},
                 {"Test_ZA", Key::Keypad4, "7"},
                 {"Test_MV", Key::J, "keyF"},
                 {"Test_ZT", Key::J, "yes"}};
    BatteryTest child;
    for (auto& each : cases) {
        CAPTURE(each.scene);
        auto time = [&] { return child.Test().Rows().back()[child.Milliseconds].As<int>(); };
        child.OpenAt(each.scene, "1");
        // The press takes a frame of its own: 31 + 1 = 32 frames of 1/64 s are 500 ms. In the same
        // way 47 + 1 make 750 ms below.
        child.Frame(31);
        child.Keys({each.key});
        CHECK(time() == 500);

        // Pointer 0 stays down while pointer 1 answers, so a resting finger must not block the
        // touch.
        Input::PointerDown(0, Input::PixelsOf(child.Find("Script"), {0, 330}));  // a finger rests on the screen
        child.AwaitItem();
        child.Frame(47);
        child.Touch(each.touched, 1);
        CHECK(time() == 750);
        Input::PointerUp(0, {});

        child.AwaitItem();
        child.Frame(32);
        // While the test is held, neither its time runs nor do key and touch answer, so item 3 is
        // still open afterwards. Counted are the 32 frames before and 31 + 1 after, which make
        // 1000 ms.
        Clock::Hold(child.Test());
        child.Run(5);
        child.Keys({each.key});
        child.Touch(each.touched);
        Clock::LetGo(child.Test());
        child.Frame(31);
        CHECK(child.Test().CurrentItem().id == "3");
        child.Keys({each.key});
        CHECK(time() == 1000);
    }
}

TEST_CASE("the first box comes after its own wait, and no sooner") {
    BatteryTest child;
    child.OpenAt("Test_RZ", "B5");
    child.Keys({Key::F});
    // The box is due when the clip's length and another 0.97 s have passed since the answer. The
    // tolerance of 0.04 s is between two and three frames.
    float answered = Scenes::Seconds(), speaks = LocalizationManager::GetClip("txr/test/EndTutorial")->length;
    child.Await([] { return Scenes::Find("box"); });
    CHECK(std::abs(Scenes::Seconds() - answered - speaks - 0.97f) < 0.04f);
}

TEST_CASE("the first stones come 0.1 s after their target was told, those of the second block at once") {
    struct {
        const char* target;
        float rest;
    } cases[] = {{"5", 0.1f}, {"9", 0}};
    BatteryTest child;
    child.OpenAt("Test_ZT", "B4");
    child.Keys({Key::J});
    for (auto& each : cases) {
        child.Await([&] { return child.Find<Text>("number").Words() == each.target; });
        // The target's number is shown while the voice still speaks, so the rest is measured from
        // the frame in which the voice falls silent.
        child.Await([] { return !LocalizationManager::IsPlaying(); });
        float told = Scenes::Seconds();
        child.AwaitItem();
        CHECK(std::abs(Scenes::Seconds() - told - each.rest) < 0.04f);
    }
}

TEST_CASE("a practice item comes once more after a mistake, but not in the reaction test") {
    BatteryTest child;
    child.OpenAt("Test_MV", "B2");
    // The first mistake is commented by the voice and brings B2 back; the second is not, and B3
    // follows. A and 3 are no answers here and leave no row. A row tells the item, the right
    // answer, the given one and whether they agree.
    for (bool speaks : {true, false}) {
        child.AwaitItem();
        child.Keys({Key::A, Key::Alpha3, Key::F});
        CHECK(child.LastRow() == "B2 Item Right Item Left False 3 Dots 5 Number");
        CHECK(LocalizationManager::IsPlaying() == speaks);
    }
    // The heading, B1 and B2 twice.
    CHECK(child.Test().Rows().size() == 4);
    CHECK(child.Test().CurrentItem().id == "B3");

    child.OpenAt("Test_RZ", "B1");
    child.Keys({Key::J});
    CHECK(child.Test().CurrentItem().id == "B2");
}

TEST_CASE("typed answers have no leading zeros and two digits too many at most; their time begins with the first key") {
    using enum Key;
    BatteryTest child;
    child.OpenAt("Test_FZ", "1");
    child.Run(5);
    // Space enters nothing, the leading 0 is dropped, and 4 comes too late: the answer 11 has two
    // digits, so at most four are taken, "1023". Three times Backspace leaves "1", and the keypad
    // makes it "11".
    child.Keys({Space, Alpha0, Alpha1, Alpha0, Alpha2, Alpha3, Alpha4});
    CHECK(child.Find<Text>("typed").Words() == "1023");
    child.Keys({Backspace, Backspace, Backspace, Keypad1, Space});
    CHECK(child.LastRow() == "1 11 11 True 9,10,X,12");
    // 22 frames are 343 ms; the 5 s before the first key are not in it.
    CHECK(child.Test().Rows().back()[child.Milliseconds].As<int>() == 22 * 1000 / 64);
}

TEST_CASE("the later items go by the grade") {
    struct {
        const char *grade, *scene, *item, *shown;
    } cases[] = {
        // grade, scene, item, what it shows
        {"0", "Test_ZV", "8", "271"},
        {"5", "Test_ZV", "8", "4575"},
        {"3", "Test_RE", "14", "231 - 17 = X"},
        {"4", "Test_RE", "15", "10 = 6 + X"},
        {"4", "Test_FZ", "12", "X,400,405,410"},
        {"3", "Test_FZ", "16", "X,798,794"},
    };
    BatteryTest child;
    for (auto& each : cases) {
        // The grade belongs to the run, so a new one has to begin before the scene is opened.
        child.BeginRun(each.grade);
        child.OpenAt(each.scene, each.item);
        CHECK(child.Test().CurrentItem().stim == each.shown);
    }
}

TEST_CASE("a part of the calculations that runs out of time leaves its items open, and the next begins") {
    BatteryTest child;
    child.OpenAt("Test_RE", "11");
    // Typed but not confirmed, so the row of item 11 has None as its answer when the time is up.
    child.Keys({Key::Alpha5});
    child.Await([&] { return child.Test().CurrentItem().id == "15"; });
    // The row stands behind the heading, three practice items and ten items before it.
    CHECK(child.Told(child.Test().Rows().at(1 + 3 + 10)) == "11 15 None False 33 - 18 = X Subtraction");
    child.PlayUntil(
        [&] { return child.Test().CurrentItem().id == "17" && child.Awaits() == BatteryTest::Awaited::Answer; });
    CHECK(child.Find<Text>("left").Words() == "2 · 3 = ");
    child.PlayUntil(child.HasEnded);
    auto& scores = *child.Results().evaluationRequest;
    // The ten items before 11 give 7 additions and 3 subtractions. Items 11 to 14 ran out of time
    // and add nothing, while the part from 15 on is played to its end.
    CHECK(std::tuple(scores.test5AdditionScore, scores.test5SubtractionScore, scores.test5FillScore) ==
          std::tuple(7, 3, 4));
}

TEST_CASE("while parents look at results, no item below is answered, nor does its time run out") {
    BatteryTest child;
    child.OpenAt("Test_ZA", "1");
    // Counted beforehand, because opening the scene at an item may already have left rows.
    size_t rows = child.Test().Rows().size();
    VelmorMessagebox::Show("tx/menu/DashboardGate");
    child.Keys({Key::Alpha1, Key::Alpha2, Key::Alpha3});
    // Long enough for a time limit to run out if it went on below the box.
    child.Run(150);
    CHECK(child.Test().Rows().size() == rows);

    VelmorMessagebox::lastSpawnedMessageboxGameobject->OnEndMessageBox();
    child.Run(1);
    child.Keys({Key::Alpha1});
    CHECK(child.Test().Rows().size() == rows + 1);
}

TEST_CASE("a spoken number can be heard once more, and keys don't count meanwhile") {
    BatteryTest child;
    child.OpenAt("Test_ZV", "1");
    child.Touch("speaker");
    CHECK(LocalizationManager::IsPlaying());
    CHECK_FALSE(Scenes::Find("speaker"));
    // Must be ignored while the number is spoken, or the answer would be 749 instead of 49.
    child.Keys({Key::Alpha7});
    child.AwaitItem();
    child.Keys({Key::Alpha4, Key::Alpha9, Key::Space});
    CHECK(child.LastRow() == "1 49 49 True");
    CHECK(Scenes::Find("speaker"));
}

TEST_CASE("a tap on the number line marks the nearest number, and is right within five") {
    struct {
        float tapped;
        const char* row;
    } cases[] = {{77.4f, "1 72 77 True"}, {26.6f, "2 21 27 False"}, {104, "3 15 100 False"}, {-4, "4 2 0 True"}};
    // The tap is rounded and kept within 0 to 100: 77.4 becomes 77, just five from 72 and right;
    // 26.6 becomes 27, six from 21 and wrong; 104 becomes 100 and -4 becomes 0.
    BatteryTest child;
    child.OpenAt("Test_ZS", "1");
    for (auto& each : cases) {
        child.AwaitItem();
        child.TouchAt(Input::PixelsOf(child.Find("line"), Scenes::First<Test_ZS>()->PlaceOf(each.tapped)));
        CHECK(child.LastRow() == each.row);
    }
    child.Await(child.HasEnded);
    // The score is the mean distance from the target, so the smaller the better: 98 / 4 = 24.5.
    CHECK(child.Results().evaluationRequest->test7Score == (5 + 6 + 85 + 2) / 4.f);
}

TEST_CASE("three wrong patterns in a row end the memory test, whatever is said to the questions") {
    BatteryTest child;
    child.OpenAt("Test_MS", "1");
    Test_MS& test = *Scenes::First<Test_MS>();
    // The right pattern in third place starts the count anew; without it the test would end one
    // round earlier. "no" answers the question that comes before each pattern.
    for (bool right : {false, false, true, false, false, false}) {
        child.AwaitItem();
        child.Touch("no");
        REQUIRE_FALSE(test.AsksQuestion());
        CHECK_FALSE(Scenes::Find("next"));
        std::string pattern = test.CurrentItem().stim;
        // Marks one cell too many: 010100 becomes 110100.
        if (!right) pattern[pattern.find('0')] = '1';
        // A second tap takes the mark away again, so cells with 0 are tapped twice and end up
        // empty.
        for (size_t cell = 0; cell < pattern.size(); cell++)
            for (int taps = pattern[cell] == '1' ? 1 : 2; taps > 0; taps--)
                child.TouchAt(Hand::MiddleOf(test.Cell(cell)));
        child.Touch("next");
    }
    child.Run(0.1f);
    REQUIRE(child.HasEnded());
    CHECK(child.Results().evaluationRequest->test8Score == 1);
    auto& rows = child.Results().taskData->msList;
    // One heading, four practice rows and two for each of 16 items, the question first. Items that
    // were not reached get rows as well: row 17 = 5 + 2 * 6 is the question of item 7, with None
    // as its answer.
    REQUIRE(rows.size() == 1 + 4 + 32);
    CHECK(child.Told(rows[6]) == "1 010100 110100 False Reproduce 2 3");
    CHECK(child.Told(rows[17]) == "7 Area includes Dot None False Dot in Area 4 5");
}

TEST_CASE("an introduction waits for Backspace and for the start, and can be heard again once") {
    using Awaited = BatteryTest::Awaited;
    BatteryTest child;
    child.Open("Test_RE");
    child.Await([&] { return child.Awaits() == Awaited::Backspace; });
    // Gets a spoken reaction, but neither this nor another key takes the place of Backspace.
    child.Touch("confirm");
    CHECK(LocalizationManager::IsChannelPlaying(1));
    child.Run(30);
    CHECK(child.Awaits() == Awaited::Backspace);
    Input::KeyDown(Key::Alpha7);  // and stays down
    child.Run(30);
    CHECK_FALSE(LocalizationManager::IsChannelPlaying(1));
    Input::KeyUp(Key::Alpha7);
    child.Frame(2);
    child.Keys({Key::Backspace});

    child.Await([] { return Scenes::Find("space"); });
    child.Keys({Key::Space});  // Orvela hasn't finished
    child.Run(5);
    CHECK(child.Awaits() == Awaited::Start);
    child.Until(
        [&] { return Scenes::Find("orvela")->GetBelow<Character>()->IsPlaying("talk"); });  // she reminds the child
    // Starts the scene again, as the small scene time shows, and the speaker is gone the second
    // time.
    child.Touch("speaker");
    child.Frame(2);
    CHECK(Scenes::Seconds() < 1);
    CHECK_FALSE(Scenes::Find("speaker"));

    // Looks through the playing sources for the reminder by its clip's name. Space has to silence
    // it at once, not just begin the test.
    auto isReminded = [] {
        return std::ranges::any_of(Sound::All(), [](SoundSource* source) {
            return source->IsPlaying() && source->clip->name.find("stillthere") != std::string::npos;
        });
    };
    child.Await([&] { return child.Awaits() == Awaited::Backspace; });
    child.Keys({Key::Backspace});
    child.Await(isReminded);
    child.Keys({Key::Space});
    CHECK_FALSE(isReminded());
}

TEST_CASE("the pause menu begins a test anew once, and not after its first item") {
    BatteryTest child;
    // Leaves the pause menu open, so the caller has to go on by one of its buttons.
    auto offersRestart = [&] {
        child.Keys({Key::Escape});
        return Scenes::Find("repeat") != nullptr;
    };
    child.Open("Test_RZ");
    child.Run(5);
    REQUIRE(offersRestart());
    child.Press("repeat");
    child.Frame(2);
    CHECK(Scenes::Seconds() < 1);
    CHECK_FALSE(offersRestart());
    child.Press("play");

    // The one restart is used up by now. A new run makes sure that it is the open first item which
    // keeps the button away.
    child.BeginRun("2");
    child.OpenAt("Test_RZ", "1");
    CHECK_FALSE(offersRestart());
}

TEST_CASE("only a developer can skip a test, and it leaves no rows") {
    BatteryTest child;
    for (bool isDeveloper : {false, true}) {
        child.Child().developer = isDeveloper;
        child.Open("Test_ZA");
        CHECK(bool(Scenes::Find("N")) == isDeveloper);
        // Pressed in both rounds, so the key itself has to be refused as well, not just its button
        // hidden.
        AlternateInput::KeyDown(Key::N);
        child.Frame();
        CHECK(child.HasEnded() == isDeveloper);
    }
    CHECK(child.Results().taskData->zaList.empty());
}

TEST_CASE("the introductions have a mark for each step, and the clips by which boxes are timed fit") {
    const std::map<std::string, size_t> marks{
        {"instruktionen", 3}, {"testrz", 5}, {"testza", 4}, {"testmv", 2}, {"testzv", 4},
        {"testre", 5},        {"testzt", 2}, {"testzs", 2}, {"testms", 4}, {"testfz", 5},
    };
    GameTest child;
    for (int language : {1, 2}) {
        LocManTextManager::instance().currentLanguageIndex = language;
        for (auto& [clip, count] : marks) {
            // Both languages need the same number of marks, as the steps of an introduction follow
            // them.
            CAPTURE(clip);
            CHECK(LocalizationManager::ParseTiming(TxResource::Load<TextAsset>("txr/test/" + clip)->text).size() ==
                  count);
        }
        CHECK(LocalizationManager::GetClip("txr/test/Right")->length <= 1);
        CHECK(LocalizationManager::GetClip("txr/test/EndTutorial")->length >= 3.1f);
    }
}

TEST_CASE("scattered dots never touch, even on the smallest card") {
    constexpr float diameter = 44;
    for (int seed = 0; seed < 60; seed++) {
        auto dots = assessment::dots::Scattered(9, seed, {240, 300}, diameter);
        REQUIRE(dots.size() == 9);
        // Compares each pair of centres once. They must be more than 1.4 * 44 = 61.6 apart, while
        // dots would touch at 44.
        for (size_t i = 0; i < dots.size(); i++)
            for (size_t k = 0; k < i; k++) CHECK((dots[i] - dots[k]).Length() > diameter * 1.4f);
    }
}
