#include "../../framework/game_test.h"
#include <algorithm>

/// "stimulus1" to "stimulus8" and so on, without the empty ones.
static std::vector<int> Places(const MixedRow& row, int first) {
    std::vector<int> places;
    for (int i = first; i < first + 8 && row[i].As<int>() >= 0; i++) places.push_back(row[i].As<int>());
    return places;
}

TEST_CASE("a child taps stars, some of them backwards") {
    struct {
        int level, percent;
    } cases[] = {{1, 50}, {2, 100}, {14, 70}};
    constexpr int stars[] = {2, 2, 3, 3, 4, 4, 5, 5, 6, 6, 7, 7, 8, 8},
                  backwards[] = {0, 1, 1, 3, 1, 3, 1, 3, 1, 3, 1, 3, 1, 3};
    GameTest child;
    for (auto& each : cases) {
        CAPTURE(each.level);
        child.Child().Settings.Ravolin().game4Level = each.level;
        child.Open("Game_4_COR");
        auto rows = child.Play(each.percent);
        REQUIRE(rows.size() > 20);
        CHECK(rows[1][3].As<int>() == each.level);
        int right = 0, reversed = 0, levelOfBlock = 0;
        for (size_t i = 1; i < rows.size(); i++) {
            auto& row = rows[i];  // platform datetime day level block trial reverse stimulus… response… response_time
                                  // accurate… accurate
            int level = row[3].As<int>(), trial = row[5].As<int>();
            auto shown = Places(row, 7), tapped = Places(row, 15);
            CHECK(int(shown.size()) == stars[level - 1]);
            if (row[6].As<bool>()) std::ranges::reverse(shown);
            CHECK((tapped == shown) == row[32].As<bool>());
            CHECK(row[24].As<bool>() == (tapped[0] == row[7].As<int>()));
            right += row[32].As<bool>();

            if (trial == 1) levelOfBlock = level, reversed = 0;
            reversed += row[6].As<bool>();
            if (trial == 10) CHECK(reversed == backwards[levelOfBlock - 1]);
        }
        CHECK(right == doctest::Approx((rows.size() - 1) * each.percent / 100.0).epsilon(0.07));
    }
}
