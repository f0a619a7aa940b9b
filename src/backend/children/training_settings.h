#pragma once
#include "backend/transport/constants.h"
#include "engine/data/json.h"

/// What both editions keep of a child's training.
struct TrainingSettings {
    int statisticsStartedTrainingDays = 0;
    std::vector<std::string> gamesToPlay;  // scenes, still to play today
    int lastTestCompletedGamesCount = 0;   // games completed at the last assessment, at least 1; 0: there was none
    void NoteTest(int completedGames, const DateTime& end);

    DateTime LastPlayedDate() const { return TarnukConstants::ReadDate(lastPlayedDate); }
    void LastPlayedDate(const DateTime& date) { lastPlayedDate = TarnukConstants::DateText(date); }
    DateTime LastTestDate() const { return TarnukConstants::ReadDate(lastTestDate); }
    void LastTestDate(const DateTime& date) { lastTestDate = TarnukConstants::DateText(date); }

    static constexpr const char* never = "0001-01-01 00:00:00";
    std::string lastPlayedDate = never, lastTestDate = never;  // as they travel

    static constexpr FormerName formerNames[] = {{"statisticsCompletedTrainingDays", "statisticsStartedTrainingDays"}};
};
inline void TrainingSettings::NoteTest(int completedGames, const DateTime& end) {
    lastTestCompletedGamesCount = std::max(1, completedGames);
    LastTestDate(end);
}
BOOST_DESCRIBE_STRUCT(TrainingSettings, (),
                      (statisticsStartedTrainingDays, gamesToPlay, lastTestCompletedGamesCount, lastPlayedDate,
                       lastTestDate))
