#include "framework/player.h"
#include "games/math_training/quick_dots/quick_dots.h"

/// Taps the number of the dots, or the one next to it.
class Game_8_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_8_BLI>();
        if (!game.IsWaitingForAnswer()) co_return;
        int number = game.Quantity();
        if (!AnswersRight()) number += number == 1 ? 1 : -1;
        co_await Seconds(1.2f);
        if (game.IsWaitingForAnswer()) co_await Tap(&game.Keyboard().Keys()[number - 1]->object());
    }

    SCENE_VALUES(Game_8_Player, Player)
};
COMPONENT(Game_8_Player)
