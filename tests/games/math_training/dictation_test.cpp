/*
 * Checks the game in which a spoken number is typed onto the stones of a door. The first case
 * draws blocks for several levels directly, and the others play the scene through TypingTest.
 * There NextNumber() hands over the number asked for, Push() types it and UntilRow() waits until
 * the task is logged. The time a case lets pass between these calls matters, since the response
 * time is checked against it.
 */
#include "games/math_training/dictation/dictation_tasks.h"
#include "typing_test.h"

using namespace math_training::dictation;

TEST_CASE("a dictation has its level's share of numbers with inversion, within its range") {
    struct {
        int level, size, least, most, leastInversions, mostInversions, small;
    } cases[] = {
        // level, size, least and greatest number, inversions (those up to 20 may add to them), numbers up to 20
        {0, 10, 2, 99, 2, 10, 8},   {6, 10, 2, 99, 7, 7, 1},       {7, 10, 1, 999, 5, 6, 1},
        {9, 10, 101, 999, 7, 7, 0}, {11, 12, 1001, 9999, 5, 5, 0}, {12, 10, 1001, 9999, 3, 3, 0},
    };
    for (auto& each : cases)
        for (int i = 0; i < 50; i++) {
            CAPTURE(each.level);
            auto block = DrawBlock(LevelAt(each.level));
            // The minimum of an empty block would be undefined, so a wrong size ends the case
            // before it is taken.
            REQUIRE(block.size() == each.size);
            CHECK(std::ranges::min(block) >= each.least);
            CHECK(std::ranges::max(block) <= each.most);
            // An inversion has both tens and units: 47 and 312 count, 40 and 305 don't.
            auto inversions = std::ranges::count_if(block, [](int number) { return number % 10 && number / 10 % 10; });
            // The inner brackets are needed because doctest can't take an && apart inside CHECK.
            CHECK((inversions >= each.leastInversions && inversions <= each.mostInversions));
            // This is a lower bound, as the other draws may happen to be 20 or less, too.
            CHECK(std::ranges::count_if(block, [](int number) { return number <= 20; }) >= each.small);
            CHECK(std::ranges::none_of(block, [](int number) { return number % 100 == 0; }));
        }
}

TEST_CASE("a child goes through the temple's doors to the end") {
    TypingTest child;
    for (int level : {1, 13}) {
        CAPTURE(level);
        child.Child().Settings.Ravolin().game15Level = level;
        child.Open("Game_15");
        auto rows = child.Play(80);
        REQUIRE(rows.size() > 35);
        // The first number shows that the level was taken over: it is above 1000 at level 13, but
        // not at level 1.
        CHECK((rows[1][6].As<int>() > 1000) == (level == 13));
        int right = 0;
        for (size_t i = 1; i < rows.size(); i++) {  // … stimulus audio textZahl textWords response time accurate
            CHECK((rows[i][6].As<int>() == rows[i][10].As<int>()) == rows[i][12].As<bool>());
            right += rows[i][12].As<bool>();
        }
        // Of 40 answers 32 should be right, and 31 to 33 pass.
        CHECK(right == doctest::Approx((rows.size() - 1) * 0.8).epsilon(0.05));
    }
}

TEST_CASE("the longest number has been said when the door's clock starts, four seconds after it has begun") {
    TypingTest child;
    child.OpenAndSkip("Game_15");
    for (int language : {1, 2}) {
        LocManTextManager::instance().currentLanguageIndex = language;
        // The call returns the length of the speech in seconds, so nothing has to be waited for.
        CHECK(Scenes::First<NumToStringAndAudioNew>()->PlayNumberAsAudio(7777) < 4);
    }
}

TEST_CASE("the door's clock runs on for a second after the last digit") {
    TypingTest child;
    child.OpenAndSkip("Game_15");
    std::string number = child.NextNumber();
    child.Run(2);
    child.Push(number);
    child.UntilRow();
    CHECK(child.OwnColumns() == "stimulus audio textZahl textWords response response_time accurate");
    // Two seconds of waiting and the one after the last digit make 3000 ms; the tolerance leaves
    // room for some frames.
    CHECK(child.Latest("response_time").As<int>() == doctest::Approx(3000).epsilon(0.05));

    number = child.NextNumber();
    // With less than half a second left, the extra second no longer fits. The time stops at 10000
    // ms, yet the number typed still counts.
    child.Until([&] { return child.Hud().Clock_GetTimer() < 0.5f; });
    child.Push(number);
    child.UntilRow();
    CHECK(child.Latest("response_time").As<int>() == 10000);
    CHECK(child.Latest("accurate").As<bool>());
}

TEST_CASE("swapped digits stay on the stones, the door falls asleep, and the coaching hears of it") {
    struct {
        // The two counts say how often the inversion messages for two and for three digits are
        // expected; the four-digit numbers of level 11 bring neither.
        int level, ofTwo, ofThree;
    } cases[] = {{7, 1, 0}, {10, 0, 1}, {11, 0, 0}};
    TypingTest child;
    for (auto& each : cases) {
        CAPTURE(each.level);
        child.Child().Settings.Ravolin().game15Level = each.level;
        child.OpenAndSkip("Game_15");
        std::string swapped = child.NextNumberSwapped();
        // Typing after 0.8 seconds is quick enough to bring ga03_TooFast besides the inversion.
        child.Run(0.8f);
        child.Push(swapped);
        child.UntilRow();
        // The stones keep what was typed, while the box below shows the right number. Only the
        // last two digits are compared, so 174 has to end with the 7 and 4 on the stones.
        CHECK(swapped.ends_with(child.Words("tens/stone/digit") + child.Words("units/stone/digit")));
        CHECK(child.Find<boxClass>("inputBox").p_value() == child.Game().Target());
        CHECK(child.Find<Character>("door").IsPlaying("eyes_closed"));
        CHECK(child.Mistakes("ga03_TooFast") == 1);
        CHECK(child.Mistakes("i4a_SwitchedNumbers2") == each.ofTwo);
        CHECK(child.Mistakes("spa031_inversion_zehner") == each.ofTwo);
        CHECK(child.Mistakes("i4b_SwitchedNumbers3") == each.ofThree);
        CHECK(child.Mistakes("spa032_inversion_hunderter") == each.ofThree);
    }
}

TEST_CASE("nothing of the doors' tutorial is left in the first task") {
    TypingTest child;
    child.SkipAtEachMark("Game_15", 5, [&] {
        CHECK_FALSE(Scenes::Find("wordBox"));
        CHECK(child.Words("tens/stone/digit") + child.Words("units/stone/digit") == "");
        CHECK(child.Find<Sprite>("fadeOut").Alpha() == 0);
        CHECK(Scenes::Find("keys")->Scale().x == 1);
    });
}
