/*
 * Works out a child's coins afresh from the garden's text and the price table, so no separate
 * balance has to be kept in step with purchases.
 */
#include "rewards/garden/coins_left.h"
#include "backend/children/subuser.h"
#include "rewards/garden/garden_items.h"
#include "rewards/garden/garden_text.h"
#include <algorithm>

int WorthOf(const std::string& garden) {
    int worth = 0;
    auto items = GardenItems::All();
    for (const std::string& page : GardenPages(garden))
        for (auto& spot : GardenPage::Read(page).spots)
            for (auto& item : items)
                if (GardenItems::AreSame(item.id, spot.item)) worth += item.cost;
    return worth;
}

int CoinsLeft(const Subuser& child) {
    // With 50 earned and a garden worth 300, 50 + 260 - 300 leaves 10.
    return std::max(0, child.gold + worthOfFirstGarden - WorthOf(child.Data.Garden.data));
}
