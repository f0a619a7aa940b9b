/*
 * Kills the service with SIGKILL while a device is saving, restarts it over the same folder, and
 * checks that no answered save is lost. Each body carries the next count, so one stored number
 * tells how far the saves got.
 */
#include "device.h"
#include <doctest/doctest.h>
#include <random>
#include <thread>

TEST_CASE("killed at any moment, the service has everything that it answered") {
    RunningService service;
    Device device(service);
    device.SignIn({{"children", {json::object()}}});
    std::mt19937 random(7);
    int sent = 0, answered = 0;
    auto save = [&] {
        std::string body = json::serialize(json::value{{"gardenData", std::to_string(++sent)}});
        bool done(device.Send(device.Sign("POST", "/subuser/1/garden", body)));
        if (done) answered = sent;
        return done;
    };
    for (int round = 0; round < 25; round++) {
        for (int i = 0; i < 3; i++) REQUIRE(save());
        std::thread plug([&, wait = random() % 1500] {
            std::this_thread::sleep_for(std::chrono::microseconds(wait));
            service.Kill();
        });
        while (save()) {}
        plug.join();
        service.Start();
        int kept = std::stoi(device.Ask("GET", "/subuser/1/garden").at("payload").as_string().c_str());
        // With 7 answered and 8 sent, 7 or 8 may be kept: the last save may be stored though its
        // answer was lost.
        CHECK(kept >= answered);
        CHECK(kept <= sent);
    }
}
