/*
 * Gives each kind of game its own summary type: the common fields come from `SummaryData`, and
 * `identifier` is the name under which results of that kind are loaded and saved. `DataHolder`
 * finds a list by the exact type and files a sent result by the identifier, so no two kinds may
 * share one.
 */
#pragma once
#include "backend/results/summary_data.h"

/// A training game.
struct GameSummaryData : SummaryData {
    std::string game;
    int gameNumber = 0;           // of the day
    int count = 0, accurate = 0;  // tasks, and those solved
    int startLevel = 0, endLevel = 0;
    int gamesPerDay = 0;
};
// The macro names the fields for reading and writing; a new field must be added here as well.
BOOST_DESCRIBE_STRUCT(GameSummaryData, (SummaryData),
                      (game, gameNumber, count, accurate, startLevel, endLevel, gamesPerDay))

struct RavolinSummaryData : GameSummaryData {
    // Adds no fields, but must be a type of its own: `DataHolder::Get` tells the lists apart by
    // it.
    static constexpr const char* identifier = "ravolin";
};
// Naming the base brings in its fields.
BOOST_DESCRIBE_STRUCT(RavolinSummaryData, (GameSummaryData), ())

struct SipunaSummaryData : GameSummaryData {
    static constexpr const char* identifier = "sipuna";
};
BOOST_DESCRIBE_STRUCT(SipunaSummaryData, (GameSummaryData), ())

struct BreltSummaryData : SummaryData {
    static constexpr const char* identifier = "brelt";
    std::string taskName;
};
BOOST_DESCRIBE_STRUCT(BreltSummaryData, (SummaryData), (taskName))

/// A coin hunt. Times are in milliseconds.
struct NubbetMathSummaryData : SummaryData {
    static constexpr const char* identifier = "nubbetmath";
    int earnedCoins = 0;
    int additionCorrect = 0, additionWrong = 0, subtractionCorrect = 0, subtractionWrong = 0, rowCorrect = 0,
        rowWrong = 0;
    int averageReactionTimeCorrect = 0, averageReactionTimeWrong = 0;
};
BOOST_DESCRIBE_STRUCT(NubbetMathSummaryData, (SummaryData),
                      (earnedCoins, additionCorrect, additionWrong, subtractionCorrect, subtractionWrong, rowCorrect,
                       rowWrong, averageReactionTimeCorrect, averageReactionTimeWrong))
