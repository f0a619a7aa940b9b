/*
 * Plays the game by itself: when input is awaited it pauses, checks again what is wanted, since
 * that may have changed meanwhile, and taps a box or the puzzle piece.
 */
#include "framework/player.h"
#include "games/reading/word_families/word_families.h"

class m4g03_Player : public Player {
    Task Play() override {
        auto& game = Need<m4g03>();
        if (!game.IsWaitingForInput()) co_return;
        co_await Seconds(1.5f);
        if (game.IsAwaitingAnswer()) co_await Tap(&game.BoxFor(AnswersRight()));
        else if (game.View().boxes->BoxInputEnabled) co_await Tap(&game.BoxFor(true));  // the tutorial asks for these
        else if (game.IsWaitingForInput()) co_await Tap(game.View().puzzlePiece);
    }
    SCENE_VALUES(m4g03_Player, Player)
};
COMPONENT(m4g03_Player)
