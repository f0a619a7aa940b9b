#pragma once
#include "backend/transport/answers.h"
#include <algorithm>
#include <cstdint>
#include <optional>

class Subuser;

/// What a school or therapist has decided for a child.
struct SubuserSchoolSettings {
    std::vector<std::string> focusTraining;   // scenes of games
    std::string focusTrainingUntil;           // "yyyy-MM-dd"
    std::string focusTrainingProduct;         // empty: any
    std::string tobix24m, tobixlm, tobix14d;  // when a test was asked for: math, coin hunt, reading
    std::string brelt;
    bool doFocusTraining = false, doTobix24M = false, doTobixLM = false, doTobix14D = false;  // what of it is due
    bool isStoryActive = false, isBreltEnabled = false;
    bool unlimitedPlay = true;                   // may go on after the day's games
    int tobix24mGrade = -1, tobix14dGrade = -1;  // -1: none
    bool isQuendaStudie2020Participant = false;
    bool use2019StudyTraininsplan = false;

    /// Finds out what is due for this child.
    void AfterSerializationProcessing(Subuser& owner);
};
BOOST_DESCRIBE_STRUCT(SubuserSchoolSettings, (),
                      (focusTraining, focusTrainingUntil, focusTrainingProduct, tobix24m, tobixlm, tobix14d, brelt,
                       doFocusTraining, doTobix24M, doTobixLM, doTobix14D, isStoryActive, isBreltEnabled, unlimitedPlay,
                       tobix24mGrade, tobix14dGrade, isQuendaStudie2020Participant, use2019StudyTraininsplan))

/// A child as the backend has it. A save sends the same record; what the app has no say in goes empty and stays there.
/// What a save could spoil is none where it is missing or can't be read; an empty text says the same.
struct ResponseSubuser {
    std::uint64_t id = 0;
    std::string name;
    std::optional<int> icon, gender, gold;
    int day = 0, playedGamesCount = 0;
    std::string gameSettings;  // JSON
    std::string lastPlayedDate;
    int developer = 0;  // 1: yes
    std::optional<std::vector<int>> badgeList;
    std::string garden;
    std::string product;
    int dynamicTrainingScore = 0, dayStartDynamicTrainingScore = 0, accumulatedTrainingScore = 0;
    std::string pin;  // signs the child in at school
    bool linkedFromAnotherUser = false;
    SubuserSchoolSettings school;
    std::string managedBy;
    std::string tobixStoryData;  // JSON
};
BOOST_DESCRIBE_STRUCT(ResponseSubuser, (),
                      (id, name, icon, gender, day, gold, playedGamesCount, gameSettings, lastPlayedDate, developer,
                       badgeList, garden, product, dynamicTrainingScore, dayStartDynamicTrainingScore,
                       accumulatedTrainingScore, pin, linkedFromAnotherUser, school, managedBy, tobixStoryData))

struct SubuserLoadAllResponse : BaseResponse {
    std::optional<std::vector<ResponseSubuser>> subusers;  // a new account may come without the list
    /// A child without its id would play for nobody.
    bool IsWhole() const { return subusers && std::ranges::all_of(*subusers, &ResponseSubuser::id); }
    bool HasChild() const { return IsWhole() && !subusers->empty(); }
    bool LacksChild(std::uint64_t id) const {
        return IsWhole() && !std::ranges::count(*subusers, id, &ResponseSubuser::id);
    }
};
BOOST_DESCRIBE_STRUCT(SubuserLoadAllResponse, (BaseResponse), (subusers))
