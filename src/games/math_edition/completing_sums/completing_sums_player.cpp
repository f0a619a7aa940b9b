#include "games/math_edition/completing_sums/completing_sums.h"
#include "games/math_edition/shared/typing_player.h"

class TxrGame28_Player : public TypingPlayer {
    std::optional<int> Solution() const override {
        auto& game = Need<TxrGame28>();
        return game.IsWaitingForInput() ? std::optional(game.Solution()) : std::nullopt;
    }
    SCENE_VALUES(TxrGame28_Player, TypingPlayer)
};
COMPONENT(TxrGame28_Player)
