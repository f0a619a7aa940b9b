/*
 * Plays the game by itself: after two seconds it taps the frog, or types digits until the answer
 * takes no more.
 */
#include "framework/player.h"
#include "games/math_edition/frog_pond/frog_pond.h"

class TxrGame20_Player : public Player {
    Task Play() override {
        auto& game = Need<TxrGame20>();
        if (!game.IsWaitingForInput()) co_return;
        co_await Seconds(2);
        if (!game.Asks()) {
            co_await Tap(&game.View().frog->object());
            co_return;
        }
        for (bool right = AnswersRight(); game.Asks();) {
            int digit = game.Asks()->NextDigit();
            // Five further modulo ten is a different digit in each case: 7 becomes 2.
            co_await Tap(&game.View().keyboard->KeyOf(right ? digit : (digit + 5) % 10).object());
            co_await Seconds(0.5f);
        }
    }
    SCENE_VALUES(TxrGame20_Player, Player)
};
COMPONENT(TxrGame20_Player)
