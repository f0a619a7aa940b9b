/*
 * Answers a kernel game automatically: while an answer is awaited, it waits two seconds, types the
 * right kernel or one wrong letter, and confirms with Enter.
 */
#include "framework/player.h"
#include "games/reading/shared/kernel_game.h"

class KernelGame_Player : public Player {
    Task Play() override {
        auto& game = Need<KernelGame>();
        if (!game.IsAwaitingAnswer()) co_return;
        co_await Seconds(2);
        // Without a prefix the kernel begins the word, hence the capital.
        std::string wrong = game.ActiveWord().word.prefix.empty() ? "X" : "x";
        co_await TapLetters(AnswersRight() ? game.ActiveWord().word.stem : wrong);
        co_await TapKey("enter");
    }
    SCENE_VALUES(KernelGame_Player, Player)
};
COMPONENT(KernelGame_Player)
