/*
 * Makes CardPlayer a component for Game_13, with no scene values added.
 */
#include "games/math_training/double_and_half/double_and_half.h"
#include "games/math_training/shared/card_player.h"

class Game_13_Player : public CardPlayer<Game_13> {
    SCENE_VALUES(Game_13_Player, Player)
};
COMPONENT(Game_13_Player)
