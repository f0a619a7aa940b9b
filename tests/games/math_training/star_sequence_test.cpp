/*
 * Checks that stars are tapped back in the order shown or, in some tasks, in reverse, in the scene
 * "Game_4_COR". One case plays whole games and recomputes each verdict from the places in the
 * result rows; the others tap single places or skip the tutorial halfway. A place is a number from
 * 0 to 15, and a negative cell in a row stands for none.
 */
#include "engine/input/events.h"
#include "games/math_training/star_sequence/star_sequence.h"
#include "training_test.h"
#include <algorithm>

/// "stimulus1" to "stimulus8" and so on, without the empty ones.
static std::vector<int> Places(const MixedRow& row, int first) {
    std::vector<int> places;
    // Stops at the first negative cell or after eight: cells 5, 9, -1 give {5, 9}.
    for (int i = first; i < first + 8 && row[i].As<int>() >= 0; i++) places.push_back(row[i].As<int>());
    return places;
}

TEST_CASE("a child taps stars, some of them backwards") {
    struct {
        int level, percent;
    } cases[] = {{1, 50}, {2, 100}, {14, 70}};
    // Both are indexed by level - 1: the stars of a task, and how many tasks in a block of ten run
    // backwards. Level 14 has 8 stars and 3 such tasks.
    constexpr int stars[] = {2, 2, 3, 3, 4, 4, 5, 5, 6, 6, 7, 7, 8, 8},
                  backwards[] = {0, 1, 1, 3, 1, 3, 1, 3, 1, 3, 1, 3, 1, 3};
    GameTest child;
    for (auto& each : cases) {
        CAPTURE(each.level);
        child.Child().Settings.Ravolin().game4Level = each.level;
        child.Open("Game_4_COR");
        auto rows = child.Play(each.percent);
        REQUIRE(rows.size() > 20);
        CHECK(rows[1][3].As<int>() == each.level);
        int right = 0, reversed = 0, levelOfBlock = 0;
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];  // platform datetime day level block trial reverse stimulus… response… response_time
                                  // accurate… accurate
            int level = row[3].As<int>(), trial = row[5].As<int>();
            auto shown = Places(row, 7), tapped = Places(row, 15);
            CHECK(int(shown.size()) == stars[level - 1]);
            // Only the copy is turned round; the row keeps the order in which the stars were
            // shown.
            if (row[6].As<bool>()) std::ranges::reverse(shown);
            CHECK((tapped == shown) == row[32].As<bool>());
            // The first single verdict compares column with column, even in a backwards task: if
            // 3, 9 is rightly answered with 9, 3, it is false while the whole is true.
            CHECK(row[24].As<bool>() == (tapped[0] == row[7].As<int>()));
            right += row[32].As<bool>();

            // The level of trial 1 decides for the whole block, even if later rows carry another
            // one.
            if (trial == 1) levelOfBlock = level, reversed = 0;
            reversed += row[6].As<bool>();
            // A block that the end of the game cuts short never reaches trial 10 and is not
            // checked.
            if (trial == 10) CHECK(reversed == backwards[levelOfBlock - 1]);
        }
        CHECK(right == doctest::Approx((rows.size() - 1) * each.percent / 100.0).epsilon(0.07));
    }
}

TEST_CASE("stars: a place that is tapped twice counts once, and a tap too many not at all") {
    TrainingTest child;
    child.OpenAndSkip("Game_4_COR");
    child.UntilClockRuns();
    auto& game = child.Find<Game_4_COR>("Script");
    // A copy, as it is compared with the row after the task is over.
    std::vector<int> right = game.RightTaps();
    REQUIRE(right.size() == 2);
    Input::PointerMoved(0, Hand::MiddleOf(game.Field().Place(5)));
    child.Frame();
    CHECK(Scenes::Find("hovered"));
    Input::PointerMoved(0, {});
    child.Frame();
    CHECK_FALSE(Scenes::Find("hovered"));
    // The lowest place that is not part of the answer: 2 if the right ones are 0 and 1.
    int another = 0;
    while (std::ranges::count(right, another)) another++;
    // Four taps for an answer of two: the repeated first place and the surplus last one must both
    // be missing from the response.
    for (int place : {right[0], right[0], right[1], another}) game.Field().Place(place).Need<PressArea>().OnMouseDown();
    child.UntilRow();
    CHECK(Places(child.Rows()[1], 15) == right);
    CHECK(child.Latest("accurate").As<bool>());
}

TEST_CASE("stars: a skip takes the tutorial's taps and its sign away") {
    TrainingTest child;
    for (bool untilSign : {false, true}) {
        CAPTURE(untilSign);
        child.Open("Game_4_COR");
        const Starfield& field = child.Find<Game_4_COR>("Script").Field();
        // Skips at two moments: while the mark of a tapped star exists, and while the sign for
        // backwards is on.
        child.Until([&] { return untilSign ? field.m_reverseMode() : Scenes::Find("StarTapped(Clone)") != nullptr; });
        child.Hud().HideHelp();
        // Checked without a frame in between, so the skip itself has to switch the sign off.
        CHECK_FALSE(field.m_reverseMode());
        child.UntilClockRuns();
        child.Run(0.5f);  // the task's last star goes
        for (int place = 0; place < 16; place++) CHECK(field.Place(place).Children().empty());
    }
}
