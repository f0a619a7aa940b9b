/*
 * Tests the panda's game of finding the card that shows the same quantity as the one above. Whole
 * games are played to check the quantities offered, the wrong answers and the counted mistakes in
 * the rows. The other tests look at the border colours after an answer, at two taps in the same
 * frame and at the pause between blocks. They share the scene Game_12, and in its rows index 0 is
 * the header.
 */
#include "engine/clock.h"
#include "engine/random.h"
#include "framework/player.h"
#include "games/math_training/bamboo/bamboo.h"
#include "training_test.h"
#include <set>

TEST_CASE("a child finds equal quantities for the panda") {
    struct {
        int level, percent;
        std::vector<int> quantities;
    } cases[] = {{1, 60, {4, 6, 8, 10}},
                 {5, 100, {4, 6, 8, 10, 12, 14, 16, 18}},
                 {9, 70, {3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18}}};
    GameTest child;
    for (auto& each : cases) {
        CAPTURE(each.level);
        child.Child().Settings.Ravolin().game12Level = each.level;
        child.Open("Game_12");
        auto rows = child.Play(each.percent);
        REQUIRE(rows.size() > 40);
        CHECK(rows[1][3].As<int>() == each.level);
        int right = 0, close = 0;
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];  // platform datetime day level block trial stimulus answer1 answer2 answer3 response
                                  // response_time accurate
            auto number = [&](int column) { return row[column].As<int>(); };
            int top = number(6);
            // The level may change during the game, so the quantities are checked only in rows
            // that are still on the starting level.
            if (number(3) == each.level) CHECK(std::ranges::count(each.quantities, top) == 1);
            // Within a block no quantity comes twice in a row; the first trial of a block is
            // exempt.
            if (number(5) > 1) CHECK(top != rows[i - 1][6].As<int>());
            std::set<int> answers{number(7), number(8), number(9)};
            CHECK(answers.size() == 3);
            CHECK(answers.contains(top));
            // At least one wrong card is off by just one, which makes the close mistakes counted
            // below possible.
            CHECK((answers.contains(top - 1) || answers.contains(top + 1)));
            CHECK(*answers.rbegin() <= each.quantities.back());
            CHECK((number(10) == top) == row[12].As<bool>());
            right += row[12].As<bool>();
            close += std::abs(number(10) - top) == 1;
        }
        CHECK(child.Mistakes("ga01_close") == close);
        CHECK(right == doctest::Approx((rows.size() - 1) * each.percent / 100.0).epsilon(0.07));
    }
}

TEST_CASE("the cards tell which was right, the one above whether the child has found it") {
    struct {
        const char *tap, *above, *below;
    } cases[] = {
        {"right", "green", "green red red "}, {"wrong", "red", "green red red "}, {"none", "", "green red red "}};
    // No border gives an empty string, so a card that was left unmarked differs from a red one.
    auto colour = [](const boxClass& card) {
        return !card.p_showBorder() ? "" : card.p_borderColor().g > card.p_borderColor().r ? "green" : "red";
    };
    GameTest child;
    child.Open("Game_12");
    auto& game = child.Find<Game_12>("Script");
    game.gameUi->ShowHelp();
    child.Press("play");
    for (auto& each : cases) {
        CAPTURE(each.tap);
        std::string tap = each.tap;
        child.Until([&] { return game.IsWaitingForAnswer(); });
        // Two cards match the wrong case, so p_clickable is asked anew for each card after the
        // frame that follows a tap.
        for (auto& box : game.Answers())
            if (tap != "none" && game.IsRight(*box) == (tap == "right") && box->p_clickable) {
                box->Pressed({});
                child.Frame();
            }
        child.Until([&] { return !game.IsWaitingForAnswer(); });
        child.Frame();
        CHECK(colour(game.Target()) == std::string(each.above));
        std::string below;
        // The right card is listed first and the wrong ones after it, so the string doesn't depend
        // on where the cards lie.
        for (bool right : {true, false})
            for (auto& box : game.Answers())
                if (game.IsRight(*box) == right) below += colour(*box) + std::string(" ");
        CHECK(below == each.below);
    }
}

TEST_CASE("of two cards tapped at once the first one counts, also at the last moment") {
    TrainingTest child;
    child.OpenAndSkip("Game_12");
    auto& game = child.Find<Game_12>("Script");
    // Waits until less than 0.025 seconds are left but the time is not yet up, to put both taps at
    // the last moment.
    child.Until([&] { return game.IsWaitingForAnswer() && child.Hud().Clock_GetTimer() < 0.025f; });
    REQUIRE_FALSE(child.Hud().p_clock_timeisup());
    int first = game.Answers()[2]->p_value();
    // No frame passes between the taps, so the game has to refuse the second one by itself.
    game.Answers()[2]->Pressed({});
    game.Answers()[0]->Pressed({});
    child.UntilRow();
    CHECK(child.Latest("response").As<int>() == first);
    CHECK(child.Mistakes("ga02_3xNoAnswer") == 0);
}

TEST_CASE("a block ends with a second and a half for each right answer, and six for the panda") {
    GameTest child;
    // Ten right answers take 10 × 1.5 = 15 seconds, which with 1 before and 6 for the panda makes
    // 22. Without a right answer it is 0.5 + 6 = 6.5.
    for (auto [percent, seconds] : {std::pair{100, 1 + 15 + 6.0}, {0, 0.5 + 6}}) {
        CAPTURE(percent);
        Random().Seed(1);  // with other draws a coaching may come after the block
        child.Open("Game_12");
        child.Find<Player>("Script").Begin(percent);
        // The header and ten tasks make 11 rows, so the loop ends with the block's last row.
        for (size_t rows = 2; rows <= 11; rows++) child.Until([&] { return child.Rows().size() >= rows; });
        double lastRow = Clock::Seconds();
        // Clears the messages of earlier tasks, so that the one awaited belongs to the next block.
        child.log.clear();
        child.Until([&] { return child.log.find("Task Added: ") != std::string::npos; });
        CHECK(Clock::Seconds() - lastRow == doctest::Approx(seconds).epsilon(0.02));
        CHECK_FALSE(Scenes::Find("BambooPiece(Clone)"));
    }
}
