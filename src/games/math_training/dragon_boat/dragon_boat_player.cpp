#include "framework/player.h"
#include "games/math_training/dragon_boat/dragon_boat.h"
#include <algorithm>

/// Taps the result, or the first card that has another number.
class Game_7_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_7_MVE>();
        if (!game.IsWaitingForAnswer()) co_return;
        bool right = AnswersRight();
        Ref<boxClass> card =
            *std::ranges::find_if(game.Answers(), [&](auto& each) { return game.IsRight(*each) == right; });
        co_await Seconds(2);
        co_await Tap(&card->object());
    }

    SCENE_VALUES(Game_7_Player, Player)
};
COMPONENT(Game_7_Player)
