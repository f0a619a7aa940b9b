/*
 * Answers a sentence task by itself: two seconds into an awaited answer it types the word, or "xy"
 * to fail, then Enter.
 */
#include "framework/player.h"
#include "games/reading/sentences/sentences.h"

class m4g13_Player : public Player {
    Task Play() override {
        auto& game = Need<m4g13>();
        if (!game.IsAwaitingAnswer()) co_return;
        co_await Seconds(2);
        co_await TapLetters(AnswersRight() ? game.CurrentItem().word : "xy");
        co_await TapKey("enter");
    }
    SCENE_VALUES(m4g13_Player, Player)
};
COMPONENT(m4g13_Player)
