/*
 * Decides which chain of scenes a child gets and starts it. Selecting the child comes first, since
 * the later steps work on the selected one; then either the story selector opens or the day's
 * chain is built at once.
 */
#include "flow/start_kid_day.h"
#include "app/settings/build_settings.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "backend/transport/internet_check.h"
#include "flow/game_manager.h"

// A child managed by a school chooses only if the school has the story switched on, and nobody
// does once today's games are finished.
static bool ChoosesStory(Subuser& child) {
    bool hasStory = !TxSchool::subuserIsSchoolManaged(&child) || child.schoolSettings.isStoryActive;
    return child.TobixStoryData.GetStoryProgressById(0).finishedCount > 0 &&
           !TarnukApiExtensions::FinishedAllGamesForToday(child) && hasStory;
}

void TxStartKidDay::StartKidDay(Subuser& subuser) {
    TxInternetCheck::StartManualCheck();
    TarnukAPI::Instance().Subusers->SelectActive(subuser);
    if (ChoosesStory(subuser)) TxGameManager::StartGame({"TxCutsceneSelector"});
    else GenerateAndPlayScenechain(false);
}

// Needs a selected child, as the pointer is dereferenced unchecked.
void TxStartKidDay::GenerateAndPlayScenechain(bool skipStory) {
    TxGameManager::StartGame(GenerateSceneChain(*Subusers::ActiveChild(), skipStory));
}

/// What schools ask for comes first; a coin hunt only opens a day.
static TxGames::SceneChain ChainFor(Subuser& child) {
    const SubuserSchoolSettings& school = child.schoolSettings;
    bool asksSchool = TxSchool::subuserIsSchoolManaged(&child);
    if (TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Sipuna)
        return asksSchool && school.doTobix14D ? TxGames::TxsScreener : TxGames::TxsTraining;
    if (asksSchool && school.doTobix24M) return TxGames::TxrEvaluation;
    if (asksSchool && school.doTobixLM) return TxGames::TxrProgressTestStartedBySchoolBackend;
    // Building a training chain sets this date to today, so the progress test can't come up again
    // with a second start on the same day.
    bool beginsToday = child.LastPlayedDate().Day() != DateTime::Today();
    return beginsToday && TarnukApiExtensions::NeedToDoNubbet(child) ? TxGames::TxrProgressTest : TxGames::TxrTraining;
}

std::vector<std::string> TxStartKidDay::GenerateSceneChain(Subuser& subuser, bool skipStory) {
    TxGames::SceneChain chain = ChainFor(subuser);
    auto scenes =
        TxGames::GetScenesForSceneChain(chain, skipStory || chain == TxGames::TxrProgressTestStartedBySchoolBackend);
    // A screener that this app doesn't have must not keep the child from its games.
    bool lacksScreener = chain == TxGames::TxsScreener && scenes.empty();
    // The empty screener chain changed nothing in the child, so the training can still begin its
    // day normally.
    return lacksScreener ? TxGames::GetScenesForSceneChain(TxGames::TxsTraining, skipStory) : scenes;
}
