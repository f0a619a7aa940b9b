/*
 * Answers a round without a child: after three seconds it taps the words that need a capital or,
 * for a wrong answer, those that need none, and then the OK button.
 */
#include "framework/player.h"
#include "games/reading/flow_text/flow_text.h"

class m4g15_Player : public Player {
    Task Play() override {
        auto& game = Need<m4g15>();
        if (!game.IsAwaitingAnswer()) co_return;
        co_await Seconds(3);
        bool right = AnswersRight();
        std::vector<Ref<FlowTextItemM4G15>> words = game.View().PanelText().currentWords;
        for (auto& word : words)
            if (word->isErrorWord == right) co_await Tap(&word->object());
        co_await NextFrame();
        co_await Tap(&game.View().OkButton());
    }
    SCENE_VALUES(m4g15_Player, Player)
};
COMPONENT(m4g15_Player)
