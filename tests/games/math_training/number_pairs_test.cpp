/*
 * Tests the game of filling a phial up to a target, its variant with vials, and a box of dots that
 * can be dragged. The blocks that choose targets and numbers are checked by themselves first, then
 * the rows of whole sessions, then single answers by click, key and finger. Several cases lower
 * the time left before they wait for the clock, because targets below 10 come only late in a game.
 */
#include "engine/drawing/camera.h"
#include "engine/input/events.h"
#include "framework/player.h"
#include "games/math_training/number_pairs/drag_pieces.h"
#include "games/math_training/number_pairs/phial_game.h"
#include "games/math_training/number_pairs/vial_game.h"
#include "training_test.h"

using namespace math_training::number_pairs;

namespace {

struct PairsTest : TrainingTest {
    Game_9_ZFR& Game() { return Find<Game_9_ZFR>("Script"); }
};

}  // namespace

TEST_CASE("number pairs: variants change every three blocks, and small targets take numbers away for good") {
    // The counter tells how far the row of three equal blocks has got: starting at -1 leaves three
    // A blocks, starting at 0 only two.
    for (auto [counter, variants] : {std::pair{-1, "AAABBBA"}, {0, "AABBBAA"}}) {
        Blocks blocks(counter);
        // The numbers of an A block are even, those of a B block odd.
        for (char variant : std::string(variants)) {
            // With 241 the target is still 10; from 240 on, as in the loop below, it is 5 to 9.
            REQUIRE(blocks.GenerateBlockIfNeccessary(0, 241));
            CHECK(blocks.Target() == 10);
            while (!blocks.IsUsedUp()) CHECK(blocks.TakeNumber() % 2 == (variant == 'B'));
        }
    }
    for (int level = 0; level < 7; level++) {
        Blocks blocks(-1);
        for (int count = 0; count < 200; count++) {
            int lastTarget = blocks.Target(), last = 0, tasks = 0;
            blocks.GenerateBlockIfNeccessary(level, 240);
            // A second call must change nothing as long as the block has numbers left.
            CHECK_FALSE(blocks.GenerateBlockIfNeccessary(level, 240));
            CHECK((blocks.Target() >= 5 && blocks.Target() <= 9 && blocks.Target() != lastTarget));
            for (; !blocks.IsUsedUp(); tasks++) {
                int number = blocks.TakeNumber();
                // The exchange stores this number and hands back the one before, so 3 after 3
                // fails while 3, 4, 3 passes.
                CHECK((number < blocks.Target() && number != std::exchange(last, number)));
            }
            CHECK(tasks == 10);
        }
        // The level's own list has changed, not just the block drawn from it: after 200 blocks its
        // last target is below 5.
        CHECK(blocks.GetCurrentLevelling(level).p_Targets.back() < 5);
    }
}

TEST_CASE("a child fills phials for ten minutes") {
    GameTest child;
    for (auto [level, percent] : {std::pair{4, 20}, {1, 80}}) {
        CAPTURE(level);
        int coins = child.Child().gold, right = 0;
        child.Child().Settings.Ravolin().game9Level = level;
        child.Open("Game_9_ZFR");
        auto rows = child.Play(percent);
        REQUIRE(rows.size() > 40);
        for (size_t i = 1; i < rows.size(); i++) {
            auto number = [&](int column) { return rows[i][column].As<int>(); };
            right += rows[i].back().As<bool>();
            // The target is in column 6, the number given in 8 and the response in 9: 6 and 4 for
            // a target of 10 is right.
            CHECK(rows[i].back().As<bool>() == (number(8) + number(9) == number(6)));
            // Level 4 shows numerals from the start. Level 1 shows dots for three blocks of ten
            // tasks and numerals after that.
            CHECK(rows[i][7].Text() == (level == 4 || i > 30 ? "zahl" : "punkte"));  // also when the level falls
        }
        // The session must have lasted into the time of the small targets.
        CHECK(rows.back()[6].As<int>() < 10);
        CHECK(right == doctest::Approx((rows.size() - 1) * percent / 100.0).epsilon(0.12));
        CHECK(child.Child().gold == coins + right);
        CHECK(child.log.find("Got trigger") == std::string::npos);
    }
    CHECK(child.Stored().at("summaries").as_array().size() == 2);
}

TEST_CASE("number pairs: the dots land in the free cells, those without room stay above, and all come home") {
    PairsTest child;
    for (auto [level, timeLeft] : {std::pair{1, 600}, {1, 200}, {4, 200}}) {
        child.Child().Settings.Ravolin().game9Level = level;
        child.OpenAndSkip("Game_9_ZFR");
        child.Game().GameTimeLeft(timeLeft);
        // Tries the exact number, one too few and one too many. If just one is missing, one too
        // few would be 0, which no phial holds, so 1 is taken again.
        for (int more : {0, -1, 1}) {
            child.UntilClockRuns();
            Phiole& task = child.Game().PresentPhial();
            int missing = child.Game().Missing(), choice = std::max(missing + more, 1);
            INFO(task.p_dotsL, " + ", choice, " for ", task.p_size);
            Phiole& chosen = child.Game().ChoiceOf(choice);
            Vec3 home = chosen.DotPlace(9);
            chosen.ClickTrigger();
            child.Run(4);
            for (int i = 1; i <= choice; i++) {
                // Dots and free cells are both counted from their far ends. If 3 are missing and 4
                // are chosen, dots 9, 8 and 7 land in the last three cells, and dot 6 stays 45
                // units above.
                Vec3 offset = chosen.DotPlace(10 - i) - task.DotPlace(task.p_size - i);
                if (i <= missing) CHECK(std::abs(offset.x) < 1);
                CHECK(std::abs(offset.y - (i <= missing ? 0 : 45)) < 2);
            }
            // Now 9.5 seconds after the click, the dots must be back where `home` was measured.
            child.Run(5.5f);
            CHECK(chosen.DotPlace(9).x == doctest::Approx(home.x));
            CHECK(chosen.DotPlace(9).y == doctest::Approx(home.y));
        }
    }
}

TEST_CASE("number pairs: of two keys the greater counts, but none from the target on; no answer is 0") {
    PairsTest child;
    child.OpenAndSkip("Game_9_ZFR");
    // This makes the target 9 at most, so the key 9 below cannot be an answer and the task runs
    // into its time-out.
    child.Game().GameTimeLeft(200);
    child.UntilClockRuns();
    child.Do("key Alpha9");
    child.UntilRow();
    CHECK(child.OwnColumns() == "targetsum modus number response response_time accurate");
    CHECK(child.Row(1).ends_with(" 0 15000 False"));
    child.UntilClockRuns();
    // Both keys go down before the next frame, so the game sees them together. 3 is below even the
    // smallest target, 5, and therefore counts.
    Input::KeyDown(Key::Alpha1);
    Input::KeyDown(Key::Keypad3);
    child.UntilRow();
    Input::KeyUp(Key::Alpha1);
    Input::KeyUp(Key::Keypad3);
    CHECK(child.Latest("response").As<int>() == 3);
}

TEST_CASE("number pairs: the answer is where the finger is lifted, unless that ends a pause") {
    PairsTest child;
    child.OpenAndSkip("Game_9_ZFR");
    child.UntilClockRuns();
    auto over = [&](int choice) { return Hand::MiddleOf(child.Game().ChoiceOf(choice).object()); };
    child.Hud().ShowHelp();
    child.Run(1);
    // The finger goes down while the help is open and comes up after it has closed. This release
    // belongs to the pause and must not choose the phial beneath it.
    Input::PointerDown(0, over(5));
    child.Frame(2);
    child.Hud().HideHelp();
    Input::PointerUp(0, over(5));
    child.Run(1);
    CHECK(child.Game().IsWaitingForAnswer());

    Input::PointerDown(0, over(5));
    child.Frame(2);
    Input::PointerMoved(0, over(7));
    child.Frame(2);
    CHECK(child.Game().IsWaitingForAnswer());
    Input::PointerUp(0, over(7));
    child.UntilRow();
    CHECK(child.Latest("response").As<int>() == 7);
}

TEST_CASE("number pairs: a skip leaves nothing of the tutorial") {
    PairsTest child;
    child.SkipAtEachMark("Game_9_ZFR", 8, [&] {
        CHECK(Scenes::All<Phiole>().size() == 10);
        CHECK((child.Game().PresentPhial().p_dotMode && child.Game().PresentPhial().p_dotsR == 0));
        for (Phiole* phial : Scenes::All<Phiole>()) {
            // The tutorial may fill both sides of a phial; after a skip at least one side must be
            // empty again.
            CHECK((phial->p_dotsL == 0 || phial->p_dotsR == 0));
            CHECK(phial->DotPlace(0).x - phial->object().Position().x == doctest::Approx(21.5f));
        }
    });
    child.SkipAtEachMark("Game_9_zfr2", 8, [&] { CHECK(Scenes::All<Vial>().size() == 10); });
}

TEST_CASE("number pairs with vials: no answer is -1, mistakes bring Tobix, and the fluid comes a block late") {
    PairsTest child;
    child.OpenAndSkip("Game_9_zfr2");
    child.Find<Blockcontroller>("Script").m_level(2);
    // Nobody answers this first task, so it ends as a time-out and adds no mistake with dots.
    child.UntilRow();
    CHECK(child.Row(1).ends_with(" -1 8000 False"));
    auto& game = child.Find<Game_9_zfr2>("Script");
    // From here on the tasks are answered, with none of them right.
    child.Find<Player>("Script").Begin(0);
    while (child.Rows().size() <= 10) child.UntilRow();
    // The level is already 3, but the tenth task still shows dots; the fluid comes with the
    // eleventh. Nine of the ten were answered wrongly, hence nine mistakes with dots. The eleventh
    // adds a close one but none with dots.
    CHECK(child.Latest("level").As<int>() == 3);
    CHECK(child.Latest("modus").Text() == "punkte");
    CHECK(child.Mistakes("i3_DotVialWrong") == 9);
    child.UntilRow();
    CHECK(game.PresentVial().mode == Vial::VialMode::Fluid);
    CHECK(child.Mistakes("i3_DotVialWrong") == 9);
    CHECK(child.Mistakes("ga01_close") == 10);
    CHECK(child.log.find("COULD NOT BE LOADED") == std::string::npos);
}

TEST_CASE("a box of dots is handed over on the left half, again and again, and springs back from the right one") {
    PairsTest child;
    child.Open("Pieces");
    auto box = [&]() -> Object& { return *child.Find("seven").Child("box"); };
    // Pulls the box towards the right edge; it must stop 10 units inside the view.
    child.Do("drag seven/box 1190 500");
    CHECK(box().Need<Sprite>().Bounds().Right() <= Camera::Main()->View().Right() - 10);
    child.Run(1);
    CHECK(box().LocalPosition().x == 0);
    for (int handed = 1; handed <= 4; handed++) {
        child.Do("drag seven/box 300 500");
        child.Run(8.5f);
        CHECK(box().LocalPosition().x == 0);
        CHECK(box().Children().size() == 7);
        CHECK(child.Find("kept").Children().size() == 7);
        // Each box handed over adds a set of points, up to three: after four there are still five
        // in all.
        CHECK(Scenes::All<DragDropPoints>().size() == 2 + std::min(handed, 3));
    }
}
