/*
 * Answers a gap game by itself: after two seconds it types the solutions, with Enter after each to
 * reach the next gap, or a single "xy" to fail.
 */
#include "framework/player.h"
#include "games/reading/shared/gap_game.h"

class GapGame_Player : public Player {
    Task Play() override {
        auto& game = Need<GapGame>();
        if (!game.IsAwaitingAnswer()) co_return;
        co_await Seconds(2);
        std::vector<std::string> answers = game.Word().GetCorrectResponses();
        if (!AnswersRight()) answers = {"xy"};
        for (const std::string& answer : answers) {
            co_await TapLetters(answer);
            co_await TapKey("enter");
        }
    }
    SCENE_VALUES(GapGame_Player, Player)
};
COMPONENT(GapGame_Player)
