/*
 * Runs the number line game as whole sessions and card by card, and checks rows, coins, levels and
 * the mistakes reported to the coaching. The cases that go card by card wait until a card has
 * arrived, put it somewhere, touch the line to drop it, and read the row this adds. Where the card
 * lies decides the answer, not where the finger is.
 */
#include "../../framework/game_test.h"
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "games/math_training/number_line/number_line.h"

// Touches the line at its own height, at `x` in scene units. Press and release get a frame each,
// so that the game sees them one after the other.
static void Touch(GameTest& child, const Zahlenstrahl& line, float x) {
    Vec2 pixels = Input::PixelsOf(line.object(), {x, line.object().Position().y});
    Input::PointerDown(0, pixels);
    child.Frame();
    Input::PointerUp(0, pixels);
    child.Frame();
}

TEST_CASE("a child plays the number line for ten minutes") {
    struct {
        int level, percent;
    } cases[] = {{1, 75}, {3, 100}, {12, 70}, {18, 100}};
    GameTest child;
    for (auto& each : cases) {
        CAPTURE(each.level);
        int coins = child.Child().gold;
        child.Child().Settings.Ravolin().game1Level = each.level;
        child.Open("Game_1_ZS1");
        auto rows = child.Play(each.percent);
        REQUIRE(rows.size() > 30);
        int right = 0, wrongCalculations = 0, wrongToHundred = 0;
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];  // platform datetime day level block trial stimulus number modus response
                                  // response_time accurate
            CAPTURE(row[6].Text());
            int number = row[7].As<int>(), line = row[3].As<int>() <= 4 ? 20 : row[3].As<int>() <= 14 ? 100 : 1000;
            CHECK(Value(row[6].Text()) == number);
            CHECK(number != line / 2);
            CHECK(number < line);
            right += row[11].As<bool>();
            // From here on only wrong answers count, as the coaching is told of mistakes. A
            // stimulus with a space in it is a calculation, and a mistake in one on the line to
            // 100 adds to both counters.
            if (row[11].As<bool>()) continue;
            wrongCalculations += row[6].Text().find(' ') != std::string::npos;
            wrongToHundred += line == 100;
        }
        CHECK(child.Mistakes("ga05_CalculationWrong") == wrongCalculations);
        CHECK(child.Mistakes("i1c_Game_1_100erFalsch") == wrongToHundred);
        CHECK(rows[1][3].As<int>() == each.level);
        // Rows 1 to 3 are played at level 1, row 4 at 2, rows 5 and 6 at 3: the level rises after
        // the second and again after the third right answer.
        if (each.level == 1) {  // the first answer is wrong, then three are right
            std::string levels;
            for (int i = 1; i <= 6; i++) levels += rows[i][3].Text();
            CHECK(levels == "111233");
        }
        CHECK(right == doctest::Approx((rows.size() - 1) * each.percent / 100.0).epsilon(0.05));
        CHECK(child.Child().gold == coins + right);
    }
    auto stored = child.Stored();
    CHECK(stored.at("summaries").as_array().size() == 4);
}

TEST_CASE("who has played for weeks begins with numbers to a hundred") {
    struct {
        int games;
        bool isDeveloper;
        int level, begins;
    } cases[] = {{28, false, 3, 3}, {29, false, 8, 9}, {29, true, 3, 3}, {29, false, 12, 12}};
    GameTest child;
    // From 29 completed games on, opening the game lifts a level below 9 to 9. One game fewer or a
    // developer's account leaves level 3 alone, and level 12 is high enough already.
    for (auto& each : cases) {
        CAPTURE(each.games);
        CAPTURE(each.level);
        RavolinSettings& settings = child.Child().Settings.Ravolin();
        settings.completedGamesCount = each.games;
        settings.game1Level = each.level;
        child.Child().developer = each.isDeveloper;
        child.Open("Game_1_ZS1");
        CHECK(settings.game1Level == each.begins);
    }
}

TEST_CASE("a touch of the line drops the card where it is, once it has arrived; so does the clock") {
    GameTest child;
    child.Open("Game_1_ZS1");
    child.Find<UIControl>("UI_CONTROL").HideHelp();  // skips the tutorial
    auto& game = child.Find<Game_1_ZS1>("Script");
    const Zahlenstrahl& line = game.Line();
    for (bool touches : {true, false}) {
        CAPTURE(touches);
        size_t rows = child.Rows().size();
        child.Until([&] { return !line.p_trackedBoxes.empty(); });
        boxClass& card = *line.p_trackedBoxes[0];
        CHECK_FALSE(card.p_draggable);
        Touch(child, line, 300);  // too early: it is forgotten
        child.Until([&] { return game.WaitingCard(); });
        // Lays the card on its right place, so the answer is right whether a touch or the clock
        // drops it.
        card.Middle({line.GetPositionFromStrahl(card.p_value()), card.Middle().y});
        child.Run(2);
        if (touches) {
            // Touches the half of the line away from the card: if the place of the touch counted,
            // the answer would be wrong.
            Touch(child, line, card.p_value() > 10 ? 150 : 1050);
            CHECK(child.Rows().size() > rows);  // at once, not when the card has fallen
        }
        child.Until([&] { return child.Rows().size() > rows; });
        const MixedRow& row = child.Rows().back();
        CHECK(row[9].As<int>() == card.p_value());
        // The card lay there for 2 seconds before the touch; without one the full 10 seconds run
        // out. Both may be about 3 percent off.
        CHECK(row[10].As<int>() == doctest::Approx(touches ? 2000 : 10000).epsilon(0.03));
        CHECK(row[11].As<bool>());
        // The old card must be gone, or the next pass would take it for the new one.
        child.Until([&] { return line.p_trackedBoxes.empty(); });
    }
}

TEST_CASE("the coaching hears how far beside its place a card fell, and what it showed") {
    GameTest child;
    child.Open("Game_1_ZS1");
    child.Find<UIControl>("UI_CONTROL").HideHelp();  // skips the tutorial
    auto& game = child.Find<Game_1_ZS1>("Script");
    const Zahlenstrahl& line = game.Line();  // to 20; within 3 it is right, within 5 close
    int points = 0;
    // All three are too far off to be right. 5 beside still counts as close and 6 does not, hence
    // two close ones and three mistakes below.
    for (int beside : {5, 6, 5}) {
        child.Until([&] { return game.WaitingCard(); });
        int value = game.WaitingCard()->p_value();
        // Which cards show a box of this name is left to chance, so they are counted as they come.
        points += game.WaitingCard()->p_boxName() == "20er";
        size_t rows = child.Rows().size();
        // Moves towards the far end, so that the card stays on the line: 14 goes down to 8, and 3
        // goes up to 9.
        game.WaitingCard()->Middle({line.GetPositionFromStrahl(value > 10 ? value - beside : value + beside), 500});
        Touch(child, line, 600);
        child.Until([&] { return child.Rows().size() > rows; });
    }
    CHECK(child.Mistakes("ga01_close") == 2);
    CHECK(child.Mistakes("i1a_Game_1_MengenAuf20erFalsch") == points);
    CHECK(child.Mistakes("i1b_Game_1_20erFalsch") == 3);
}
