/*
 * Hands the typing player the current result while the game waits for input, and nothing
 * otherwise, which makes Play return without typing.
 */
#include "games/math_edition/shared/dot_game.h"
#include "games/math_edition/shared/typing_player.h"

class DotGame_Player : public TypingPlayer {
    std::optional<int> Solution() const override {
        auto& game = Need<DotGame>();
        return game.IsWaitingForInput() ? std::optional(game.Solution()) : std::nullopt;
    }
    SCENE_VALUES(DotGame_Player, TypingPlayer)
};
COMPONENT(DotGame_Player)
