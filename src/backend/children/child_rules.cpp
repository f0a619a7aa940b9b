/*
 * Rules about children and the account that the rest of the app asks for: what loads after
 * sign-in, when an assessment is due, what was played today, and who counts as managed by a
 * school. Apart from the loading, they mostly derive their answers from the settings and
 * statistics of a child. The signed-in state comes from the shared TarnukAPI instance.
 */
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "engine/log.h"

// The demo child hangs below the API's object and is made at the first call, or again once the Ref
// is empty.
Subuser& TarnukApiExtensions::fakeSubuser() {
    static Ref<Subuser> demo;
    if (!demo) {
        demo = &MakeObject("demo child", &TarnukAPI::Instance().object()).Add<Subuser>();
        demo->name = "Morwick";
        demo->gold = 175;
    }
    return *demo;
}

static bool Tell(const char* what, bool succeeded) {
    // The text comes from the API's current Error, so this has to run right after the call it
    // reports on.
    if (!succeeded)
        LogError("ERROR {} -> {}", what, TarnukApiExtensions::AllErrorsAsString(TarnukAPI::Instance().Error));
    return succeeded;
}

// The children come first, as the other loads are about them. The first failure ends it with
// false, and then neither local data is transferred nor the rest asked for.
TaskOf<bool> TarnukApiExtensions::LoadSubusersAndAllData() {
    Ref<Subusers> children = TarnukAPI::Instance().Subusers;
    if (!Tell("TarnukAPI.Instance.Subusers.Load", co_await children->Load())) co_return false;
    // An account without children skips these loads and still succeeds.
    if (children->Count() > 0) {
        if (!Tell("LoadData<TobixMathSummaryData>", co_await children->LoadData<TobixMathSummaryData>()))
            co_return false;
        if (!Tell("LoadData<NubbetMathSummaryData>", co_await children->LoadData<NubbetMathSummaryData>()))
            co_return false;
        if (!Tell("LoadDates", co_await children->LoadDates())) co_return false;
    }
    children->TransferLocalData();
    children->AskForTheRest();
    co_return true;
}

// What is due

static bool IsAssessmentDue(Subuser& child, const TrainingSettings& settings, int games) {
    int last = settings.lastTestCompletedGamesCount;
    // Without an earlier test it is due at once. With one at 40 games and a distance of 60, the
    // next is due from 100 games on.
    return last <= 0 || child.StatisticsCompletedTrainingGames() - last >= games;
}

bool TarnukApiExtensions::TobixTestAvailable(Subuser& child) {
    return IsAssessmentDue(child, child.Settings.Ravolin(), 60);
}
bool TarnukApiExtensions::SipunaTestAvailable(Subuser& child) {
    return IsAssessmentDue(child, child.Settings.Sipuna(), 90);
}

bool TarnukApiExtensions::NeedToDoNubbet(Subuser& child) {
    // The first is due at 8 games. One done at 8 is followed by the next at 18, as 18 - 8 is more
    // than 9; one done at 5 doesn't count for the first rule, so it is due again at 8.
    int games = child.StatisticsCompletedTrainingGames(), last = child.Settings.Ravolin().lastNubbetCompletedGamesCount;
    return (games > 7 && last < 8) || games - last > 9;
}

// Today

int TarnukApiExtensions::GamesAlreadyPlayedToday(Subuser& child) {
    // The list of games left says nothing about today until the child has played today.
    if (child.LastPlayedDate().Day() < DateTime::Today()) return 0;
    return TarnukAPI::MaxGamesPerDay - int(child.GamesToPlay().size());
}

// True once the child has played today and no game is left in the list.
bool TarnukApiExtensions::FinishedAllGamesForToday(Subuser& child) {
    return GamesAlreadyPlayedToday(child) == TarnukAPI::MaxGamesPerDay;
}

int TarnukApiExtensions::GetHighestDayOfAllPlayers(const Subusers& children) {
    // Starts at 1, which is also the answer without children.
    int highest = 1;
    for (int i = 0; i < children.Count(); i++)
        highest = std::max(highest, children.Item(i).StatisticsStartedTrainingDays());
    return highest;
}

std::vector<std::string> TarnukApiExtensions::GetPlayedGames(Subuser& child) {
    // Dropping empty parts matters because the stored text can begin with a comma.
    return Split(child.Settings.Sipuna().playedGames, ',', EmptyParts::Drop);
}

void TarnukApiExtensions::SetPlayedGamesAddCurrentScene(Subuser& child, const std::string& game) {
    if (!TarnukAPI::Instance().LoggedIn() || TarnukAPI::Instance().isParentDemo) return;
    std::string& games = child.Settings.Sipuna().playedGames;
    // Moves the game to the end instead of listing it twice: ",one,two" with "one" becomes
    // ",two,one".
    games = Replace(games, "," + game, "") + "," + game;
    child.Save();
}

// Takes one or more names already joined by commas and appends them as they are, even if listed
// before. Unlike the method above it doesn't save, which is left to the caller.
void TarnukApiExtensions::SetPlayedGamesAddCurrentSceneTrainingplanTest(Subuser& child, const std::string& games) {
    std::string& played = child.Settings.Sipuna().playedGames;
    played += (played.empty() ? "" : ",") + games;
}

// The account

bool TarnukApiExtensions::HasEmail(const User* account) {
    return account && !account->notificationSettings.email.empty();
}

std::string TarnukApiExtensions::AllErrorsAsString(const BaseResponse& answer) {
    std::string text;
    for (auto& error : answer.error) text += error + " \n";
    const std::string& raw = TarnukAPI::Instance().ErrorRaw;
    // The raw text is that of the API's last error, not part of the answer passed in; it is added
    // only if the answer has errors of its own.
    return answer.error.empty() || raw.empty() ? text : text + "\n\n" + raw;
}

bool TxSchool::userIsSchoolAccount() {
    // Without a client or a signed-in user the answer is false.
    auto* client = TarnukAPI::IfThere();
    return client && client->User && client->User->accountSettings.school;
}

bool TxSchool::subuserIsSchoolManaged(const Subuser* child) {
    // A child linked from another account counts as managed even if the signed-in account isn't a
    // school's.
    return child && (child->linkedFromAnotherUser || userIsSchoolAccount());
}

bool TxSchool::subuerIsLinkedFromAnotherAccount() {
    Subuser* child = Subusers::ActiveChild();
    return child && child->linkedFromAnotherUser;
}
