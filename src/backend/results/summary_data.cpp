/*
 * Turns dates, version and additional values into the texts that travel, and the first two back
 * after reading.
 */
#include "backend/results/summary_data.h"
#include "app/json_tarnuk.h"
#include "backend/transport/constants.h"

/// Whole numbers and floats stand bare, everything else is a text.
static std::string AdditionalValue(const MixedValue& value) {
    return value.Is<int>() || value.Is<float>() ? JsonValueOf(value) : QuotedJson(value.Text());
}

void SummaryData::BeforeWriting() {
    startDate = TarnukConstants::DateText(StartDate);
    endDate = TarnukConstants::DateText(EndDate);
    // A version that was read stays, so writing a record again keeps the build that played.
    if (appVersion.empty() && AppVersion) appVersion = ToJson(*AppVersion);
    // With nothing added, a text that was read stays as it is.
    if (additional.empty()) return;
    // Starts anew, or a second writing would append to the first.
    additionalData.clear();
    for (auto& [key, value] : additional)
        additionalData += (additionalData.empty() ? "{" : ",") + QuotedJson(key) + ": " + AdditionalValue(value);
    additionalData += "}";
}

void SummaryData::AfterReading() {
    StartDate = TarnukConstants::ReadDate(startDate);
    EndDate = TarnukConstants::ReadDate(endDate);
    AppVersion = JsonTarnuk::FromJson<AppVersionJson>(appVersion);
}
