/*
 * Plays the game by itself: waits for an open task, then taps a choice.
 */
#include "framework/player.h"
#include "games/math_training/number_pairs/number_pairs.h"

/// Taps what is missing, or one beside it.
class NumberPairsPlayer : public Player {
    Task Play() override {
        const auto& game = Need<NumberPairs>();
        if (!game.IsWaitingForAnswer()) co_return;
        int choice = game.Missing();
        // A wrong answer stays among the choices: 1 becomes 2, 2 becomes 3, 9 becomes 8.
        if (!AnswersRight()) choice += choice > 2 ? -1 : 1;
        co_await Seconds(1.2f);
        co_await Tap(&game.ChoiceOf(choice).object());
    }

    SCENE_VALUES(NumberPairsPlayer, Player)
};
COMPONENT(NumberPairsPlayer)
