#include "../../framework/game_test.h"
#include "games/math_training/number_line.h"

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
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];    // platform datetime day level block trial stimulus number modus response response_time accurate
            CAPTURE(row[6].Text());
            int number = row[7].As<int>(), line = row[3].As<int>() <= 4 ? 20 : row[3].As<int>() <= 14 ? 100 : 1000;
            CHECK(Value(row[6].Text()) == number);
            CHECK(number != line / 2);
            CHECK(number < line);
            right += row[11].As<bool>();
        }
        CHECK(rows[1][3].As<int>() == each.level);
        CHECK(right == doctest::Approx((rows.size() - 1) * each.percent / 100.0).epsilon(0.05));
        CHECK(child.Child().gold == coins + right);
    }
    auto stored = child.Stored();
    CHECK(stored.at("summaries").as_array().size() == 4);
}
