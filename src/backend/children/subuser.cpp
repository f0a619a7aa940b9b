/*
 * Fills a child from the backend's record and makes a record of it again. An incoming record is
 * first turned into a profile and met with the versions held in `unconfirmed`; only what comes of
 * that is copied into the fields. `Record` collects the current fields for the way back.
 */
#include "backend/children/subuser.h"
#include "backend/children/profile.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/data/digest.h"
#include "engine/log.h"

COMPONENT(Subuser)

// The running edition

TrainingSettings& Subuser::Training() {
    // The two settings types have no common type of their own, so one side is cast to the base and
    // the other follows.
    return TarnukAPI::IsMathEdition() ? static_cast<TrainingSettings&>(Settings.Ravolin()) : Settings.Sipuna();
}

int& Subuser::StatisticsCompletedTrainingGames() {
    return TarnukAPI::IsMathEdition() ? Settings.Ravolin().completedGamesCount
                                      : Settings.Sipuna().statisticsCompletedTrainingGames;
}

int Subuser::TodaysTrainingDay() {
    // With 4 days started, today is day 4 if the child has played today, else day 5.
    bool playedToday = LastPlayedDate().Day() == DateTime::Today();
    return StatisticsStartedTrainingDays() + (playedToday ? 0 : 1);
}

bool Subuser::IsDemoUser() {
    // Asks about the active child, not about this one.
    Subuser* child = Subusers::ActiveChild();
    return child && child->id == 0;
}

RavolinSettings::TrainingMode Subuser::GetRavolinTrainingMode() {
    if (schoolSettings.isQuendaStudie2020Participant) return RavolinSettings::TrainingMode::QuendaStudie2020;
    return Settings.Ravolin().trainingMode;
}

// The backend's record

/// A child from before there were stories has only its day.
static void SeedStory(ResponseSubuser& record) {
    if (!JsonTarnuk::FromJson<TobixStoryData>(record.tobixStoryData))
        record.tobixStoryData = ToJson(TobixStoryData(record.day));
}

bool Subuser::IsWhole(const ResponseSubuser& record) const {
    const Version& known = unconfirmed.profile.known;
    ResponseSubuser seeded = record;
    if (known.saves.empty()) SeedStory(seeded);  // else it was saved, and its story with it
    // A record is whole if filling its gaps from the known text changes nothing. If gold is
    // missing, one text has 0 and the other the known 112, so they differ.
    const std::string came = Profile::Of(seeded);
    return came == known.text || came == Profile::Of(record, known.text);  // most children are as they were
}

void Subuser::SetFromResponse(ResponseSubuser record, const LastKnown& lastKnown) {
    if (id && id != record.id) return;  // somebody else's
    // Has to come before the fields are overwritten below. An id of 0 means that this object has
    // no child yet and takes on the record's.
    if (id) NoteChanges();
    else unconfirmed.Open(id = record.id, lastKnown);
    Versions& profile = unconfirmed.profile;
    if (profile.known.text.empty()) SeedStory(record);
    const std::string came = Profile::Of(record);
    // Read before `Put`, which writes the game settings anew without saves and digest.
    SubuserSettings numbers = SubuserSettings::Of(record.gameSettings);
    std::string digest = numbers.saves.empty() ? Sha256Hex(came) : numbers.digest;
    profile.Meet({Profile::Of(record, profile.known.text), numbers.saves, digest}, Profile::rules);
    // From here on the record holds the joined values, so the fields below get those and not just
    // what came.
    if (profile.now.text != came) Profile::Put(profile.now.text, record);
    TakeGarden(record.garden);

    name = record.name;
    gold = record.gold.value_or(0);
    icon = record.icon.value_or(0);
    gender = Gender(record.gender.value_or(Female));
    developer = record.developer == 1;
    badgeList = record.badgeList.value_or(std::vector<int>());
    pin = record.pin;
    linkedFromAnotherUser = record.linkedFromAnotherUser;
    managedBy = EnumFromName<ManagedByAccountType>(record.managedBy).value_or(ManagedByAccountType::None);
    // The member hides the type of the same name, hence the "::".
    TobixStoryData = JsonTarnuk::FromJson<::TobixStoryData>(record.tobixStoryData).value_or(::TobixStoryData(1));
    Settings = SubuserSettings::Of(record.gameSettings);
    if (!Settings.unreadable.empty())
        LogError("A child's settings can't be read and stay as they are: {}", Settings.unreadable);
    schoolSettings = record.school;
    // Compares with the dates in `Settings`, so it has to follow their assignment.
    schoolSettings.AfterSerializationProcessing(*this);
    unconfirmed.Keep();
}

// Leaves out the garden, the pin and the school's settings.
ResponseSubuser Subuser::Record() {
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
    record.gameSettings = Settings.Text();
    return record;
}
