#pragma once
#include "engine/data/mixed_value.h"
#include <boost/describe.hpp>
#include <optional>

/// The build that played.
struct AppVersionJson {
    std::string product, version, gitHash, buildDate;
};
BOOST_DESCRIBE_STRUCT(AppVersionJson, (), (product, version, gitHash, buildDate))

/// What the backend gets of a finished game or test: this, and what its kind adds. `identifier` of a kind names the
/// place where the backend keeps it.
struct SummaryData {
    std::uint64_t id = 0, subuserId = 0;  // given by the backend
    int day = -1;
    int completedGamesCount = 0, startedTrainingDays = 0;  // of the child so far

    std::optional<AppVersionJson> AppVersion;
    DateTime StartDate, EndDate;  // local
    /// Something beside, under a name of its own.
    void AddAdditionalData(std::string key, MixedValue value) {
        additional.emplace_back(std::move(key), std::move(value));
    }

    std::string appVersion, startDate, endDate, additionalData;  // the same as they travel

    void BeforeWriting();
    void AfterReading();

private:
    std::vector<std::pair<std::string, MixedValue>> additional;
};
BOOST_DESCRIBE_STRUCT(SummaryData, (),
                      (id, subuserId, day, completedGamesCount, startedTrainingDays, appVersion, startDate, endDate,
                       additionalData))
