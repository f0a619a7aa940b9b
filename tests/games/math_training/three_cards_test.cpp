/*
 * Tests the blocks of cards that are generated for each level, and then the placing of three cards
 * on a number line in the scene "Game_2_ZS3". Generated cards are checked as one flat list, so
 * rules about neighbours also hold across tasks. The playing cases send pointer events through the
 * input, wait until the game takes an answer, and read the outcome from the result rows and the
 * coins.
 */
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "games/math_training/three_cards/three_cards.h"
#include "training_test.h"

using namespace math_training::three_cards;

TEST_CASE("three cards: every block has its level's cards, and no number close to those before it") {
    // Twenty blocks of each level, so that a rule which is broken only now and then is noticed
    // too.
    for (int number = 0; number < 16; number++)
        for (int blocks = 0; blocks < 20; blocks++) {
            CAPTURE(number);
            const Level& level = LevelAt(number);
            std::vector<Card> cards;
            int mixed = 0;
            for (const Triple& task : GenerateRounds(level)) {
                cards.insert(cards.end(), task.begin(), task.end());
                // A task is mixed as soon as two neighbours differ; if both pairs are equal, all
                // three cards are.
                mixed += task[0].type != task[1].type || task[1].type != task[2].type;
            }
            REQUIRE(cards.size() == 30);
            // Four tasks of three take twelve of the fourteen, and the two left have to share a
            // task with a card of another type.
            CHECK(mixed == (number == 8 ? 1 : level.mixed));  // fourteen numbers leave two over
            CHECK(std::ranges::count(cards, level.line == 20 ? CardType::box20 : CardType::box100, &Card::type) ==
                  level.quantities);
            for (int i = 0; i < 30; i++) {
                int value = cards[i].value;
                CHECK(Value(cards[i].text) == value);
                // Neither the ends nor the middle of the line are asked: on a line to 20 that
                // leaves 1 to 9 and 11 to 19.
                CHECK((value > 0 && value < level.line && value != level.line / 2));
                // Looks back at up to two cards, also into the previous task. On the line to 20
                // they merely have to differ; on the longer one 41 after 40 is too close and 42 is
                // not.
                for (int before = std::max(i - 2, 0); before < i; before++)
                    CHECK(std::abs(value - cards[before].value) > (level.line == 20 ? 0 : 1));
            }
        }
}

TEST_CASE("a child slides three cards over the line for ten minutes") {
    GameTest child;
    for (auto [level, percent] : {std::pair{1, 20}, {7, 80}}) {
        CAPTURE(level);
        int coins = child.Child().gold, right = 0;
        child.Child().Settings.Ravolin().game2Level = level;
        child.Open("Game_2_ZS3");
        auto rows = child.Play(percent);
        REQUIRE(rows.size() > 30);
        CHECK(rows[1][3].As<int>() == level);
        for (size_t i = 1; i < rows.size(); i++) right += rows[i].back().As<bool>();
        CHECK(right == doctest::Approx((rows.size() - 1) * percent / 100.0).epsilon(0.12));
        CHECK(child.Child().gold == coins + right);
        // With 40 tasks and 32 right ones the count is 24.
        CHECK(child.Mistakes(level == 1 ? "i1b_Game_1_20erFalsch" : "i1c_Game_1_100erFalsch") ==
              3 * (rows.size() - 1 - right));  // once for each card
    }
    CHECK(child.Stored().at("summaries").as_array().size() == 2);
}

TEST_CASE("three cards: a tap on a lane moves its card, a swipe only confirms, and the clock earns no coin") {
    TrainingTest child;
    child.OpenAndSkip("Game_2_ZS3");
    auto& game = child.Find<Game_2_ZS3>("Script");
    const Zahlenstrahl& line = game.Line();
    // Both points are in the line's own coordinates. Press, move and release each get a frame, so
    // the game sees them one after the other; equal points make a tap.
    auto stroke = [&](Vec2 from, Vec2 to) {
        Input::PointerDown(0, Input::PixelsOf(line.object(), from));
        child.Frame();
        Input::PointerMoved(0, Input::PixelsOf(line.object(), to));
        child.Frame();
        Input::PointerUp(0, Input::PixelsOf(line.object(), to));
        child.Frame(2);
    };
    // Places the first `cards` boxes, from the highest index down, so `place(2)` leaves the third
    // where it is.
    auto place = [&](int cards) {
        child.Until([&] { return game.IsWaitingForAnswer(); });
        for (int i = cards - 1; i >= 0; i--) {  // no elf stands in the way
            boxClass& card = *line.p_trackedBoxes[i];
            // Beside the card's value on the line, but 5 below its lower edge: the tap meets the
            // lane and not the card itself.
            Vec2 belowIt{line.GetPositionFromStrahl(card.p_value()), card.Middle().y - card.p_height() / 2 - 5};
            stroke(belowIt, belowIt);
            CHECK(card.Middle().x == doctest::Approx(belowIt.x));
        }
    };
    auto swipe = [&] { stroke({1170, 500}, {1170, 400}); };

    place(2);
    swipe();
    CHECK(game.IsWaitingForAnswer());  // one is still beside the line
    child.UntilRow();
    CHECK(child.OwnColumns() ==
          "stimulus_bottom stimulus_middle stimulus_top number_bottom number_middle number_top modus_bottom "
          "modus_middle modus_top response_bottom response_middle response_top response_time accurate_bottom "
          "accurate_middle accurate_top accurate");
    // The top card was never placed, so its response is -1. The two others are right, but the task
    // as a whole is not.
    CHECK(child.Row(1).ends_with(" -1 30000 True True False False"));

    // The order matters for the coins: none after the round that the clock ends, one after the
    // round that is confirmed.
    for (bool confirms : {false, true}) {
        place(3);
        Vec2 card = line.p_trackedBoxes[1]->Middle();
        // Drags the middle card 40 down and 10 aside. That must neither confirm the answer nor
        // take the card too far from its value to be right.
        stroke(card, card + Vec2{10, -40});  // the finger sinks while it moves a card
        CHECK(game.IsWaitingForAnswer());
        if (confirms) swipe();
        else child.UntilRow();
        CHECK(child.Latest("accurate").As<bool>());
        CHECK((child.Latest("response_time").As<int>() < 3000) == confirms);
        CHECK(child.Hud().p_coins() == int(confirms));
    }
}

TEST_CASE("three cards: a skip leaves nothing of the tutorial") {
    TrainingTest child;
    child.SkipAtEachMark("Game_2_ZS3", 8, [&] {
        // Just the three cards of the task; a box left by the tutorial would be a fourth.
        CHECK(Scenes::All<boxClass>().size() == 3);
        CHECK(child.Find("line").Scale().x == 1);
        // The sign for confirming still exists, but is shrunk to nothing.
        CHECK(child.Find("confirm").Scale().x == 0);
        CHECK_FALSE(Scenes::Find("ok"));
    });
}
