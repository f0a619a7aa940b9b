/*
 * Runs the app's start against a test service that is dead, gives one bad answer or is far too
 * slow, and checks how the start recovers. The service is set up before Start; Run then lets time
 * pass in steps, and the menu, the warning box or the log tell what has happened. A new StartTest
 * for each combination keeps one disturbance from reaching into the next.
 */
#include "engine/data/text.h"
#include "start_test.h"

// The whole app at its start, while the service does what services do.

static bool IsWarned() { return Scenes::Find("(VelmorMessageBox) InternetConnectionCheck"); }

TEST_CASE("without a service the start tries every 5 s, and goes on by itself when there is one") {
    StartTest device;
    device.service.Kill();
    device.Start();
    device.Run(60);
    CHECK_FALSE(device.IsAtMenu());
    CHECK(IsWarned());
    auto isTry = [](const std::string& line) { return line.starts_with("POST /login"); };
    // 60 s with a try every 5 s make 60 / 5 = 12 login lines.
    CHECK(std::ranges::count_if(Lines(device.log), isTry) == 12);

    device.service.Start();
    device.Run(6);
    CHECK(device.IsAtMenu());
    CHECK_FALSE(IsWarned());
}

TEST_CASE("whatever happens once on the way, the start comes to the menu") {
    for (auto path : {"/prod_v5", "/files/*", "/prod_v5/login", "/prod_v5/user", "/prod_v5/subuser", "/prod_v5/data/*"})
        for (auto answer : {R"("answer": "none", "stored": true)", R"("answer": 500)", R"("answer": "login page")"}) {
            CAPTURE(path);
            CAPTURE(answer);
            StartTest device;
            device.Ask("PUT", "/test/behaviour",
                       boost::json::parse(fmt::format(R"({{"path": "{}", {}, "times": 1}})", path, answer)));
            device.Start();
            device.Run(15);
            CHECK(device.IsAtMenu());
        }
}

TEST_CASE("a backend that is too slow for every limit is asked again, and the network isn't blamed") {
    StartTest device;
    device.Ask("PUT", "/test/behaviour",
               boost::json::parse(R"({"path": "/prod_v5/login", "seconds": 100, "times": 1})"));
    device.Start();
    device.Run(32);
    CHECK_FALSE(device.IsAtMenu());
    CHECK_FALSE(IsWarned());
    // The held-back answer would take 100 s, so being at the menu after 32 + 5 = 37 s shows that
    // the first request was given up and a second one sent.
    device.Run(5);
    CHECK(device.IsAtMenu());
}
