/*
 * Makes the service fail, stall, die or run on another clock and checks what the client makes of
 * it: a failed reply, an error to ask for, and a next call that works. Planned behaviour is
 * cleared with an empty list before a call that should succeed. The last case needs no service and
 * looks at how JSON text becomes records.
 */
#include "backend_test.h"

TEST_CASE("whatever comes in place of an answer is a failure, and the next try works") {
    BackendTest device;
    device.SignIn();
    struct {
        const char* behaviour;
        const char* raw;
    } cases[] = {
        {R"({"answer": 500})", "as the test wished"},
        {R"({"answer": "garbage"})", "{\"success\":tru"},
        {R"({"answer": "login page"})", "Hotel"},
        {R"({"answer": "none"})", ""},
        {R"({"seconds": 3})", ""},
    };
    for (auto& c : cases) {
        CAPTURE(c.behaviour);
        device.Ask("PUT", "/test/behaviour", boost::json::parse(c.behaviour));
        double began = Clock::RealSeconds();
        auto reply = device.Wait(device.client().Call(RequestTarnuk::UserLoad()));
        CHECK_FALSE(reply);
        // False means failed here, not missing: the reply can still be read for its error ids.
        CHECK(reply->errorId == std::vector<int>{ErrorTarnuk::undefined});
        CHECK(device.client().HasError);
        CHECK(device.client().ErrorRaw.find(c.raw) != std::string::npos);
        CHECK(Clock::RealSeconds() - began < 30.1);

        device.Ask("PUT", "/test/behaviour", boost::json::array());
        CHECK(device.Wait(device.client().Call(RequestTarnuk::UserLoad())));
        CHECK_FALSE(device.client().HasError);
    }
    // The failures above may have been logged, but the token's secret must not have got into the
    // log with them.
    CHECK(device.log.find(device.client().DeviceToken()->secret) == std::string::npos);
}

TEST_CASE("a service that dies over a request gives no answer, and the next one does") {
    BackendTest device;
    device.SignIn();
    device.Ask("PUT", "/test/behaviour", {{"seconds", 60}});
    App::patience = 0;
    TaskHandle load = device.client().Start(device.client().User->Load());
    for (int i = 0; i < 10; i++) Http::Poll(0.01), device.Frame();  // it is there and waits for its answer
    CHECK(load.IsRunning());
    device.service.Kill();
    App::patience = 2;
    double began = Clock::RealSeconds();
    device.Until([&] { return !load.IsRunning(); });
    // The service was to wait 60 seconds, so an end within one second comes from the broken
    // connection, not from a time limit.
    CHECK(Clock::RealSeconds() - began < 1);
    CHECK(device.client().Error.HasError(ErrorTarnuk::undefined));
    device.service.Start();
    CHECK(device.Wait(device.client().User->Load()));
}

TEST_CASE("saves of profiles and accounts say when they took too long") {
    BackendTest device;
    device.SignIn();
    device.Ask("PUT", "/test/behaviour", {{"seconds", 3}});
    double began = Clock::RealSeconds();
    CHECK_FALSE(device.Wait(device.client().Call(RequestTarnuk::UserDelete())));
    CHECK(device.client().Error.error == std::vector<std::string>{"Timed out!"});
    // doctest multiplies epsilon by one plus the larger value, so this allows about 0.32 seconds
    // around 31.
    CHECK(Clock::RealSeconds() - began == doctest::Approx(31).epsilon(0.01));
}

TEST_CASE("dates follow the server's clock and come back as they were") {
    BackendTest device;
    device.Ask("PUT", "/test/time", {{"ahead", -90}});
    REQUIRE(device.Wait(device.client().Login()));
    TimeSpan offset = TarnukConstants::timeOffset;
    // The service runs 90 seconds behind, so the offset is the device's time minus the service's;
    // about 1.8 seconds of tolerance leave room for the request.
    CHECK(InSeconds(offset) == doctest::Approx(90).epsilon(0.02));

    DateTime played(2024, 3, 5, 14, 5, 9);
    std::string text = TarnukConstants::DateText(played);
    // For a device in UTC and an offset of 90 seconds, 14:05:09 is written as 14:03:39.
    CHECK(text == (played.ToUtc() - offset).Text(DatePattern::DateAndTime));
    CHECK(std::abs(InSeconds(TarnukConstants::ReadDate(text) - played)) < 1);
    for (auto unreadable : {"", "2024-03-05", "soon"}) CHECK(TarnukConstants::ReadDate(unreadable).IsSmallest());
}

TEST_CASE("member names become those of the records, values stay") {
    struct Names {
        static std::string Of(const char* json) {
            auto read = JsonTarnuk::FromJson<std::map<std::string, std::string>>(json);
            if (!read) return "none";
            std::string names;
            for (auto& [name, value] : *read) names += name + "=" + value + " ";
            return names;
        }
    };
    // A name is changed if its colon follows at once: the value first_id and the name with_blank,
    // which has a blank before the colon, keep their underscores. The map sorts capitals first,
    // hence Private at the start.
    CHECK(Names::Of(R"({"sub_user_id":"first_id","_private":"1","a__b":"2","with_blank" :"3"})") ==
          "Private=1 aB=2 subUserId=first_id with_blank=3 ");
    CHECK(Names::Of("") == "none");
    CHECK(Names::Of("<html>") == "none");
    CHECK(JsonTarnuk::FromJson<DeviceToken>("<html>", true)->token == "");
}
