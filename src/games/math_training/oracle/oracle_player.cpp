/*
 * Answers a round by itself: it settles on a shell, waits two seconds and taps its button once a
 * frame or slower until the game stops waiting.
 */
#include "framework/player.h"
#include "games/math_training/oracle/oracle.h"

/// Taps the right shell, or its neighbour.
class Game_19_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_19>();
        if (!game.IsWaitingForAnswer()) co_return;
        // From the last shell the neighbour is the first: (3 + 1) % 4 = 0.
        int shell = AnswersRight() ? game.RightShell() : (game.RightShell() + 1) % 4;
        co_await Seconds(2);
        while (game.IsWaitingForAnswer()) {
            co_await Tap(&game.ButtonOf(shell));
            co_await NextFrame();
        }
    }

    SCENE_VALUES(Game_19_Player, Player)
};
COMPONENT(Game_19_Player)
