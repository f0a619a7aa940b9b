/*
 * Taps the right or the wrong honeycomb in trial runs, but only while the game waits for input.
 */
#include "framework/player.h"
#include "games/math_edition/bee_swarms/bee_swarms.h"

class TxrGame24_Player : public Player {
    Task Play() override {
        auto& game = Need<TxrGame24>();
        if (!game.IsWaitingForInput()) co_return;
        co_await Seconds(1.5f);
        co_await Tap(&game.Option(AnswersRight()));
    }
    SCENE_VALUES(TxrGame24_Player, Player)
};
COMPONENT(TxrGame24_Player)
