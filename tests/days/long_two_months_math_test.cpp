/*
 * Lives sixty simulated days in the math edition and compares what the child's data holds
 * afterwards with the game catalogue.
 */
#include "flow/game_catalogue.h"
#include "two_months.h"

TEST_CASE("in two months a child meets all math games of its order, coin hunts, badges and an assessment") {
    TwoMonths app("math");
    app.Live([&](int day) {
        if (day != 40) return;
        app.OpenResults();
        app.Play("tap next page\ntap start test\ntap grade_3\ntap ok\nday 80");
    });
    CHECK(app.Child().Data.Tobix.data.size() == 1);
    // The rows count from one, hence the minus one on the index.
    for (int row : TxGames::txr_4_ausgeglichen)
        CHECK_MESSAGE(app.scenes.contains(TxGames::txrGames[row - 1].sceneName), row);
    CHECK(app.Child().Data.Nubbet.data.size() > 1);
    CHECK(app.Child().badgeList.size() == app.Child().Data.Nubbet.data.size());
}
