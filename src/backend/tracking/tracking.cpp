#include "backend/tracking/tracking.h"
#include "app/settings/build_settings.h"
#include "app/settings/device.h"
#include "app/texts/texts.h"
#include "backend/account/user.h"
#include "backend/children/subusers.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"

COMPONENT(TobixTracking)

using Functions = TobixTrackingFunctions;

// ---- what is told

namespace {

struct TTBase {
    std::string datetimeDevice, datetimeUtc;
    std::uint64_t userId = 0;
    std::string email;
    std::uint64_t subuserId = 0;
    std::string appVersion, appGitHash, appLanguage, osType;
};
BOOST_DESCRIBE_STRUCT(TTBase, (),
                      (datetimeDevice, datetimeUtc, userId, email, subuserId, appVersion, appGitHash, appLanguage,
                       osType))

struct TTUserJourney : TTBase {
    int maxSubuserDay = 0;
    std::string eventName, eventValue1, eventValue2;
};
BOOST_DESCRIBE_STRUCT(TTUserJourney, (TTBase), (maxSubuserDay, eventName, eventValue1, eventValue2))

struct TTException : TTBase {
    std::string exception, stacktrace;
};
BOOST_DESCRIBE_STRUCT(TTException, (TTBase), (exception, stacktrace))

/// The signed-in account, or none.
User* Account() {
    TarnukAPI* client = TarnukAPI::IfThere();
    return client ? client->User.Get() : nullptr;
}

std::vector<Subuser*> Children() {
    std::vector<Subuser*> children;
    for (int i = 0; i < TarnukAPI::Instance().Subusers->Count(); i++)
        children.push_back(&TarnukAPI::Instance().Subusers->Item(i));
    return children;
}

bool IsOfStaff(const User& user) {
    std::string email = LowerCase(user.notificationSettings.email);
    return user.accountSettings.developer || std::ranges::any_of(Children(), &Subuser::developer) ||
           std::ranges::any_of(VelmorSettings::instance()->staffDomains,
                               [&](auto& domain) { return email.find("@" + domain) != email.npos; });
}

template <class Event> void Track(const std::string& eventName, Event event) {
    const VelmorSettings* build = VelmorSettings::instance();
    TobixTracking* tracking = TobixTracking::IfThere();
    User* user = Account();
    if (!build || !tracking || (user && IsOfStaff(*user))) return;
    event.datetimeDevice = DateTime::Now().Text(DatePattern::DateAndTime);
    event.datetimeUtc = TarnukConstants::UtcNow().Text(DatePattern::DateAndTime);
    if (user) event.userId = user->id, event.email = user->notificationSettings.email;
    if (Subuser* child = Subusers::ActiveChild()) event.subuserId = child->id;
    event.appVersion = build->version().ToString();
    event.appGitHash = build->gitHash;
    event.appLanguage = LocManTextManager::currentLanguageShortPrefix();
    event.osType = ThisDevice::platform;
    tracking->AddTrackingEvent(eventName, ToJson(event));
}

}  // namespace

void Functions::TrackUserJourney(TrackUserJourneyEvents event, const std::string& eventValue1,
                                 const std::string& eventValue2) {
    if (!Account()) return;
    int maxSubuserDay = 0;
    for (Subuser* child : Children()) maxSubuserDay = std::max(maxSubuserDay, child->TodaysTrainingDay());
    Track("UserJourney", TTUserJourney{{}, maxSubuserDay, EnumName(event), eventValue1, eventValue2});
}

void Functions::TrackException(const std::string& exception, const std::string& stacktrace) {
    Track("Exceptions", TTException{{}, exception, stacktrace});
}

// ---- how it is sent

static WebRequest RequestOf(const std::string& eventName, const std::string& json) {
    const VelmorSettings* build = VelmorSettings::instance();
    WebRequest request("POST", build->trackingAddress + "/prod/" + eventName);
    request.body = json;
    request.headers = {{"x-api-key", build->trackingApiKey}, {"Content-Type", "application/json;charset=utf-8"}};
    return request;
}

void TobixTracking::AddTrackingEvent(std::string eventName, std::string json) {
    eventQueue.push_back({std::move(eventName), std::move(json)});
}

Task TobixTracking::SendAll() {
    while (true) {
        if (!eventQueue.empty()) {
            AwsTrackingEvent event = std::move(eventQueue.front());
            eventQueue.pop_front();
            co_await Send(std::move(event));
        }
        co_await NextFrame();
    }
}

Task TobixTracking::Send(AwsTrackingEvent event) {
    constexpr int mostTries = 5;
    for (int tries = 0, status = 400; status >= 400 && tries < mostTries; tries++) {
        WebRequest request = RequestOf(event.eventName, event.json);
        request.Send();
        co_await request;
        status = request.Status();
    }
}

/// The last events, above all the end itself, get a second to go out.
void TobixTracking::Ended() {
    int turns = 100;
    for (auto& event : eventQueue) {
        WebRequest request = RequestOf(event.eventName, event.json);
        request.Send();
        for (; turns > 0 && !request.IsDone(); turns--) Http::Poll(0.01);
    }
}
