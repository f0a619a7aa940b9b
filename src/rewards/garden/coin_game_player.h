#pragma once
#include "framework/player.h"

/// Buys something for a few places, as long as it can afford that, and goes home.
class CoinGamePlayer : public Player {
    Task Play() override;

    int places = 2;    // beside the first one
    int patience = 5;  // seconds
    Ref<Object> home;

    SCENE_VALUES(CoinGamePlayer, Player, places, home)
};
