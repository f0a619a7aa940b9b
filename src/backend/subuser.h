#pragma once
#include "backend/autosave.h"
#include "backend/data_holder.h"
#include "backend/story_data.h"
#include "backend/subuser_records.h"
#include "backend/subuser_settings.h"

/// A child of the account: who it is, what it has earned, how far it has come.
///
/// Change what you like and call `Save`:
///
///     child->gold += 12;
///     child->Settings.Ravolin().game1Level++;
///     child->Save();
class Subuser : public Autosave {
public:
    enum Gender { Female, Male, Other };
    enum class ManagedByAccountType { None, User, School, Therapist };

    Subuser() : Autosave("subuser") {}

    std::uint64_t id = 0;                   // 0: the demo child, which is never saved
    std::string name;
    int gold = 0;                           // all coins ever earned
    int icon = 0;
    Gender gender = Female;
    std::vector<int> badgeList;
    bool developer = false;
    std::string pin;                        // signs the child in at school
    bool linkedFromAnotherUser = false;     // the child belongs to another account
    SubuserSchoolSettings schoolSettings;
    ManagedByAccountType managedBy = ManagedByAccountType::None;
    ::TobixStoryData TobixStoryData;
    SubuserSettings Settings;
    DataHolder Data{*this};

    // ---- in the running edition
    DateTime LastPlayedDate() { return Training().LastPlayedDate(); }
    void LastPlayedDate(const DateTime& date) { Training().LastPlayedDate(date); }
    int& StatisticsStartedTrainingDays() { return Training().statisticsStartedTrainingDays; }
    int& StatisticsCompletedTrainingGames();
    std::vector<std::string>& GamesToPlay() { return Training().gamesToPlay; }    // scenes, still to play today
    int TodaysTrainingDay();                                                      // the next one until the child plays

    static bool IsDemoUser();               // the selected child
    RavolinSettings::TrainingMode GetRavolinTrainingMode();

    void Save() override;
    TaskOf<bool> Load();
    TaskOf<bool> Delete();

    void SetFromResponse(const ResponseSubuser& record);
    std::string ToServerJSON();

private:
    TrainingSettings& Training();
    TaskOf<BaseResponse> SaveInternal() override;
    bool IsWorthAnotherTry(const BaseResponse& answer) const override;

    SCENE_VALUES(Subuser, Autosave)
};
BOOST_DESCRIBE_ENUM(Subuser::ManagedByAccountType, None, User, School, Therapist)
