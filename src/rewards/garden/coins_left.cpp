#include "rewards/garden/coins_left.h"
#include "backend/subuser.h"
#include "engine/scene/scene_file.h"
#include "rewards/garden/coin_game_item.h"
#include "rewards/garden/garden_text.h"
#include <algorithm>

int CoinsLeft(const Subuser& child) {
    Object& items = SceneFile::Template("tx/garden/Items");
    int spent = 0;
    for (const std::string& page : GardenPages(child.Data.Garden.data))
        for (auto& spot : GardenPage::Read(page).spots)
            if (Object* item = items.Child(spot.item)) spent += item->Need<CoinGameItem>().cost;
    DestroyNow(&items);
    return std::max(0, child.gold + worthOfFirstGarden - spent);
}
