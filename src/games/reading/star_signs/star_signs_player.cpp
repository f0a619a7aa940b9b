/*
 * Plays a task by itself: it drags over the visible stars in the order of the parts, or backwards
 * when the answer should be wrong.
 */
#include "framework/player.h"
#include "games/reading/star_signs/star_signs.h"

class m4g19_Player : public Player {
    Task Play() override {
        auto& game = Need<m4g19>();
        if (!game.IsAwaitingAnswer()) co_return;
        co_await Seconds(2);
        std::vector<Ref<Object>> way;
        for (int part = 0; part < m4g19_ui::parts; part++) {
            if (!game.View().Star(part).IsShown()) continue;
            if (!way.empty()) way.push_back(&game.View().FieldCentre());  // no third star lies on that way
            way.push_back(&game.View().Star(part));
        }
        // Backwards, ge, les, en becomes "enlesge", which doesn't match the word.
        if (!AnswersRight()) std::ranges::reverse(way);
        co_await DragAlong(way);
    }
    SCENE_VALUES(m4g19_Player, Player)
};
COMPONENT(m4g19_Player)
