/*
 * Registers a CardPlayer for Game_7_MVE with no additions of its own.
 */
#include "games/math_training/dragon_boat/dragon_boat.h"
#include "games/math_training/shared/card_player.h"

class Game_7_Player : public CardPlayer<Game_7_MVE> {
    SCENE_VALUES(Game_7_Player, Player)
};
COMPONENT(Game_7_Player)
