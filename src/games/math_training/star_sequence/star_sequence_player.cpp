#include "framework/player.h"
#include "games/math_training/star_sequence/star_sequence.h"
#include <algorithm>

/// Taps the stars in the right order, or the other way round.
class Game_4_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_4_COR>();
        if (!game.Field().m_selectMode()) co_return;
        std::vector<int> taps = game.RightTaps();
        if (!AnswersRight()) std::ranges::reverse(taps);
        co_await Seconds(1.5f);
        for (int place : taps) co_await Tap(&game.Field().Place(place));
    }

    SCENE_VALUES(Game_4_Player, Player)
};
COMPONENT(Game_4_Player)
