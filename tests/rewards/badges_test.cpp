#include "../backend/backend_test.h"
#include "backend/children/child_rules.h"
#include "rewards/badges/badge_book.h"

TEST_CASE("a child's latest badge has a category, and the next one comes nearer with each game") {
    struct {
        std::string edition;
        int games, lastHunt;
        float progress;
    } cases[] = {
        {"math", 4, 0, 0.5f},  {"math", 23, 18, 0.5f},        {"reading", 6, 0, 0.5f},
        {"reading", 28, 0, 0}, {"reading", 12, 0, 14 / 15.f},
    };
    for (auto& c : cases) {
        CAPTURE(c.edition);
        CAPTURE(c.games);
        BackendTest device(c.edition);
        bool isMath = c.edition == "math";
        device.client().Product = isMath ? TarnukAPI::TxProduct::Ravolin : TarnukAPI::TxProduct::Sipuna;
        Subuser& child = TarnukApiExtensions::fakeSubuser();
        CHECK(TxBadgeBook::GetMaxBadge(&child) == 0);
        child.badgeList = {1, 25, 3};
        CHECK(TxBadgeBook::GetCategoryForDay(&child) == TxBadgeBook::MagicalCreatures);
        child.StatisticsCompletedTrainingGames() = c.games;
        child.Settings.Ravolin().lastNubbetCompletedGamesCount = c.lastHunt;
        CHECK(TxBadgeBook::GetBadgeProgress(child) == doctest::Approx(c.progress));
    }
    for (int unknown : {-1, 0, 61}) CHECK(TxBadgeBook::GetCategoryForBadge(unknown) == TxBadgeBook::None);
    CHECK(TxBadgeBook::GetCategoryForBadge(60) == TxBadgeBook::RideAndFly);
    CHECK(TxBadgeBook::NameId(60) == "2360");
    for (int beyond : {61, 150}) CHECK(TxBadgeBook::NameId(beyond) == "2361");  // it has them all
}
