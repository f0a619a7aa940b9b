#include "framework/player.h"
#include "games/math_training/word_problems/word_problems.h"
#include <fmt/format.h>

/// Writes the problem's calculation, or that one with a result which is off by one, and confirms it.
class Game_17_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_17>();
        if (!game.IsWaitingForAnswer()) co_return;
        auto problem = game.CurrentProblem();
        if (!AnswersRight()) problem.zielzahl += problem.zielzahl == 9 ? -1 : 1;
        std::string keys = fmt::format("{}{}{}", problem.zahl1, problem.Sign(), problem.zahl2);
        co_await Seconds(2);
        co_await Tap(&game.ClearButton());  // somebody may have begun
        co_await Tap(&game.FirstField());
        for (char key : keys + std::to_string(problem.zielzahl)) co_await Tap(&game.KeyOf(key));
        while (game.IsWaitingForAnswer()) {
            co_await Tap(&game.CheckButton());
            co_await NextFrame();
        }
    }

    SCENE_VALUES(Game_17_Player, Player)
};
COMPONENT(Game_17_Player)
