/*
 * Answers an open cloud question with a tap after a short wait.
 */
#include "framework/player.h"
#include "games/math_training/clouds/clouds.h"

/// Taps the tick or the cross.
class TxAutopilotPlayerGame_5_NB1 : public Player {
    Task Play() override {
        const auto& game = Need<Game_5_NB1>();
        if (!game.IsWaitingForAnswer()) co_return;
        // To be wrong at a non-target, false == false gives yes.
        bool yes = AnswersRight() == game.IsTarget();
        co_await Seconds(1.2f);
        co_await Tap(&game.ButtonFor(yes));
    }

    SCENE_VALUES(TxAutopilotPlayerGame_5_NB1, Player)
};
COMPONENT(TxAutopilotPlayerGame_5_NB1)
