#pragma once
#include "backend/children/story_data.h"
#include "backend/children/subuser_records.h"
#include "backend/children/subuser_settings.h"
#include "backend/results/data_holder.h"
#include "backend/transport/request.h"
#include "backend/waiting/autosave.h"
#include "backend/waiting/unconfirmed.h"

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

    std::uint64_t id = 0;  // 0: the demo child, which is never saved
    std::string name;
    int gold = 0;  // all coins ever earned
    int icon = 0;
    Gender gender = Female;
    std::vector<int> badgeList;
    bool developer = false;
    std::string pin;                     // signs the child in at school
    bool linkedFromAnotherUser = false;  // the child belongs to another account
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
    std::vector<std::string>& GamesToPlay() { return Training().gamesToPlay; }  // scenes, still to play today
    int TodaysTrainingDay();                                                    // the next one until the child plays

    static bool IsDemoUser();  // the selected child
    RavolinSettings::TrainingMode GetRavolinTrainingMode();

    // ---- to and from the backend. What is changed here lies in a file, and is made again in whatever comes without
    // it. Other devices change the child, too, so a save reads it first.
    void Save() override;
    TaskOf<bool> Load();
    TaskOf<bool> Delete();

    /// The first time, the device may still know from a former run how the backend last had the child.
    void SetFromResponse(ResponseSubuser record, const LastKnown& lastKnown = {});
    std::string ToServerJSON() { return ToJson(Record()); }
    void NoteChanges();  // what `Save` does at the end of the frame: from then on they outlive the app
    bool HasUnsaved() const;
    /// Before its day begins: takes over what was played elsewhere. Without an answer the day begins soon all the same.
    Task CatchUp();

private:
    friend class Garden;
    friend class Subusers;

    void LateFrame() override;
    TrainingSettings& Training();
    ResponseSubuser Record();

    TaskOf<BaseResponse> SaveInternal() override;
    bool IsWorthAnotherTry(const BaseResponse& answer) const override;
    TaskOf<BaseResponse> Reload();
    bool IsWhole(const ResponseSubuser& record) const;  // else it lacks something that this device knows to be there
    RequestFor<BaseResponse> RequestToSave(Versions& part);
    void SaveWhatWaits();
    void LookAgainSoon();
    Task LookAgain();
    void TakeGarden(const std::string& theirs);
    TaskOf<bool> LoadGarden();

    /// Loads and saves of a child never overlap: what was asked for before a save must not be taken over after it.
    bool MayAsk() const;
    int calls = 0;                  // that are under way
    bool beginsWithGarden = false;  // the next save: the profile wasn't taken by the last one

    Unconfirmed unconfirmed;
    bool changed = false;  // in this frame
    bool hasLeft = false;  // the account, as far as the backend tells
    TaskHandle look;
    static constexpr float soon = 15;
    float untilLook = soon;

    SCENE_VALUES(Subuser, Autosave)
};
BOOST_DESCRIBE_ENUM(Subuser::ManagedByAccountType, None, User, School, Therapist)
