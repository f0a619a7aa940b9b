#include "framework/player.h"
#include "games/math_training/bamboo/bamboo.h"
#include <algorithm>

/// Taps the card with as many points, or the first one that has not.
class Game_12_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_12>();
        if (!game.IsWaitingForAnswer()) co_return;
        bool right = AnswersRight();
        Ref<boxClass> card =
            *std::ranges::find_if(game.Answers(), [&](auto& each) { return game.IsRight(*each) == right; });
        co_await Seconds(1.2f);
        co_await Tap(&card->object());
    }

    SCENE_VALUES(Game_12_Player, Player)
};
COMPONENT(Game_12_Player)
