#include "engine/random.h"
#include "framework/player.h"
#include "games/math_training/three_cards/three_cards.h"

/// Drags each card to its place, or each to any number that is too far from it, and confirms.
class TxAutopilotPlayerGame_2_ZS3 : public Player {
    Task Play() override {
        const auto& game = Need<Game_2_ZS3>();
        if (!game.IsWaitingForAnswer()) co_return;
        const Zahlenstrahl& line = game.Line();
        std::vector<Ref<boxClass>> cards = line.p_trackedBoxes;
        bool right = AnswersRight();
        for (Ref<boxClass> card : cards) {
            float number = right ? card->p_value() : WrongNumber(game.TaskLevel(), card->p_value());
            co_await Seconds(1.5f);
            co_await Drag(&card->object(), {Inside(line, number), card->Middle().y});
        }
        co_await Seconds(1);
        co_await Tap(&game.ConfirmButton());
    }

    static int WrongNumber(const math_training::three_cards::Level& level, int value) {
        return DrawAgainWhile([&](int drawn) { return std::abs(drawn - value) <= level.tolerance; },
                              [&] { return Random().Inclusive(0, level.line); });
    }

    /// At the very end a card would not lie over the line.
    static float Inside(const Zahlenstrahl& line, float number) {
        constexpr float rim = 5;
        return std::clamp(line.GetPositionFromStrahl(number), line.p_limitXposLeft() + rim,
                          line.p_limitXposRight() - rim);
    }

    SCENE_VALUES(TxAutopilotPlayerGame_2_ZS3, Player)
};
COMPONENT(TxAutopilotPlayerGame_2_ZS3)
