/*
 * Raises what the app raises in use (focus, scenes, message boxes, exceptions) and checks which
 * events reach the tracking service, in which order and how often. TrackingTest asks for the
 * tracking and its hooks before a case does anything, and its Events turns the requests that
 * arrived into lines that can be compared as one text. The last case also covers the log handler,
 * which passes exceptions on and keeps the newest log lines.
 */
#include "app/message_boxes/message_box.h"
#include "backend/children/child_rules.h"
#include "backend/tracking/log_handler.h"
#include "backend/tracking/tracking.h"
#include "backend/tracking/tracking_hooks.h"
#include "backend_test.h"
#include "engine/data/json.h"
#include "engine/data/text.h"

namespace {

struct TrackingTest : BackendTest {
    TrackingTest() {
        TobixTracking::instance();
        TobixTrackingHooks::instance();
    }

    /// What came since the last question: the given members of each event, blanks between them.
    std::string Events(const std::string& kind = "UserJourney",
                       std::vector<const char*> members = {"eventName", "eventValue1", "eventValue2"}) {
        // Time has to run on first, so that events still waiting are sent before the requests are
        // counted.
        Run(1.1f);
        std::string events;
        for (auto& request : Requests("/tracking/prod/" + kind)) {
            auto event = boost::json::parse(request.at("body").as_string());
            // A blank follows each member, also one without text: AppPause with two empty values
            // becomes "AppPause" and three blanks. A member that the event lacks altogether makes
            // at() throw.
            for (auto member : members) events += TextIn(event.at(member)).value_or("") + " ";
            events += request.at("status") == 200 ? "\n" : "refused\n";
        }
        return events;
    }
};

}  // namespace

TEST_CASE("the journey is told in its order, but not that of staff") {
    TrackingTest device;
    auto play = [&] {
        App::LostFocus.Raise();
        // These 2.6 seconds are told as "AppResume 3", so they are not just cut to whole seconds.
        device.Run(2.6f);
        App::GotFocus.Raise();
        // This scene appears in no event: the change is told as one from the scene before it to
        // TxMainMenu.
        device.Load("TransitionScene", R"({ "objects": [] })");
        device.Load("TxMainMenu", R"({ "objects": [] })");
        VelmorMessagebox::OnShowMessagebox.Raise("Systeminfo");
        VelmorMessageboxCanvas::OnSwitchPanel.Raise("page2");
        // The event carries only "Systeminfo"; the part in brackets is cut off.
        VelmorMessageboxCanvas::OnCloseMessagebox.Raise("(VelmorMessageBox) Systeminfo");
    };
    play();
    CHECK(device.Events() == "");  // nobody is signed in

    device.SignIn();
    device.Load("TxStartup", R"({ "objects": [] })");
    App::GotFocus.Raise();
    // TxMainMenu was loaded before anybody signed in, yet it counts as the former scene. The -1
    // stands for a return without a loss of focus before it.
    CHECK(device.Events() == "SceneChanged TxMainMenu TxStartup \nAppResume -1  \n");
    play();
    CHECK(device.Events() ==
          "AppPause   \nAppResume 3  \nSceneChanged TxStartup TxMainMenu \nShowMessagebox Systeminfo  \n"
          "SwitchMessageboxPanel page2  \nCloseMessagebox Systeminfo  \n");

    // Staff are known by the address, by a setting of the account, or by one child, here the
    // second, that is marked as developer.
    for (auto staff : {R"({"email": "Ann@Staff.example"})", R"({"settings": {"developer": true}})",
                       R"({"children": [{}, {"developer": 1}]})"}) {
        device.SignIn(staff);
        REQUIRE(device.Wait(TarnukApiExtensions::LoadSubusersAndAllData()));
        play();
        CHECK(device.Events() == "");
    }
    auto family = device.SignIn(
        R"({"email": "mum@home.example", "children": [{"gameSettings": {"ravolin": {"statisticsStartedTrainingDays": 4}}}, {}]})");
    REQUIRE(device.Wait(TarnukApiExtensions::LoadSubusersAndAllData()));
    device.client().Subusers->SelectActive(1);
    std::string second = boost::json::serialize(family.at("children").at(1));
    // The active child has no days at all. The 5 comes from the other one, whose 4 started days
    // count as day 5.
    CHECK(device.Events("UserJourney", {"eventName", "email", "maxSubuserDay", "subuserId", "appVersion", "osType"}) ==
          "UserMigrated mum@home.example 5 " + second + " 1.0.0 Android \n");
    App::End();
    CHECK(device.Events() == "AppQuit   \n");
}

TEST_CASE("an event that the service refuses is tried five times, one that finds no service once") {
    TrackingTest device;
    device.SignIn();
    // Takes away what signing in has caused, so that only the events below are compared.
    device.Events();
    struct {
        const char* behaviour;
        size_t tries;
    } cases[] = {{R"({"path": "/tracking/*", "answer": 500})", 5}, {R"({"path": "/tracking/*", "answer": "none"})", 1}};
    for (auto& c : cases) {
        device.Ask("PUT", "/test/behaviour", boost::json::parse(c.behaviour));
        for (auto value : {"a", "b"}) TobixTrackingFunctions::TrackUserJourney(TobixTrackingFunctions::AppStart, value);
        // All tries for "a" stand before the first for "b", so an event waits until the one before
        // it is given up. That makes ten lines with the answer 500, and two with "none".
        std::string expected;
        for (auto value : {"a", "b"})
            for (size_t i = 0; i < c.tries; i++) expected += std::string("AppStart ") + value + "  refused\n";
        CHECK(device.Events() == expected);
    }
}

TEST_CASE("exceptions are told to the tracking, repeated ones once, and the log's end is kept") {
    TrackingTest device;
    VelmorLogHandler::Install();
    // Only a direct repetition is left out: a, a, b, a arrives as a, b, a.
    for (auto error : {"a", "a", "b", "a"}) LogException(std::runtime_error(error), "here");
    CHECK(device.Events("Exceptions", {"exception", "stacktrace"}) == "a here \nb here \na here \n");
    for (int i = 0; i < 60; i++) LogException(std::runtime_error(std::to_string(i)));
    device.Run(1);
    // Three exceptions were sent above, so 47 of these 60 still fit into the 50.
    CHECK(Lines(device.Events("Exceptions", {"exception"})).size() == 47);  // 50 in a run

    for (int i = 0; i < 300; i++) Log("line {}", i);
    std::string report = VelmorLogHandler::GetLogReport();
    // The report begins with the newest line and holds 200 of them, here from 299 down to 100.
    CHECK(report.starts_with("line 299\nline 298\n"));
    CHECK(report.ends_with("\nline 100\n"));

    device.log.clear();
    VelmorLogHandler::enableStandartDebugLog = false;
    Log("only kept");
    // The switch is static and would stay off for later cases.
    VelmorLogHandler::enableStandartDebugLog = true;
    CHECK(device.log == "");
    CHECK(VelmorLogHandler::GetLogReport().starts_with("only kept\n"));
}
