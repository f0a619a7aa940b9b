#include "framework/player.h"
#include "games/math_training/shared/typing_game.h"

/// Types the number of a `TypingGame`, or that number with another last digit. It goes on with one that was begun.
class TypingGame_Player : public Player {
    Task Play() override {
        const auto& game = Need<TypingGame>();
        if (!game.IsWaitingForAnswer()) co_return;
        std::string digits = std::to_string(game.Target());
        if (!AnswersRight()) digits.back() = digits.back() == '9' ? '8' : digits.back() + 1;
        co_await Seconds(1.2f);
        for (char digit : digits.substr(game.DigitsTyped())) co_await Tap(&game.KeyOf(digit - '0').object());
    }

    SCENE_VALUES(TypingGame_Player, Player)
};
COMPONENT(TypingGame_Player)
