/*
 * Each call of Play waits a second, taps a receipt away if one is in reach, and then takes one
 * decision: buy, wait, open a free place, or go home. The counts of places and patience are
 * fields, so they run down across calls and bound the whole visit.
 */
#include "rewards/garden/coin_game_player.h"
#include "engine/scene/scenes.h"
#include "rewards/garden/coin_game_icon.h"
#include "rewards/garden/coin_game_position.h"
#include "rewards/garden/coin_game_receipt.h"
#include <algorithm>

COMPONENT(CoinGamePlayer)

/// The first one of that kind that is wanted, or none.
template <class T> static Object* Find(bool (*isWanted)(const T&)) {
    auto all = Scenes::All<T>();
    auto found = std::ranges::find_if(all, [isWanted](T* each) { return isWanted(*each); });
    return found == all.end() ? nullptr : &(*found)->object();
}

// An icon without a template to spawn offers a colour, not an item.
static bool IsOffer(const CoinGameIcon& icon) { return icon.itemToSpawnFromHere && !icon.IsLocked(); }
static bool IsInReach(const Object& object) {
    Vec2 pixels;
    return Hand::WhyNot(object, pixels).empty();
}

Task CoinGamePlayer::Play() {
    co_await Seconds(1);
    if (auto* receipt = Scenes::First<CoinGameReceipt>(); receipt && IsInReach(receipt->object()))
        co_await Tap(&receipt->object());
    Ref<Object> colour = Find<CoinGameIcon>([](auto& icon) { return !icon.itemToSpawnFromHere; });
    Ref<Object> offer =
        Find<CoinGameIcon>([](const CoinGameIcon& icon) { return IsOffer(icon) && IsInReach(icon.object()); });
    Ref<Object> place = Find<CoinGamePosition>([](auto& place) { return place.IsFree() && IsInReach(place.object()); });
    // The order matters: patience runs down only while an offer exists but can't be reached yet,
    // and places only when a colour icon and a free place are there.
    if (offer) co_await Tap(offer);
    else if (Find<CoinGameIcon>(IsOffer) && patience-- > 0) co_return;  // the shop is on its way
    else if (colour && place && places-- > 0) co_await Tap(place);
    else co_await Tap(home);
}
