/*
 * Plays a scene by itself: after 1.5 seconds it taps a shelf if an answer is due, or else the book
 * while input is still awaited.
 */
#include "framework/player.h"
#include "games/reading/shelves/shelves.h"

class m4g01g02_Player : public Player {
    Task Play() override {
        auto& game = Need<m4g01g02>();
        if (!game.IsWaitingForInput()) co_return;
        co_await Seconds(1.5f);
        if (game.IsAwaitingAnswer()) co_await Tap(&game.ShelfFor(AnswersRight()));
        else if (game.IsWaitingForInput()) co_await Tap(&game.Book());  // the tutorial asks for that
    }
    SCENE_VALUES(m4g01g02_Player, Player)
};
COMPONENT(m4g01g02_Player)
