/*
 * Keeps what stands at one place as a copy below "Content", and asks that child each time instead
 * of remembering the item. Place and Clear both end in Fit, which makes the area to press match
 * what stands there now.
 */
#include "rewards/garden/coin_game_position.h"

COMPONENT(CoinGamePosition)

void CoinGamePosition::Created() {
    highlight(false);
    // Fit overwrites the area, so the one from the scene is kept for when the place is empty
    // again.
    free = {Need<PressArea>().size, Need<PressArea>().centre};
}

bool CoinGamePosition::IsCarried() const {
    CoinGameItem* below = standsOn ? standsOn->Item() : nullptr;
    return !standsOn || (below && below->itemType != CoinGameItem::Roof);
}

void CoinGamePosition::Invite(bool on) {
    object().Child("Free")->Show(on && IsReady());
    if (Object* cloud = object().Child("Cloud")) cloud->Show(Item() && !IsCarried());
}

CoinGameItem* CoinGamePosition::Item() const { return Content().GetBelow<CoinGameItem>(Hidden::Included); }

CoinGameItem& CoinGamePosition::Place(const CoinGameItem& item) {
    Object& copy = Copy(item.object(), &Content());
    copy.name = item.object().name;
    // The templates are hidden, and so is a fresh copy of one.
    copy.Show();
    Fit();
    return copy.Need<CoinGameItem>();
}

// The loop asks for the item again after each removal, so each must be gone at once.
void CoinGamePosition::Clear() {
    while (CoinGameItem* item = Item()) DestroyNow(&item->object());
    Fit();
}

/// Whoever points at a tall plant means the plant, not the place behind it; beside it, that place.
void CoinGamePosition::Fit() {
    auto& area = Need<PressArea>();
    CoinGameItem* item = Item();
    Rect box = item ? item->Need<Character>().Local() : Rect{};
    // An item of 100 by 200 gets 60 by 160 in a bed, but 80 by 160 at the house.
    area.size = item ? Vec2{box.width * (positionType == plant ? 0.6f : 0.8f), box.height * 0.8f} : free.size;
    area.centre = item ? box.Centre() : free.centre;
}
