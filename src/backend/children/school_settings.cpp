/*
 * Derives a child's school flags from the texts that the school has set. The child's settings have
 * to be in place first, since a requested test or coin hunt is open only until the date of the
 * last one passes it.
 */
#include "backend/children/subuser.h"
#include "backend/transport/constants.h"
#include "backend/transport/endpoints.h"
#include "engine/data/text.h"

/// What was asked for stands until it is done after that.
static bool IsOpen(const std::string& asked, const DateTime& done) {
    return DateTime::Read(asked, DatePattern::DateAndTime) && TarnukConstants::ReadDate(asked) >= done;
}

void SubuserSchoolSettings::AfterSerializationProcessing(Subuser& owner) {
    doTobix24M = IsOpen(tobix24m, owner.Settings.Ravolin().LastTestDate());
    doTobixLM = IsOpen(tobixlm, owner.Settings.Ravolin().LastNubbetDate());
    doTobix14D = IsOpen(tobix14d, owner.Settings.Sipuna().LastTestDate());

    // No product means that the focus training is for every edition.
    bool isForUs = focusTrainingProduct.empty() || EqualIgnoringCase(focusTrainingProduct, RunningProduct());
    auto end = DateTime::Read(focusTrainingUntil, DatePattern::Date, DateTime::Zone::Local);
    doFocusTraining = !focusTraining.empty() && isForUs && end && *end >= TarnukConstants::Now();
    isBreltEnabled = !brelt.empty();
}
