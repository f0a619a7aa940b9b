/*
 * Waits until the cards can be tapped and then, after a second and a half, taps the right one in
 * the tutorial or when the player is to answer right, else the wrong one.
 */
#include "framework/player.h"
#include "games/math_training/which_is_more/which_is_more.h"

/// Taps the greater card, or the smaller one.
class Game_3_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_3_MVA>();
        if (!game.IsWaitingForAnswer()) co_return;
        bool right = game.gameUi->TutorialActive || AnswersRight();
        Ref<boxClass> card = right ? game.Greater() : game.Smaller();
        co_await Seconds(1.5f);
        co_await Tap(&card->object());
    }

    SCENE_VALUES(Game_3_Player, Player)
};
COMPONENT(Game_3_Player)
