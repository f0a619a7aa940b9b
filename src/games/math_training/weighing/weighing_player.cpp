#include "framework/player.h"
#include "games/math_training/weighing/weighing.h"
#include <algorithm>

/// Lays the target's parts onto the bowl, or cards that are more than the target without making it on the way.
class Game_10_Player : public Player {
    Task Play() override {
        const auto& game = Need<Game_10_TGE>();
        if (!game.IsWaitingForAnswer()) co_return;
        std::vector<Ref<boxClass>> cards = game.Answers();
        if (AnswersRight()) cards.resize(game.CurrentTask().parts);
        else cards = TooMany(cards, game.CurrentTask().target.value);
        for (Ref<boxClass> card : cards) {
            co_await Seconds(1.2f);
            co_await Tap(&card->object());
        }
        co_await Until([&game] { return !game.IsWaitingForAnswer(); });
    }

    /// Leaves out each card that would level the balance. Where the others are too few, the time runs out.
    static std::vector<Ref<boxClass>> TooMany(std::vector<Ref<boxClass>> cards, int target) {
        std::ranges::reverse(cards);
        std::vector<Ref<boxClass>> taken;
        for (int sum = 0; auto& card : cards) {
            if (sum > target || sum + card->p_value() == target) continue;
            sum += card->p_value();
            taken.push_back(card);
        }
        return taken;
    }

    SCENE_VALUES(Game_10_Player, Player)
};
COMPONENT(Game_10_Player)
