/*
 * Registers a player for Game_12, with all behaviour taken from CardPlayer.
 */
#include "games/math_training/bamboo/bamboo.h"
#include "games/math_training/shared/card_player.h"

class Game_12_Player : public CardPlayer<Game_12> {
    SCENE_VALUES(Game_12_Player, Player)
};
COMPONENT(Game_12_Player)
