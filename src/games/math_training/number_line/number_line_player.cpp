#include "framework/player.h"
#include "games/math_training/number_line/number_line.h"

/// Lets each card fall where its number lies, or as far as possible from there.
class Game_1_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_1_ZS1>();
        Ref<boxClass> card = game.WaitingCard();
        if (!card) co_return;
        co_await Seconds(1.5f);
        if (card->p_draggable) {
            const Zahlenstrahl& line = game.Line();
            int right = card->p_value(), wrong = right < line.p_maxValue() / 2 ? line.p_maxValue() : 0;
            float x = line.GetPositionFromStrahl(AnswersRight() ? right : wrong);
            co_await Drag(&card->object(), {x, card->Middle().y});
        }
        co_await Press(Key::Space);
    }

    SCENE_VALUES(Game_1_Player, Player)
};
COMPONENT(Game_1_Player)
