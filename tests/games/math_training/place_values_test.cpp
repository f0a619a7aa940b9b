/*
 * Draws blocks of numbers and compares their zeros with the level's, then has a simulated child
 * type answers in the scene "Game_14". A case that needs a certain level writes it to the settings
 * before it opens the scene. Digits are pushed one place after another, the test waits for the
 * next result row, and the verdict, the response and the coaching counts are read from there. Row
 * 0 holds the column names, so tasks begin at row 1.
 */
#include "framework/player.h"
#include "games/math_training/place_values/place_values.h"
#include "games/math_training/place_values/place_values_tasks.h"
#include "typing_test.h"

using namespace math_training::place_values;

TEST_CASE("a block of numbers in blocks has its level's zeros, and no others") {
    struct {
        int level, size;
        // Sorted as text and joined by single spaces, so the order in which a block comes does not
        // matter here.
        const char* patterns;
    } cases[] = {
        // level, size, the block with 1 for every other digit
        {0, 10, "10 11 11 11 11 11 11 11 11 11"},
        {4, 10, "10 10 10 11 11 11 11 11 11 11"},
        {5, 10, "101 101 110 110 111 111 111 111 111 111"},
        {8, 10, "100 100 101 101 110 110 111 111 111 111"},
        {8, 3, "101 110 110"},
        {11, 10, "1001 1010 1011 1101 1110 1111 1111 1111 1111 1111"},
    };
    for (auto& each : cases) {
        CAPTURE(each.level);
        std::vector<std::string> patterns;
        // Each number is reduced to where its zeros are: 305 becomes "101" and 40 becomes "10".
        // The reference from `emplace_back` lets the replacement change the stored string itself.
        for (int number : DrawBlock(LevelAt(each.level), each.size)) {
            std::string& digits = patterns.emplace_back(std::to_string(number));
            std::ranges::replace_if(
                digits, [](char digit) { return digit != '0'; }, '1');
        }
        // Has to come before the sorting, which loses the order of drawing: the last number drawn
        // must have a zero in the units and another digit in the tens, such as 40 or 340.
        CHECK(patterns.back().ends_with("10"));
        std::ranges::sort(patterns);
        CHECK(Join(patterns, " ") == each.patterns);
    }
}

TEST_CASE("a child plays at Kamila's till to the end") {
    TypingTest child;
    // The second number is how many digits a stimulus of that level has.
    for (auto [level, digits] : {std::pair{1, 2}, {12, 4}}) {
        CAPTURE(level);
        child.Child().Settings.Ravolin().game14Level = level;
        child.Open("Game_14");
        auto rows = child.Play(80);
        REQUIRE(rows.size() > 50);
        CHECK(rows[1][6].Text().size() == digits);
        int right = 0;
        for (size_t i = 1; i < rows.size(); i++) {  // … stimulus response response_time accurate
            // Compares two truths, so it fails for a right answer marked wrong as well as for a
            // wrong one marked right.
            CHECK((rows[i][6].As<int>() == rows[i][7].As<int>()) == rows[i][9].As<bool>());
            right += rows[i][9].As<bool>();
        }
        // The tolerance is relative: with 60 tasks 48 right ones are expected, and 46 to 50 pass.
        CHECK(right == doctest::Approx((rows.size() - 1) * 0.8).epsilon(0.05));
    }
}

TEST_CASE("a player goes on with a number that somebody has begun") {
    TypingTest child;
    child.OpenAndSkip("Game_14");
    // One digit is there before the player starts. A player that typed the whole number from its
    // first digit would end up with a wrong answer.
    child.Push(child.NextNumber().substr(0, 1));
    child.Find<Player>("Script").Begin(100);
    child.UntilRow();
    CHECK(child.Latest("accurate").As<bool>());
}

TEST_CASE("digits are typed from the highest place down") {
    TypingTest child;
    child.Child().Settings.Ravolin().game14Level = 6;
    child.OpenAndSkip("Game_14");
    child.Run(2.5f);
    child.Push("7");  // too early
    std::string number = child.NextNumber();
    auto& hundreds = child.Find<boxClass>("hunderter");
    child.Run(2);
    child.Push("0");
    // The box still holds the full first digit, so neither the early 7 nor the 0 has taken
    // anything from it. With 437 it is 4 here and falls to 0 once the 4 is typed.
    CHECK(hundreds.p_value() == number[0] - '0');
    child.Push(number.substr(0, 1));
    CHECK(hundreds.p_value() == 0);
    CHECK(child.Words("hundreds/field/digit") == number.substr(0, 1));

    // The test case runs from its top again for every subcase, so each of them starts with a new
    // game in which just the hundreds are typed.
    SUBCASE("the last one stops the clock, and one more counts for nothing") {
        child.Push(number.substr(1) + "7");
        child.UntilRow();
        CHECK(child.OwnColumns() == "stimulus response response_time accurate");
        CHECK(child.Latest("response").Text() == number);
        // The two seconds run since the number was asked for, give or take about 100 milliseconds.
        CHECK(child.Latest("response_time").As<int>() == doctest::Approx(2000).epsilon(0.05));
        CHECK(child.Hud().p_coins() == 1);
    }
    SUBCASE("a time-out judges them as a shorter number; the right one is shown after that") {
        // The units stay open, so of 437 the response is 43.
        child.Push(number.substr(1, 1));
        child.UntilRow();
        CHECK(child.Latest("response").Text() == number.substr(0, 2));
        CHECK(child.Latest("response_time").As<int>() == 10000);
        CHECK(child.Mistakes("ga02_3xNoAnswer") == 1);
        // Still empty when the row is written; the missing digit and the whole number are looked
        // for four seconds later.
        CHECK(child.Words("till/result/card/background/text") == "");
        child.Run(4);
        CHECK(child.Words("units/field/digit") == number.substr(2));
        CHECK(child.Words("till/result/card/background/text") == number);
    }
    SUBCASE("one that follows another within half a second counts when the time is up") {
        // With less than 0.2 seconds left, 0.35 more take the clock past its end, yet the last
        // digit still comes within half a second of the one before it.
        child.Until([&] { return child.Hud().Clock_GetTimer() < 0.2f; });
        child.Push(number.substr(1, 1));
        child.Run(0.35f);
        REQUIRE(child.Hud().p_clock_timeisup());
        child.Push(number.substr(2));
        child.UntilRow();
        CHECK(child.Latest("accurate").As<bool>());
    }
}

TEST_CASE("the till tells the coaching of swapped digits, up to three places") {
    struct {
        int level, ofTwo, ofThree;
    } cases[] = {{4, 1, 0}, {6, 0, 1}, {10, 0, 0}};
    TypingTest child;
    // The same child opens the game three times, and the expected counts are no running totals:
    // after the 1 of level 4, level 6 expects 0 again.
    for (auto& each : cases) {
        CAPTURE(each.level);
        child.Child().Settings.Ravolin().game14Level = each.level;
        child.OpenAndSkip("Game_14");
        child.Push(child.NextNumberSwapped());
        child.UntilRow();
        CHECK(child.Mistakes("i4a_SwitchedNumbers2") == each.ofTwo);
        CHECK(child.Mistakes("i4b_SwitchedNumbers3") == each.ofThree);
        // A swapped number is a wrong answer, but it must not be counted as a close one too,
        // whatever the number of places.
        CHECK(child.Mistakes("ga01_close") == 0);
    }
}

TEST_CASE("nothing of the till's tutorial is left in the first task, which the developers' aid solves") {
    TypingTest child;
    child.SkipAtEachMark("Game_14", 10, [&] {
        CHECK_FALSE(Scenes::Find("hunderter"));
        // The joined text is empty only if both fields are.
        CHECK(child.Words("tens/field/digit") + child.Words("units/field/digit") == "");
        child.Find<Game_14>("Script").AutomaticallyEnterNumbersForTesting();
        child.UntilRow();
        CHECK(child.Latest("accurate").As<bool>());
    });
}
