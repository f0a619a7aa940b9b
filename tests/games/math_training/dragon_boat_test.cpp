/*
 * Checks the game in which the result of an addition or subtraction is picked from three numbers.
 * Two cases draw tasks from a Generator, which deals out additions in bags of ten and so has to be
 * kept from one Next() to the following. The others play the scene with a simulated child, with
 * taps at chosen moments, or with a tutorial cut short.
 */
#include "games/math_training/dragon_boat/dragon_boat.h"
#include "training_test.h"
#include <set>

using namespace math_training::dragon_boat;

TEST_CASE("dragon boats: each task has its result and two other numbers, and each bag its additions") {
    for (int number = 0; number < 39; number++) {
        CAPTURE(number);
        const Level& level = LevelAt(number);
        Generator generator;
        int additions = 0;
        for (int i = 1; i <= 200; i++) {
            Cargo task = generator.Next(level);
            CAPTURE(task.Text());
            CHECK((task.first <= level.maxFirst && task.second >= 1));
            CHECK((task.Result() >= 1 && task.Result() <= level.maxSum));
            std::set<int> answers(task.answers.begin(), task.answers.end());
            CHECK(answers.size() == 3);
            // erase() proves that the result was among the answers and leaves the two wrong ones
            // for the next check.
            CHECK(answers.erase(task.Result()) == 1);
            // Wrong answers have a tighter limit than the result: with a greatest sum of 10 the
            // result may be 10, but a wrong answer at most 9.
            CHECK((*answers.begin() >= 1 && *answers.rbegin() < level.maxSum));
            if (number == 0) CHECK(answers.contains(task.Result() - 1));
            additions += task.isAddition;
            // The exchange sets the count back to 0, so that each bag of ten is counted for
            // itself.
            if (i % 10 == 0) CHECK(std::exchange(additions, 0) == level.additions);
        }
    }
}

TEST_CASE("dragon boats: a subtraction that is left over for the first level has three different answers, too") {
    SceneTest logs;
    Level first = LevelAt(0);
    // The level is a copy, so the swap doesn't reach the game's own table.
    std::swap(first.additions, first.subtractions);
    Generator generator;
    for (int i = 0; i < 50; i++) {
        Cargo task = generator.Next(first);
        std::set<int> answers(task.answers.begin(), task.answers.end());
        CHECK((answers.size() == 3 && *answers.begin() > 0));
    }
    CHECK(logs.log.find("ERROR: 1/1 -> 0 / 2") != std::string::npos);
}

TEST_CASE("a child finds the boats' results for ten minutes; the last task earns no coin") {
    GameTest child;
    for (auto [level, percent] : {std::pair{18, 20}, {35, 100}}) {
        CAPTURE(level);
        int coins = child.Child().gold, right = 0;
        child.Child().Settings.Ravolin().game7Level = level;
        child.Open("Game_7_MVE");
        auto rows = child.Play(percent);
        REQUIRE(rows.size() > 40);
        CHECK(rows[1][3].As<int>() == level);
        for (size_t i = 1; i < rows.size(); i++) right += rows[i].back().As<bool>();
        CHECK(right == doctest::Approx((rows.size() - 1) * percent / 100.0).epsilon(0.12));
        // The last row is taken off if it was right: 30 right answers bring 29 coins if the last
        // is among them, otherwise 30.
        CHECK(child.Child().gold == coins + right - rows.back().back().As<bool>());
        CHECK((child.Mistakes("ga01_close") > 0) == (percent < 100));
    }
    CHECK(child.Stored().at("summaries").as_array().size() == 2);
}

TEST_CASE("dragon boats: a tap before the clock counts only if none has counted since it last started") {
    TrainingTest child;
    child.OpenAndSkip("Game_7_MVE");
    auto& game = child.Find<Game_7_MVE>("Script");
    auto tapEarly = [&] {
        // The cards become clickable before the clock starts, which leaves a moment for the early
        // tap.
        child.Until([&] { return !game.Answers().empty() && game.Answers()[0]->p_clickable; });
        game.Answers()[0]->Pressed({});
    };
    child.UntilRow();
    CHECK(child.OwnColumns() ==
          "maxsum modus_left modus_right modus_responses stimulus_left stimulus_right number_left "
          "number_right number1 number2 number3 response response_time accurate");
    CHECK(child.Row(1).ends_with(" 0 10000 False"));
    // The answers are numbered from right to left.
    CHECK(game.Answers()[0]->Middle().x > game.Answers()[2]->Middle().x);

    child.UntilClockRuns();
    game.Answers()[1]->Pressed({});
    // The first tap has been taken, so this one changes nothing.
    game.Answers()[2]->Pressed({});
    child.UntilRow();
    CHECK(child.Latest("response") == child.Latest("number2"));

    // A tap has counted since the clock last started, in the task before, so this one is ignored
    // and the task runs out.
    tapEarly();
    child.UntilRow();
    CHECK(child.Latest("response").As<int>() == 0);

    // None counted in the task that ran out, so this early tap is taken, with a response time of
    // 0.
    tapEarly();
    child.UntilRow();
    CHECK(child.Latest("response") == child.Latest("number1"));
    CHECK(child.Latest("response_time").As<int>() == 0);
}

TEST_CASE("dragon boats: a skip leaves nothing of the tutorial") {
    TrainingTest child;
    child.SkipAtEachMark("Game_7_MVE", 3, [&] {
        CHECK(Scenes::All<boxClass>().size() == 5);
        CHECK(child.Find("boats").Position().x == doctest::Approx(600));
        CHECK(child.Find("scroll").Position().y == doctest::Approx(140).epsilon(0.01));
    });
}
