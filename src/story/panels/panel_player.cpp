#include "engine/animation/timeline.h"
#include "engine/scene/scenes.h"
#include "framework/player.h"

/// Taps the buttons of a panel cutscene, which lead on, and knows the cutscene by its own name.
class TxAutopilotPlayerCSnew : public Player {
    Task Play() override {
        if (!director) director = Scenes::First<TimelineDirector>();
        co_return;
    }
    std::string GetSceneName() const override { return director ? director->object().name : Player::GetSceneName(); }

    Ref<TimelineDirector> director;

    SCENE_VALUES(TxAutopilotPlayerCSnew, Player)
};
COMPONENT(TxAutopilotPlayerCSnew)
