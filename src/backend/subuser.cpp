/*
 * Moves a child between its record at the backend and its members here, and answers what depends
 * on the running edition. `SetFromResponse` takes a record over, `ToServerJSON` makes one for
 * `SaveInternal`. `Save` only asks `Autosave` for it. Loading and deleting change what is here
 * only after the backend has agreed.
 */
#include "backend/subuser.h"
#include "backend/client.h"
#include "backend/subusers.h"

COMPONENT(Subuser)

// The running edition

static bool IsMath() { return TarnukAPI::Instance().Product == TarnukAPI::TxProduct::Ravolin; }

// The cast gives both branches one type, the common base. Any product but Ravolin gets Sipuna's
// settings.
TrainingSettings& Subuser::Training() {
    return IsMath() ? static_cast<TrainingSettings&>(Settings.Ravolin()) : Settings.Sipuna();
}

int& Subuser::StatisticsCompletedTrainingGames() {
    return IsMath() ? Settings.Ravolin().completedGamesCount : Settings.Sipuna().statisticsCompletedTrainingGames;
}

int Subuser::TodaysTrainingDay() {
    // A day that was played on is taken as started already: with 4 started days this is day 4 if
    // the child has played today, otherwise day 5.
    bool playedToday = LastPlayedDate().Day() == DateTime::Today();
    return StatisticsStartedTrainingDays() + (playedToday ? 0 : 1);
}

bool Subuser::IsDemoUser() {
    // Asks about who plays, not about a certain child; with nobody selected the answer is no.
    Subuser* child = Subusers::ActiveChild();
    return child && child->id == 0;
}

RavolinSettings::TrainingMode Subuser::GetRavolinTrainingMode() {
    // Taking part in the study goes before the child's own setting.
    if (schoolSettings.isQuendaStudie2020Participant) return RavolinSettings::TrainingMode::QuendaStudie2020;
    return Settings.Ravolin().trainingMode;
}

// To and from the backend

void Subuser::SetFromResponse(const ResponseSubuser& record) {
    id = record.id;
    name = record.name;
    gold = record.gold;
    icon = record.icon;
    gender = Gender(record.gender);
    developer = record.developer == 1;
    badgeList = record.badgeList;
    pin = record.pin;
    linkedFromAnotherUser = record.linkedFromAnotherUser;
    // A name that the enum doesn't know counts as none.
    managedBy = EnumFromName<ManagedByAccountType>(record.managedBy).value_or(ManagedByAccountType::None);
    // An unreadable story doesn't wipe out progress that is here; only a child without any gets a
    // story made from its training day.
    if (auto story = JsonTarnuk::FromJson<::TobixStoryData>(record.tobixStoryData)) TobixStoryData = *story;
    else if (TobixStoryData.storyProgress.empty()) TobixStoryData = ::TobixStoryData(record.day);
    Settings = JsonTarnuk::FromJson<SubuserSettings>(record.gameSettings, true).value();
    schoolSettings = record.school;
    // Gets the whole child, so it must come after the fields and settings above.
    schoolSettings.AfterSerializationProcessing(*this);
    // An empty text leaves the garden that is here.
    if (!record.garden.empty()) Data.Garden.data = record.garden;
}

// PIN, school and managing account aren't filled in, nor is the garden, which has a save of its
// own.
std::string Subuser::ToServerJSON() {
    ResponseSubuser record;
    record.id = id;
    record.name = name;
    record.gold = gold;
    record.icon = icon;
    record.gender = gender;
    record.developer = developer;
    record.badgeList = badgeList;
    record.product = RunningProduct();
    record.tobixStoryData = ToJson(TobixStoryData);
    record.gameSettings = ToJson(Settings);
    return ToJson(record);
}

void Subuser::Save() {
    // The demo child has id 0 and isn't saved.
    if (id != 0) Autosave::Save();
}

TaskOf<BaseResponse> Subuser::SaveInternal() {
    auto reply = co_await TarnukAPI::Instance().Call(RequestTarnuk::SubuserSaveRequest({ToServerJSON()}, id));
    co_return reply.answer;
}

bool Subuser::IsWorthAnotherTry(const BaseResponse& answer) const {
    // An answer that names no error, or an undefined one, may be tried again; any other error
    // counts as final.
    return answer.errorId.empty() || answer.HasError(ErrorTarnuk::undefined);
}

TaskOf<bool> Subuser::Load() {
    TarnukAPI& client = TarnukAPI::Instance();
    auto reply = co_await client.Call(RequestTarnuk::SubuserLoadRequest({}, id));
    // The call itself went well here, so the error has to be set by hand.
    if (reply && reply->subusers.empty()) client.SetError("failed to reload subuser");
    if (!reply || reply->subusers.empty()) co_return false;
    SetFromResponse(reply->subusers[0]);
    co_return true;
}

TaskOf<bool> Subuser::Delete() {
    TarnukAPI& client = TarnukAPI::Instance();
    if (!co_await client.Call(RequestTarnuk::SubuserDeleteRequest(id))) co_return false;
    // Comes last, as the list may let go of this child; nothing of it is used afterwards.
    client.Subusers->Remove(id);
    co_return true;
}
