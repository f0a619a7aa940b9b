#include "story/story_scene.h"
#include "app/neighbours.h"
#include "backend/subusers.h"
#include "flow/game_manager.h"
#include "story/story_manager.h"

COMPONENT(StoryScene)

void StoryScene::End(How how) {
    bool isOutro = Scenes::ActiveName().find("_Out") != std::string::npos;
    bool parentsLook = how == Played && neighbours.isParentDemo();
    if (isOutro && how != Escaped && !parentsLook && Subusers::ActiveChild() && !std::exchange(dayIsCounted, true))
        TxTobixStoryManager::SetStoryDayFinished();
    TxGameManager::EndScene();
}
