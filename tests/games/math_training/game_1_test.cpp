/*
 * Plays the number line game in a simulated scene and holds the rows it logs against the numbers
 * it asked. The first case lets a child of a given skill play whole sessions, then compares rows,
 * coins and stored summaries. The second moves and touches single cards itself, and takes a new
 * row as the sign that a card is done.
 */
#include "../../framework/game_test.h"
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "games/math_training/game_1_zs1.h"

TEST_CASE("a child plays the number line for ten minutes") {
    struct { int level, percent; } cases[] = {{1, 50}, {3, 100}, {12, 70}, {18, 100}};
    GameTest child;
    for (auto& each : cases) {
        CAPTURE(each.level);
        int coins = child.Child().gold;
        child.Child().Settings.Ravolin().game1Level = each.level;
        child.Open("Game_1_ZS1");
        auto rows = child.Play(each.percent);
        REQUIRE(rows.size() > 30);
        int right = 0;
        // Row 0 holds the column names, so the trials start at 1 and there are size minus one of
        // them.
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];    // platform datetime day level block trial stimulus number modus response response_time accurate
            CAPTURE(row[6].Text());
            // The level fixes where the line ends. At level 12 it ends at 100, so neither 50, its
            // middle, nor 100 itself may be asked.
            int number = row[7].As<int>(), line = row[3].As<int>() <= 4 ? 20 : row[3].As<int>() <= 14 ? 100 : 1000;
            CHECK(Value(row[6].Text()) == number);
            CHECK(number != line / 2);
            CHECK(number < line);
            right += row[11].As<bool>();
        }
        CHECK(rows[1][3].As<int>() == each.level);
        // With 40 trials at 70 percent, 28 right ones are expected, and 27 to 29 pass.
        CHECK(right == doctest::Approx((rows.size() - 1) * each.percent / 100.0).epsilon(0.05));
        CHECK(child.Child().gold == coins + right);
    }
    auto stored = child.Stored();
    CHECK(stored.at("summaries").as_array().size() == 4);
}

TEST_CASE("a card falls where the child touches the line, however early; one that nobody touches is never right") {
    GameTest child;
    child.Open("Game_1_ZS1");
    child.Find<UIControl>("UI_CONTROL").HideHelp();    // skips the tutorial
    auto& game = child.Find<Game_1_ZS1>("Script");
    Zahlenstrahl& line = *game.p_script_strahl;
    auto touch = [&](float x) {
        Vec2 pixels = Input::PixelsOf(line.object(), {x, line.object().Position().y});
        Input::PointerDown(0, pixels), child.Frame();
        Input::PointerUp(0, pixels), child.Frame();
    };
    enum { Nothing, Early, Late, Moved, FineTuned };
    for (int way : {Nothing, Early, Nothing, Late, Moved, Nothing, FineTuned, Nothing, Nothing}) {
        CAPTURE(way);
        size_t rows = child.Rows().size();
        child.Until([&] { return !line.p_trackedBoxes.empty() && line.p_trackedBoxes[0]->p_draggable; });
        boxClass& card = *line.p_trackedBoxes[0];
        float place = line.GetPositionFromStrahl(card.p_value());
        if (way != Nothing && way != Early) child.Until([&] { return game.WaitingCard(); });
        CHECK_FALSE(line.invites);
        // Puts the card far from its place, so that the answer can be right only if the touch
        // brings it there.
        if (way == Moved) card.Middle({place > 600 ? 200.f : 1000.f, card.Middle().y});
        if (way == FineTuned) {
            card.Middle({place, card.Middle().y});
            child.Run(0.1f);
            CHECK(line.invites);
        }
        // A card that has been fine-tuned to its place is touched 40 units beside it, and must
        // still be logged with exactly its own number.
        if (way != Nothing) touch(way == FineTuned ? place + 40 : place);
        child.Until([&] { return child.Rows().size() > rows; });
        const MixedRow& row = child.Rows().back();
        CHECK(row[11].As<bool>() == (way != Nothing));
        if (way != Nothing) CHECK(row[9].As<int>() == card.p_value());
    }
}
