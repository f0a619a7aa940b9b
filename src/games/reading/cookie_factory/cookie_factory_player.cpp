/*
 * Plays one stage at a time: presses the red button if the ovens still wait, and once an answer is
 * awaited taps the right button or the one beside it.
 */
#include "framework/player.h"
#include "games/reading/cookie_factory/cookie_factory.h"

class m4g04_Player : public Player {
    Task Play() override {
        auto& game = Need<m4g04>();
        if (game.GameState() == m4g04::Stage::WaitsForStart) co_await Tap(&game.View().RedButton());
        if (!game.IsAwaitingAnswer()) co_return;
        co_await Seconds(2);
        const std::string& right = game.RightAnswer();
        co_await Tap(AnswersRight() ? &game.View().ButtonFor(right) : &game.View().ButtonBeside(right));
    }
    SCENE_VALUES(m4g04_Player, Player)
};
COMPONENT(m4g04_Player)
