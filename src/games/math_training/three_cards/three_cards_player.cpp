#include "framework/player.h"
#include "games/math_training/three_cards/three_cards.h"

/// Drags each card to its place, or the first one to the far end of the line, and confirms.
class Game_2_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_2_ZS3>();
        if (!game.IsWaitingForAnswer()) co_return;
        const Zahlenstrahl& line = game.Line();
        std::vector<Ref<boxClass>> cards = line.p_trackedBoxes;
        bool right = AnswersRight();
        for (Ref<boxClass> card : cards) {
            float number = card->p_value(), end = line.p_maxValue();
            if (!right && card == cards.front()) number = number < end / 2 ? end * 0.95f : end * 0.05f;
            co_await Seconds(1.5f);
            co_await Drag(&card->object(), {Inside(line, number), card->Middle().y});
        }
        co_await Seconds(1);
        co_await Tap(&game.ConfirmButton());
    }

    /// At the very end a card would not lie over the line.
    static float Inside(const Zahlenstrahl& line, float number) {
        constexpr float rim = 5;
        return std::clamp(line.GetPositionFromStrahl(number), line.p_limitXposLeft() + rim,
                          line.p_limitXposRight() - rim);
    }

    SCENE_VALUES(Game_2_Player, Player)
};
COMPONENT(Game_2_Player)
