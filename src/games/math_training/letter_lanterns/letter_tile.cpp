/*
 * Shows the border that fits a tile's status; Neutral hides both borders.
 */
#include "games/math_training/letter_lanterns/letter_tile.h"

COMPONENT(Mahjong)

void Mahjong::SetCardStatus(CardStatus status) {
    p_sprite_borderOK->Show(status == CardStatus::Good);
    p_sprite_borderBAD->Show(status == CardStatus::Bad);
}
