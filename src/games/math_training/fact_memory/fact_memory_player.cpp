#include "engine/data/text.h"
#include "framework/player.h"
#include "games/math_training/fact_memory/fact_memory.h"

/// Types the sum. When it errs, its result is one off; should that lack a digit, it confirms.
class FactMemoryPlayer : public Player {
    Task Play() override {
        auto& game = Need<FactMemory>();
        if (!game.IsWaitingForAnswer()) co_return;
        auto [left, middle, result] = game.Asked().Numbers();
        if (!AnswersRight()) result = std::abs(result - 1);
        co_await Seconds(1);
        for (char digit : fmt::format("{}{}{}", left, middle, result)) {
            co_await Tap(&game.p_script_keyboard->KeyOf(digit - '0').object());
            co_await Seconds(0.2f);
        }
        if (game.IsWaitingForAnswer()) co_await Tap(&game.pTobixButton->object());
        co_await Until([&] { return !game.IsWaitingForAnswer(); });
    }

    SCENE_VALUES(FactMemoryPlayer, Player)
};
COMPONENT(FactMemoryPlayer)
