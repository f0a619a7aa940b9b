/*
 * Registers a CardPlayer for Game_16 that adds no behaviour of its own.
 */
#include "games/math_training/number_sequence/number_sequence.h"
#include "games/math_training/shared/card_player.h"

class Game_16_Player : public CardPlayer<Game_16> {
    SCENE_VALUES(Game_16_Player, Player)
};
COMPONENT(Game_16_Player)
