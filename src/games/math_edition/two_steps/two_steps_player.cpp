/*
 * Plays one task by tapping: it settles beforehand whether the answer will be right, then taps a
 * key about every half second while the game waits, passing over the turns in which the view takes
 * no digits.
 */
#include "engine/random.h"
#include "framework/player.h"
#include "games/math_edition/two_steps/two_steps.h"

/// Now and then it begins with the units. A mistake may come in either step.
class TxrGame23_Player : public Player {
    Task Play() override {
        Ref<TxrGame23> game = &Need<TxrGame23>();
        if (!game->IsWaitingForInput()) co_return;
        bool right = AnswersRight(), errsAtOnce = Random().Index(2);
        co_await Seconds(1);
        if (Random().Index(3) == 0) co_await Tap(&game->View().rabbit->object());
        co_await Seconds(0.5f);
        for (; game->IsWaitingForInput(); co_await Seconds(0.5f)) {
            if (!game->View().TakesDigits()) continue;
            auto& answer = game->View().GetInputs();
            // An error that isn't made at once waits until the first step is done and CanBeSwapped
            // turns false. A due 9 becomes a 0.
            bool errs = !right && (errsAtOnce || !answer.CanBeSwapped());
            co_await Tap(&game->View().keyboard->KeyOf((answer.NextDigit() + errs) % 10).object());
        }
    }
    SCENE_VALUES(TxrGame23_Player, Player)
};
COMPONENT(TxrGame23_Player)
