#pragma once
#include "flow/game_catalogue.h"

/// The scene that comes at a place of an order, from 0. What a test expects of a day doesn't hang on which games there
/// are.
inline std::string GameAt(size_t place, const std::vector<int>& order = TxGames::txr_4_ausgeglichen) {
    return TxGames::txrGames.at(order.at(place) - 1).sceneName;
}
