/*
 * Tests the game of rows with a missing number, from the drawing of a block and of its wrong
 * answers up to whole sessions and single presses of a stone. A row has four numbers with equal
 * steps and one gap, and the checks put a number into the gap and see whether the steps come out
 * equal. The logged rows are judged in the same way, independently of the game's own verdict.
 */
#include "framework/exercises/answers.h"
#include "games/math_training/number_sequence/number_sequence.h"
#include "training_test.h"
#include <set>

using namespace math_training::number_sequence;

TEST_CASE("a block of rows has its level's steps and gaps, and keeps its margin") {
    struct {
        int level, size, greatest;
        bool falls;
        // Multisets, because a block may mix its rows in any order but must have each step and
        // each gap place exactly as often as listed.
        std::multiset<int> steps, gaps;
    } cases[] = {
        // level, size, greatest number, whether rows may fall, steps, gaps
        {0, 10, 97, false, {1, 1, 1, 1, 1, 1, 1, 1, 1, 1}, {2, 2, 2, 2, 2, 2, 3, 3, 3, 3}},
        {2, 12, 89, false, {1, 1, 1, 1, 1, 1, 5, 5, 10, 10}, {2, 2, 2, 2, 2, 2, 3, 3, 4, 4}},
        {4, 4, 99, true, {1, 1, 1, 3}, {1, 2, 2, 2}},
        {9, 10, 999, true, {1, 3, 3, 3, 4, 4, 4, 4, 4, 4}, {1, 1, 1, 2, 4, 4, 4, 4, 4, 4}},
    };
    for (auto& each : cases) {
        CAPTURE(each.level);
        // Gathered over all 60 blocks, since a single one may have no falling row by chance.
        bool fell = false;
        for (int i = 0; i < 60; i++) {
            std::multiset<int> steps, gaps;
            for (const g16Task& task : DrawBlock(LevelAt(each.level), each.size)) {
                auto row = task.numbers;
                // The gap is filled before the step is read, as it may be one of the first two
                // numbers: 4, _, 8, 10 with 6 in it gives a step of 2.
                auto gap = std::ranges::find(row, g16Task::missing);
                REQUIRE(gap != row.end());
                *gap = task.correctNum;
                int step = row[1] - row[0];
                CHECK((row[2] == row[1] + step && row[3] == row[2] + step));
                CHECK((std::ranges::min(row) >= 1 && std::ranges::max(row) <= each.greatest));
                // A falling row has a negative step, but the table lists sizes only. Gap places
                // are counted from 1.
                steps.insert(std::abs(step));
                gaps.insert(int(gap - row.begin()) + 1);
                fell = fell || step < 0;
            }
            CHECK(steps == each.steps);
            CHECK(gaps == each.gaps);
        }
        CHECK(fell == each.falls);
    }
}

TEST_CASE("wrong stones are near the missing one, not negative, and not in the row") {
    std::set<int> seen;
    for (int i = 0; i < 100; i++) {
        // The right answer is 1 and the row holds 2, 3 and 4, which leaves little room: 0 below,
        // and 5 and 6 above. Over 100 draws all of them must turn up, and nothing else.
        auto answers = DrawAnswers({{g16Task::missing, 2, 3, 4}, 1});
        std::set<int> different(answers.begin(), answers.end());
        CHECK((different.size() == 3 && different.contains(1)));
        seen.merge(different);
    }
    CHECK(seen == std::set{0, 1, 5, 6});
}

TEST_CASE("a child mends Bramm's bridge to the end") {
    TrainingTest child;
    for (int level : {1, 10}) {
        CAPTURE(level);
        child.Child().Settings.Ravolin().game16Level = level;
        child.Open("Game_16");
        auto rows = child.Play(80);
        REQUIRE(rows.size() > 60);
        CHECK(rows[1][3].As<int>() == level);
        int right = 0;
        for (size_t i = 1; i < rows.size(); i++) {  // … four stimuli, three answers, response response_time accurate
            std::vector<int> row;
            for (int column = 6; column < 10; column++) row.push_back(rows[i][column].As<int>());
            // The gap is logged as 0. That is unambiguous, since the numbers of a row are at least
            // 1.
            REQUIRE(std::ranges::count(row, 0) == 1);
            // Puts the response in the gap: 4, 0, 8, 10 with 6 has equal steps and fits, while 5
            // gives steps of 1, 3 and 2.
            std::ranges::replace(row, 0, rows[i][13].As<int>());
            bool fits = row[1] - row[0] == row[2] - row[1] && row[2] - row[1] == row[3] - row[2];
            CHECK(fits == rows[i][15].As<bool>());
            right += fits;
        }
        CHECK(child.Mistakes("i5_Game_16_WrongAnswer") == rows.size() - 1 - right);
        CHECK(right == doctest::Approx((rows.size() - 1) * 0.8).epsilon(0.05));
    }
}

TEST_CASE("on the bridge a time-out tells the coaching nothing else, a hasty near miss all there is") {
    TrainingTest child;
    auto told = [&] {
        std::string counts;
        for (auto trigger :
             {"ga02_3xNoAnswer", "tutorial_All_Wrong", "ga03_TooFast", "ga01_close", "i5_Game_16_WrongAnswer"})
            counts += std::to_string(child.Mistakes(trigger));
        // The mistakes are counted from the log. Clearing it makes each call tell only what is
        // new; otherwise the second result would begin with the 1 of the time-out.
        child.log.clear();
        return counts;
    };
    child.OpenAndSkip("Game_16");
    child.UntilRow();
    CHECK(child.Latest("response").As<int>() == -1);
    CHECK(child.Latest("response_time").As<int>() == 15000);
    CHECK(told() == "10000");

    auto& game = child.Find<Game_16>("Script");
    // The stone is pressed as soon as the game waits, which makes the answer hasty. Choosing the
    // wrong value nearest to the right one makes it close as well, so all triggers but the one for
    // no answer fire.
    child.Until([&] { return game.IsWaitingForAnswer(); });
    std::vector<int> values;
    int right = 0;
    for (auto& stone : game.Answers()) {
        values.push_back(stone->p_value());
        if (game.IsRight(*stone)) right = stone->p_value();
    }
    for (auto& stone : game.Answers())
        if (stone->p_value() == NearestWrong(values, right)) stone->Pressed({});
    child.UntilRow();
    CHECK(told() == "01111");
}

TEST_CASE("after a skipped tutorial the stones lie on the scaffold, and the right one flies into the gap") {
    TrainingTest child;
    child.SkipAtEachMark("Game_16", 8, [&] {
        auto& game = child.Find<Game_16>("Script");
        Ref<boxClass> right;
        for (auto& stone : game.Answers()) {
            CHECK(stone->Middle().y == doctest::Approx(589));
            CHECK(stone->object().Scale().x == 1);
            CHECK_FALSE(stone->p_showBorder());
            if (game.IsRight(*stone)) right = stone;
        }
        // Pressed right after the skip, so nothing left over from the tutorial may hold up the
        // flight or lead it elsewhere.
        right->Pressed({});
        child.Run(2.5f);
        CHECK(right->Middle().x == doctest::Approx(child.Find("gap").Position().x));
    });
}
