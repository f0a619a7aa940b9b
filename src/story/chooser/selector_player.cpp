#include "backend/children/subusers.h"
#include "flow/story_manager.h"
#include "framework/player.h"
#include "story/chooser/cutscene_selector.h"

/// Picks the first story that it has not finished yet; after the last one, none.
class CutsceneSelectorPlayer : public Player {
    Task Play() override {
        co_await Seconds(2);
        if (Subusers::ActiveChild()) co_await Tap(Wish());
    }

    Object* Wish() const {
        auto& chooser = Need<TxCutsceneSelector>();
        for (auto* panel : chooser.panelCanvas->object().AllBelow<CutsceneSelectorPanel>())
            if (TxTobixStoryManager::GetTobixStoryById(panel->id)->progress()->finishedCount == 0)
                return &panel->object();
        return chooser.skipStoryButton.Get();
    }

    SCENE_VALUES(CutsceneSelectorPlayer, Player)
};
COMPONENT(CutsceneSelectorPlayer)
