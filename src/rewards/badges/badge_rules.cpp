#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/data/numbers.h"
#include "flow/data_save.h"
#include "rewards/badges/badge_book.h"
#include <algorithm>

static constexpr int badgeMapping[] = {
    // the category of each badge, ten a line
    0,  1,  2,  5, 4,  3, 7,  2, 12, 4,   //
    9,  12, 11, 4, 9,  2, 4,  9, 12, 6,   //
    11, 2,  9,  5, 1,  8, 6,  2, 7,  3,   //
    2,  11, 7,  3, 1,  8, 4,  8, 12, 6,   //
    5,  1,  10, 5, 10, 6, 5,  9, 11, 10,  //
    1,  8,  5,  8, 7,  7, 12, 9, 4,  3,   //
    10,
};

int TxBadgeBook::GetMaxBadge(const Subuser* child) {
    if (!child) child = Subusers::ActiveChild();
    if (!child) child = &TarnukApiExtensions::fakeSubuser();
    return child->badgeList.empty() ? 0 : std::ranges::max(child->badgeList);
}

TxBadgeBook::BadgeCategory TxBadgeBook::GetCategoryForDay(const Subuser* child) {
    return GetCategoryForBadge(GetMaxBadge(child));
}

TxBadgeBook::BadgeCategory TxBadgeBook::GetCategoryForBadge(int badge) {
    return badge >= 0 && badge < int(std::size(badgeMapping)) ? BadgeCategory(badgeMapping[badge]) : None;
}

TxBadgeBook::BadgeCategory TxBadgeBook::GetCategoryForPage(int page) {
    return page >= 0 && page <= CrystalballLore ? BadgeCategory(page) : None;
}

int TxBadgeBook::AddBadgeBasedOnUsualProgress(Subuser& child) {
    return child.badgeList.emplace_back(GetMaxBadge(&child) + 1);
}

// In the reading edition a badge comes with the game that fills the ring around the child's flag. Where two tablets
// have filled it together, neither has seen that: it stays full until the next game, which then brings the badge.

/// The first ring is full after 12 games, then comes one every 15.
static int FullRings(int games) { return (games + TarnukAPI::MaxGamesPerDay + 1) / 15; }

static void CountGame(Subuser& child) {
    if (TarnukAPI::IsMathEdition()) return;  // there the coin hunt brings it
    int games = child.StatisticsCompletedTrainingGames();
    int& counted = child.Settings.Sipuna().lastBadgeCompletedGamesCount;
    if (counted == 0) counted = games - 1;
    for (int rings = FullRings(counted); rings < FullRings(games); rings++)
        TxBadgeBook::AddBadgeBasedOnUsualProgress(child);
    counted = std::max(counted, games);
}
static const bool counts = (TxDataSave::GameCompleted.Add(nullptr, CountGame), true);

float TxBadgeBook::GetBadgeProgress(Subuser& child) {
    int games = child.StatisticsCompletedTrainingGames();
    if (TarnukAPI::IsMathEdition()) {
        int lastHunt = child.Settings.Ravolin().lastNubbetCompletedGamesCount;
        return lastHunt < 8 ? games * 0.125f : (games - lastHunt) * 0.1f;
    }
    int counted = child.Settings.Sipuna().lastBadgeCompletedGamesCount;
    if (counted > 0 && FullRings(games) > FullRings(counted)) return 1;
    return games < 12 ? games / 12.0f : (games + TarnukAPI::MaxGamesPerDay) % 15 / 15.0f;
}

std::string TxBadgeBook::NameId(int badge) {
    constexpr int allBadges = int(std::size(badgeMapping));  // whoever has them all still earns numbers
    return "23" + TwoDigits(std::min(badge, allBadges));
}

std::string TxBadgeBook::CardText(int badge) { return TextOf(NameId(badge)) + "     "; }
