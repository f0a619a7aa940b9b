/*
 * Decides from stored preferences when to ask for a rating, and keeps the answers there. Started
 * begins the waiting time, Show slides the gate in only if IsDue agrees, and each of the three
 * answers is saved before the gate slides out. TxRateNowButton passes its click to the scene's
 * TxRating, while VelmorMessageBoxRateUs opens the store outside this schedule.
 */
#include "parents/rating.h"
#include "app/message_boxes/message_box.h"
#include "app/settings/build_settings.h"
#include "engine/app.h"
#include "engine/storage/preferences.h"
#include "parents/sliding_gate.h"

COMPONENT(TxRating)
COMPONENT(TxRateNowButton)
COMPONENT(VelmorMessageBoxRateUs)

static constexpr int daysAtFirst = 3, daysAfterLater = 7, mostPostponements = 3;

static std::string AppVersion() { return VelmorSettings::instance()->version().ToString(); }

// A missing or unreadable date counts as now, so the wait starts from its beginning.
static DateTime WaitsSince() {
    return DateTime::Read(Preferences().Text("lastSeenRating"), DatePattern::DateAndTime, DateTime::Zone::Local)
        .value_or(DateTime::Now());
}
static void WaitsSince(const DateTime& date) {
    Preferences().Set("lastSeenRating", date.Text(DatePattern::DateAndTime));
}

/// False where the app has no page there.
static bool OpenRatingUrl() {
    std::string store = VelmorSettings::GetStoreUrl();
    if (!store.empty()) App::OpenAddress(store);
    return !store.empty();
}

void TxRating::Started() {
    instance = this;
    // A date that is already there is written back as it was read, so later starts don't prolong
    // the wait.
    WaitsSince(WaitsSince());  // the first start begins the wait
}

bool TxRating::IsDue() {
    PreferenceStore& kept = Preferences();
    // A rating counts only for the version it was given in: after an update the two texts differ
    // and the question may come again.
    bool hasRated = kept.Int("hasRated") == 1 && kept.Text("ratedVersion") == AppVersion();
    // Counts the "later" answers: with 0 to 3 of them it may still ask, the fourth makes 4 > 3 and
    // ends it.
    bool hasDeclined = kept.Int("allowRating", 1) != 1 || kept.Int("ratingSuspended") > mostPostponements;
    // "ratingReminder" is absent until the first LaterClick stores 7; until then 3 days apply.
    bool hasWaited = InDays(DateTime::Now() - WaitsSince()) >= kept.Int("ratingReminder", daysAtFirst);
    return hasWaited && !hasRated && !hasDeclined && !VelmorSettings::GetStoreUrl().empty();
}

void TxRating::Show() {
    if (IsDue()) Need<SlidingGate>().SlideIn();
}

void TxRating::Hide() { Need<SlidingGate>().SlideOut(); }

void TxRating::NoClick() {
    Preferences().Set("allowRating", 0);
    Preferences().Save();
    Hide();
}

void TxRating::LaterClick() {
    WaitsSince(DateTime::Now());
    Preferences().Set("ratingReminder", daysAfterLater);
    Preferences().Set("ratingSuspended", Preferences().Int("ratingSuspended") + 1);
    Preferences().Save();
    Hide();
}

void TxRating::RateClick() {
    Preferences().Set("hasRated", 1);
    Preferences().Set("ratedVersion", AppVersion());
    // The next version may be postponed afresh.
    Preferences().Set("ratingSuspended", 0);
    Preferences().Save();
    Hide();
    OpenRatingUrl();
}

void TxRateNowButton::Click() {
    // Does nothing in a scene without a TxRating.
    if (TxRating::instance) TxRating::instance->RateClick();
}

void VelmorMessageBoxRateUs::OnGoodRating() {
    Preferences().Set("alreadyRatedUs", 1);
    Preferences().Save();
    // Without a store address nothing opens, and the box stays.
    if (OpenRatingUrl()) Need<VelmorMessageboxCanvas>().OnEndMessageBox();
}
