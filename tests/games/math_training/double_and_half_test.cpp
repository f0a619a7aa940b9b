/*
 * Checks the game of doubling and halving with three answer cards, and its prototype. Blocks are
 * drawn directly in the first case; the others open a scene and let tasks time out, tap cards or
 * hand the answers to a simulated player. What happened is then read from the logged rows, the
 * coaching's mistakes, the stored summaries or the objects in the scene. A player is started with
 * Begin() only after the scene is open and the tutorial skipped.
 */
#include "engine/clock.h"
#include "framework/player.h"
#include "games/math_training/double_and_half/double_and_half.h"
#include "games/math_training/double_and_half/prototype.h"
#include "training_test.h"
#include <set>

using namespace math_training::double_and_half;

TEST_CASE("a block has its doubles before its halves, and a wrong answer near each right one") {
    struct {
        int level, size, greatest;
        // One letter stands for each task, in the order of the block.
        std::string kinds;
    } cases[] = {
        // level, size, greatest number, doubles and halves
        {0, 10, 10, "dddddddddd"},
        {1, 10, 10, "hhhhhhhhhh"},
        {4, 10, 10, "dddddhhhhh"},
        {5, 7, 20, "dddhhh"},
    };
    TrainingTest quietLog;
    for (auto& each : cases) {
        CAPTURE(each.level);
        std::set<int> seen;
        for (int i = 0; i < 60; i++) {
            std::string kinds;
            // The empty question has the number 0. No first task can equal it unnoticed, because
            // doubling 0 would put a 0 among the answers, which the check for the smallest one
            // rules out.
            Question former{};
            for (const Question& task : DrawBlock(LevelAt(each.level), each.size)) {
                kinds += task.divide ? 'h' : 'd';
                // The same number may follow only with the other kind, such as the half of 4 after
                // the double of 4.
                CHECK_FALSE((task.BoxTop == former.BoxTop && task.divide == former.divide));
                CHECK_FALSE((task.divide && task.BoxTop % 2 == 1));
                std::set<int> answers(task.answers.begin(), task.answers.end());
                CHECK((answers.size() == 3 && answers.contains(task.Right())));
                // The right answer counts itself, so more than one means that a wrong one lies
                // within 2 of it: for 8, the answers 8, 6 and 3 pass.
                CHECK(std::ranges::count_if(answers, [&](int answer) { return abs(answer - task.Right()) <= 2; }) > 1);
                // merge() moves numbers out of the set, so it has to come after the checks on it.
                seen.merge(answers);
                former = task;
            }
            CHECK(kinds == each.kinds);
        }
        // Sixty blocks are enough to expect that both ends of the range turn up, not merely that
        // they are kept to.
        CHECK(*seen.begin() == 1);
        CHECK(*seen.rbegin() == each.greatest);
    }
}

TEST_CASE("a child doubles and halves to the end") {
    TrainingTest child;
    for (auto [level, cards] : {std::pair{1, "Punkte"}, {10, "Text"}}) {
        CAPTURE(level);
        child.Child().Settings.Ravolin().game13Level = level;
        child.Open("Game_13");
        auto rows = child.Play(80);
        REQUIRE(rows.size() > 60);
        CHECK(rows[1][10].Text() == cards);
        int right = 0;
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];  // … stimulus answer1 answer2 answer3 boxtype calctype response response_time accurate
            // Halving in whole numbers loses nothing here, because odd numbers are only doubled.
            int top = row[6].As<int>(), expected = row[11].Text() == "multi" ? 2 * top : top / 2;
            CHECK((row[12].As<int>() == expected) == row[14].As<bool>());
            right += row[14].As<bool>();
        }
        CHECK(right == doctest::Approx((rows.size() - 1) * 0.8).epsilon(0.05));
        CHECK(child.Mistakes("ga01_close") > 0);
    }
}

TEST_CASE("the spirits' first task has its own level's time, and without a tap no response") {
    TrainingTest child;
    child.Child().Settings.Ravolin().game13Level = 10;
    child.OpenAndSkip("Game_13");
    child.UntilRow();
    CHECK(child.OwnColumns() == "stimulus answer1 answer2 answer3 boxtype calctype response response_time accurate");
    CHECK(child.Latest("response").As<int>() == -1);
    CHECK(child.Latest("response_time").As<int>() == 5000);
    // The mistake is counted with the first missed task already, whatever number its name holds.
    CHECK(child.Mistakes("ga02_3xNoAnswer") == 1);
    CHECK(child.Mistakes("ga01_close") == 0);
}

TEST_CASE("help that falls due with the last task still comes, and then the game ends") {
    TrainingTest child;
    for (bool accepts : {false, true}) {
        CAPTURE(accepts);
        child.OpenAndSkip("Game_13");
        child.UntilRow();
        child.UntilClockRuns();
        // The game's time now runs out during the second task, which makes it the last; the count
        // of 2 below relies on that.
        child.Find<Game_13>("Script").GameTimeLeft(1);
        for (int i = 0; i < 7; i++) {
            // Each trigger falls into a round of its own; together they make the help due.
            TxCoachingManager::NextRound();
            TxCoachingManager::SendTrigger(TxCoachingManager::Trigger::tutorial_All_Wrong);
        }
        child.Press(accepts ? "tutorial" : "goOn");
        if (accepts) {
            child.UntilTutorialEnds();
            child.Press("play");
        }
        child.Until([] { return Scenes::ActiveName() != "Game_13"; });
        child.Run(5);
        auto summaries = child.Stored().at("summaries").as_array();
        // The child is kept for both runs, so the second one finds the summary of the first beside
        // its own.
        CHECK(summaries.size() == 1 + accepts);
        CHECK(summaries.back().at("summary").at("count") == 2);
    }
}

TEST_CASE("a block's right answers are logs; the blue spirit fetches an odd number, the red one an even one") {
    TrainingTest child;
    for (auto [percent, spirit] : {std::pair{90, "blue eater"}, {100, "red eater"}}) {
        CAPTURE(percent);
        child.OpenAndSkip("Game_13");
        child.Find<Player>("Script").Begin(percent);
        for (int i = 0; i < 10; i++) child.UntilRow();
        double lastRow = Clock::Seconds();
        child.Run(6);
        CHECK(Scenes::Find(spirit));
        // One log stands for each right answer of the ten: 90 percent gives 9, an odd number, and
        // 100 percent gives 10.
        CHECK(child.Find("logs").AllBelow<Sprite>().size() == percent / 10);
        child.Until([] { return Scenes::Find("camp")->Child("label")->IsShown(); });
        // The camp's label is due 10.7 seconds after the last row, with about a quarter of a
        // second to spare either way.
        CHECK(Clock::Seconds() - lastRow == doctest::Approx(1.5 + 9 + 0.2).epsilon(0.02));
    }
}

TEST_CASE("from one task to the next the spirits stay") {
    TrainingTest child;
    child.OpenAndSkip("Game_13");
    child.UntilClockRuns();
    child.Find<Player>("Script").Begin(100);
    // The 960 frames are looked at one by one, since a gap of a single frame between two spirits
    // would be missed otherwise.
    for (int frame = 0; frame < 15 * 64; frame++) {
        child.Frame();
        REQUIRE((Scenes::Find("doubling") || Scenes::Find("halving")));
    }
    // This makes sure that the frames above spanned a change of tasks.
    CHECK(child.Rows().size() >= 3);
}

TEST_CASE("nothing of the spirits' tutorial is left in the first task") {
    TrainingTest child;
    child.SkipAtEachMark("Game_13", 6, [&] {
        CHECK_FALSE((Scenes::Find("welcome") || Scenes::Find("halving")));
        for (auto& card : child.Find<Game_13>("Script").Answers()) {
            CHECK(card->Middle().y == doctest::Approx(130));
            CHECK(card->p_sprite_background->Alpha() == 1);
        }
    });
}

TEST_CASE("the solution of the halving example is gone when the tutorial turns to doubling") {
    TrainingTest child;
    child.Open("Game_13");
    auto& camp = child.Find<SpiritCamp>("camp");
    // The cards may not exist yet, hence the check for empty. The border on the third card tells
    // that the solution is being shown, so there is something to clear away.
    child.Until([&] { return !camp.Answers().empty() && camp.Answers()[2]->p_showBorder(); });
    child.Until([] { return !Scenes::Find("halving"); });
    CHECK_FALSE(camp.Top().p_showBorder());
    for (auto& card : camp.Answers()) {
        CHECK_FALSE(card->p_showBorder());
        CHECK(card->p_sprite_background->Alpha() == 1);
    }
}

TEST_CASE("the prototype judges by the task's kind, and brings the wood after two tasks") {
    TrainingTest child;
    child.Open("Testgame_2");
    auto& camp = child.Find<SpiritCamp>("camp");
    for (int task = 1; task <= 20; task++) {
        child.Until([&] { return !camp.Answers().empty() && camp.Answers()[0]->p_clickable; });
        child.Run(5.5f);
        const Question& asked = child.Find<Testgame_2>("Script").Asked();
        CHECK(std::set(asked.answers.begin(), asked.answers.end()).size() == 3);
        CHECK(bool(Scenes::Find("halving")) == asked.divide);

        // The card changes with the task (1, 2, 0, 1 and so on), whether it is right or not, so
        // the coin is worked out from its value.
        boxClass& card = *camp.Answers()[task % 3];
        // The sum is taken before the taps: one coin more for a right card, none for a wrong one.
        int coins = child.Hud().p_coins() + (card.p_value() == asked.Right());
        card.Pressed({});
        // The second tap must not earn another coin.
        card.Pressed({});
        CHECK(child.Hud().p_coins() == coins);
        child.Run(8.5f);
        CHECK(bool(Scenes::Find("wood")) == (task % 2 == 0));
    }
}
