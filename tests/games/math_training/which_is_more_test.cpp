/*
 * Tests the game of comparing two cards, and the balance that shows its result. Whole sessions are
 * played at several levels, and the recorded rows are recalculated from the card texts. Further
 * cases set up moments that ordinary play seldom meets: two taps in the last frame, a tutorial
 * skipped while a card waits for a tap, and the balance on its own in a small scene.
 */
#include "../../framework/hud_test.h"
#include "games/math_training/which_is_more/which_is_more.h"
#include "training_test.h"

TEST_CASE("a child weighs cards for ten minutes") {
    struct {
        int level, percent, least, greatest;
    } cases[] = {{1, 50, 4, 20}, {6, 70, 4, 20}, {20, 70, 25, 95}, {25, 100, 105, 995}};
    GameTest child;
    for (auto& each : cases) {
        CAPTURE(each.level);
        child.Child().Settings.Ravolin().game3Level = each.level;
        child.Open("Game_3_MVA");
        auto rows = child.Play(each.percent);
        REQUIRE(rows.size() > 30);
        CHECK(rows[1][3].As<int>() == each.level);
        int right = 0, calculations = 0, wrongCalculations = 0, mixed = 0;
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];  // platform datetime day level block trial
            // stimulus_left stimulus_right number_left number_right modus_left modus_right response response_time
            // accurate
            int left = row[8].As<int>(), greater = std::max(left, row[9].As<int>());
            std::string kinds[2];
            for (int side : {0, 1}) {
                const std::string& text = row[6 + side].As<std::string>();
                CAPTURE(text);
                int number = row[8 + side].As<int>();
                CHECK(Value(text) == number);
                // The level can change during a session, so the number range is checked just for
                // rows still at the starting level.
                if (row[3].As<int>() == each.level) CHECK((number >= each.least && number <= each.greatest));
                // A text without a space is no calculation, and its kind is the recorded modus.
                // Otherwise the kind is the first space and the sign after it: "3 + 4" gives " +".
                // The leading space is what marks a calculation below.
                kinds[side] = text.find(' ') == text.npos ? row[10 + side].Text() : text.substr(text.find(' '), 2);
            }
            bool calculates = kinds[0][0] == ' ' || kinds[1][0] == ' ';
            calculations += calculates;
            wrongCalculations += calculates && !row[14].As<bool>();
            // Rows 1 to 10 are the first block; a row is mixed when its two cards are of different
            // kinds.
            if (i <= 10) mixed += kinds[0] != kinds[1];
            CHECK(row[8].As<int>() != row[9].As<int>());
            // The response is the number on the chosen card. As the two numbers differ, there is
            // one right choice.
            CHECK((row[12].As<int>() == greater) == row[14].As<bool>());
            right += row[14].As<bool>();
        }
        if (each.level > 1) CHECK(calculations > 0);
        if (each.level > 1) CHECK(mixed == 6);  // of the first block
        CHECK(child.Mistakes("ga05_CalculationWrong") == wrongCalculations);
        CHECK(right == doctest::Approx((rows.size() - 1) * each.percent / 100.0).epsilon(0.07));
    }
}

TEST_CASE("a tap on the greater card just as the time runs out is right, but earns what a time-out does") {
    TrainingTest child;
    child.OpenAndSkip("Game_3_MVA");
    child.UntilClockRuns();
    // Stops with no more than one frame left on the clock, so that the taps still come before the
    // time-out.
    child.Until([&] { return child.Hud().Clock_GetTimer() <= Clock::FrameTime(); });
    auto& game = child.Find<Game_3_MVA>("Script");
    game.Smaller()->Pressed({});
    game.Greater()->Pressed({});  // of two at once the last one counts
    child.UntilRow();
    // The full time is recorded although the answer is right, there is no coin, and the beam stays
    // level.
    CHECK(child.Latest("response_time").As<int>() == 15000);
    CHECK(child.Latest("accurate").As<bool>());
    CHECK(child.Hud().p_coins() == 0);
    CHECK(child.Find("beam").LocalAngles().z == 0);
}

TEST_CASE("a card that the tutorial asks for forgets that when it is skipped") {
    TrainingTest child;
    child.Open("Game_3_MVA");
    auto asks = [](boxClass* card) { return card->UserClicked.HasHandlers(); };
    child.Until([&] { return std::ranges::any_of(Scenes::All<boxClass>(), asks); });
    // The cards are collected before the skip, so that the very ones that might have asked are
    // looked at afterwards.
    std::vector<boxClass*> cards = Scenes::All<boxClass>();
    child.Hud().HideHelp();
    CHECK(std::ranges::none_of(cards, asks));
}

TEST_CASE("the balance goes down on the heavier side, and its gem tells whether that was right") {
    HudTest test(R"({ "template": "txr/shared/balance/Balance", "name": "balance" },)");
    auto& balance = test.Find<Scale>("balance");
    struct {
        Scale::ScaleStatus status;
        // 1 shows the green gem, -1 the red one, 0 the sign instead of a gem, and 2 neither.
        int verdict;
        float left, right, beam;
        std::string gem;
    } cases[] = {{Scale::Left, 1, -18, 70, 9, "green"},
                 {Scale::Right, -1, 70, -18, -9, "red"},
                 {Scale::Right, 0, 70, -18, -9, ""},
                 {Scale::Neutral, 2, 26, 26, 0, ""}};
    for (auto& each : cases) {
        balance.SetScaleStatus(each.status, each.verdict, each.verdict == 0);
        // The positions are compared exactly, so the movement has to be over by then.
        test.Run(1.6f);
        CHECK(balance.p_sprite_bowlL().LocalPosition().y == each.left);
        CHECK(balance.p_sprite_bowlR().LocalPosition().y == each.right);
        CHECK(test.Find("beam").LocalAngles().z == each.beam);
        for (const char* gem : {"green", "red"}) CHECK(test.IsShown(gem) == (each.gem == gem));
        CHECK(test.IsShown("sign") == (each.verdict == 0));
    }
}
