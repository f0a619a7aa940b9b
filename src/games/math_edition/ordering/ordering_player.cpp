/*
 * Plays a round by itself: it drags the tiles to the bottom row from left to right, taps the check
 * mark and waits until the answer is taken.
 */
#include "engine/random.h"
#include "framework/player.h"
#include "games/math_edition/ordering/ordering.h"

/// Its mistake is to mix up two neighbours.
class TxrGame26_Player : public Player {
    Task Play() override {
        Ref<TxrGame26> game = &Need<TxrGame26>();
        if (!game->IsWaitingForInput()) co_return;
        G26GameControl::Four order = game->Solution();
        // left is 0 to 2, so its neighbour always exists. With 1, the order 12, 25, 34, 60 becomes
        // 12, 34, 25, 60.
        if (int left = Random().Index(3); !AnswersRight()) std::swap(order[left], order[left + 1]);
        co_await Seconds(1.5f);
        for (size_t place = 0; place < order.size(); place++) {
            auto tile = *std::ranges::find(game->Board().items, order[place], [](auto& item) { return item->Value(); });
            co_await Drag(&tile->object(), game->Board().slotsBottom[place]->object().Position().XY());
            co_await Seconds(0.8f);
        }
        co_await Tap(&game->Board().buttonCheckmark->object());
        co_await Until([&] { return !game->IsWaitingForInput(); });
    }
    SCENE_VALUES(TxrGame26_Player, Player)
};
COMPONENT(TxrGame26_Player)
