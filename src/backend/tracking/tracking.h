#pragma once
#include "app/services.h"
#include <deque>

/// Reports to the maker how the app is used and what goes wrong in it. Anybody can add to it:
///
///     TobixTrackingFunctions::TrackUserJourney(TobixTrackingFunctions::AppStart);
///
/// Without somebody signed in there is no journey to tell of, and nothing at all is told of staff and developers.
struct TobixTrackingFunctions {
    enum TrackUserJourneyEvents {
        AppStart,
        AppPause,
        AppQuit,
        AppResume,
        SceneChanged,
        ShowMessagebox,
        SwitchMessageboxPanel,
        CloseMessagebox,
        UserMigrated
    };

    static void TrackUserJourney(TrackUserJourneyEvents event, const std::string& eventValue1 = "",
                                 const std::string& eventValue2 = "");
    static void TrackException(const std::string& exception, const std::string& stacktrace);
};
BOOST_DESCRIBE_ENUM(TobixTrackingFunctions::TrackUserJourneyEvents, AppStart, AppPause, AppQuit, AppResume,
                    SceneChanged, ShowMessagebox, SwitchMessageboxPanel, CloseMessagebox, UserMigrated)

/// Sends the events, one at a time and in their order. What the service refuses five times, or what finds no
/// connection, is dropped.
class TobixTracking : public TxSingleton<TobixTracking> {
public:
    static constexpr ServicePolicy policy{.object = "TobixTracking", .second = ServicePolicy::ItGoes};

    void AddTrackingEvent(std::string eventName, std::string json);

private:
    struct AwsTrackingEvent {
        std::string eventName, json;
    };

    void Began() override { Start(SendAll()); }
    void Ended() override;
    Task SendAll();
    Task Send(AwsTrackingEvent event);

    std::deque<AwsTrackingEvent> eventQueue;

    SCENE_VALUES(TobixTracking, Component)
};
