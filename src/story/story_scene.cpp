/*
 * Leads out of a story scene. The scene's name and the way it ended decide whether a day is
 * counted, whether the box for the address comes before the exit, and which exit is taken.
 */
#include "story/story_scene.h"
#include "app/message_boxes/tx_message_box.h"
#include "app/sound/voice.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "flow/game_manager.h"
#include "flow/story_manager.h"

COMPONENT(StoryScene)

void StoryScene::End(How how) {
    bool isOutro = Scenes::ActiveName().find("_Out") != std::string::npos;
    bool parentsLook = how == Played && TarnukAPI::Instance().isParentDemo;
    if (isOutro && how != Escaped && !parentsLook) CountDay();
    const User* account = TarnukAPI::Instance().User.Get();
    if (isOutro && how == Played && !parentsLook && account && !TarnukApiExtensions::HasEmail(account))
        Start(AskForEmail());
    else if (how == Played) TxGameManager::EndScene();
    else TxGameManager::LeaveScene();
}

void StoryScene::CountDay() {
    // Without an active child the flag stays unset, so the day can still be counted later and the
    // scene may restart.
    if (Subusers::ActiveChild() && !std::exchange(dayIsCounted, true)) TxTobixStoryManager::SetStoryDayFinished();
}

Task StoryScene::AskForEmail() {
    LocalizationManager::Stop();  // the story's clip ends with a long silence, for which the box would wait
    co_await TxMessageBox::Show(TxMessageBox::AfterTraining::Email);
    TxGameManager::EndScene();
}
