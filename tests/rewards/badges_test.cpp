/*
 * Checks the rules for badges by numbers alone: which category and name belong to a number, how
 * full the ring is, and which game brings the next badge. The first test writes its numbers
 * straight into a made-up child. The second signs in and plays by loading a game scene and saving,
 * so that the counts grow as they do in the app.
 */
#include "../backend/backend_test.h"
#include "backend/children/child_rules.h"
#include "flow/game_manager.h"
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
        // The check below wants it without badges in every round, although the round before gave
        // it three.
        Subuser& child = TarnukApiExtensions::fakeSubuser();
        CHECK(TxBadgeBook::GetMaxBadge(&child) == 0);
        child.badgeList = {1, 25, 3};
        CHECK(TxBadgeBook::GetCategoryForDay(&child) == TxBadgeBook::MagicalCreatures);
        child.StatisticsCompletedTrainingGames() = c.games;
        // In the math edition the games since the last hunt count: 23 with 18 at that time leave
        // 5, which fill half the ring.
        child.Settings.Ravolin().lastNubbetCompletedGamesCount = c.lastHunt;
        CHECK(TxBadgeBook::GetBadgeProgress(child) == doctest::Approx(c.progress));
    }
    // Badges run from 1 to 60; a number on either side has no category, but is no error.
    for (int unknown : {-1, 0, 61}) CHECK(TxBadgeBook::GetCategoryForBadge(unknown) == TxBadgeBook::None);
    CHECK(TxBadgeBook::GetCategoryForBadge(60) == TxBadgeBook::RideAndFly);
    CHECK(TxBadgeBook::NameId(60) == "2360");
    // Names are 2300 and the number, so 60 gives 2360. Whatever is beyond shares 2361.
    for (int beyond : {61, 150}) CHECK(TxBadgeBook::NameId(beyond) == "2361");  // it has them all
}

TEST_CASE("the reading game that fills the ring brings a badge, once; the next one empties it") {
    using Badges = std::vector<int>;
    // Eleven games are too few for a badge, 45 bring three. With 200 games behind it and 7 as its
    // badge, a child gets just the next one and no others in arrears.
    struct {
        TarnukAPI::TxProduct edition;
        int before;
        Badges badges;
        int games;
        Badges then;
    } cases[] = {
        {TarnukAPI::TxProduct::Sipuna, 0, {}, 11, {}},
        {TarnukAPI::TxProduct::Sipuna, 0, {}, 45, {1, 2, 3}},
        {TarnukAPI::TxProduct::Sipuna, 200, {7}, 15, {7, 8}},  // it had played before games brought any
        {TarnukAPI::TxProduct::Ravolin, 0, {}, 45, {}},
    };
    for (auto& c : cases) {
        CAPTURE(c.before);
        BackendTest device;
        device.client().Product = c.edition;
        device.SignIn(R"({ "children": [ { "name": "Mia" } ] })");
        REQUIRE(device.Wait(TarnukApiExtensions::LoadSubusersAndAllData()));
        device.client().Subusers->SelectActive(0);
        Subuser& child = *Subusers::ActiveChild();
        child.StatisticsCompletedTrainingGames() = c.before;
        child.badgeList = c.badges;
        bool isFull = false;
        for (int game = 0; game < c.games; game++) {
            float before = TxBadgeBook::GetBadgeProgress(child);
            size_t badges = child.badgeList.size();
            // Loading the scene anew starts another game; without it the saves below would belong
            // to the one already counted.
            device.Load("m4g02", R"({ "objects": [] })");
            TxGameManager::SaveData(1);
            // The same game saved again must neither count twice nor bring a second badge.
            TxGameManager::SaveData(1);
            // The ring is full after the game that brought a badge and drops with the one after
            // it. That is why isFull still tells of the former round here.
            CHECK((TxBadgeBook::GetBadgeProgress(child) < before) == isFull);
            isFull = child.badgeList.size() > badges;
        }
        CHECK(child.badgeList == c.then);
        if (c.games != 11) continue;
        child.StatisticsCompletedTrainingGames() += 3;  // on another tablet, which had not seen the last ones
        // Fourteen games and still no badge: the ring stays full until one is handed out, instead
        // of starting over.
        CHECK(TxBadgeBook::GetBadgeProgress(child) == 1);
        device.Load("m4g02", R"({ "objects": [] })");
        TxGameManager::SaveData(1);
        CHECK(child.badgeList == Badges{1});
        // 11, 3 and 1 make 15 games. The late badge doesn't start the ring at zero, since it is
        // reckoned from the number of games.
        CHECK(TxBadgeBook::GetBadgeProgress(child) == doctest::Approx(2 / 15.f));
    }
}
