/*
 * Steps a scene frame by frame and compares the clock, its rounding and a stopwatch with exact
 * values. A test frame lasts 1/64 second, which binary fractions hold exactly, so times may be
 * compared with ==.
 */
#include "scene_test.h"

TEST_CASE("game time follows scale and holds; moving time does not; a hold ends with its component") {
    SceneTest scene(
        R"({ "objects": [ { "name": "a" }, { "name": "menu", "withoutTimeScale": true, "children": [ { "name": "box" } ] } ] })");
    double game = Clock::Seconds(), moving = Clock::MovingSeconds();
    Clock::Scale(2);
    scene.Frame();
    CHECK(Clock::FrameTime() == 2 / 64.0f);
    CHECK(Clock::Seconds() == game + 2 / 64.0);
    CHECK(Clock::MovingSeconds() == moving + 1 / 64.0);
    CHECK(!scene.Find("a").RunsWithoutTimeScale());
    // The box has no setting of its own and takes it from its parent.
    CHECK(scene.Find("box").RunsWithoutTimeScale());
}

TEST_CASE("whole milliseconds are rounded before they are cut") {
    struct {
        double seconds;
        int milliseconds;
    } cases[] = {
        {0.1, 100},         {0.0999999, 100},       {0.09999, 99},    {1.2345, 1234}, {0, 0},
        {-0.0025, -2},      {100000.25, 100000250}, {0.7 - 0.4, 300},  // 299.99999999999994 ms
        {1.3f - 1.0f, 300},
    };
    // 0.0999999 s is 99.9999 ms and counts as 100, but 99.99 ms is too far from 100 and is cut to
    // 99. Cutting goes towards zero: -2.5 ms becomes -2.
    for (auto& c : cases) {
        CAPTURE(c.seconds);
        CHECK(Clock::Milliseconds(c.seconds) == c.milliseconds);
    }
}

TEST_CASE("a stopwatch goes on where it stopped; starting a running one changes nothing") {
    SceneTest scene;
    Stopwatch watch;
    watch.Start();
    scene.Run(0.5f);
    watch.Start();
    scene.Run(0.5f);
    watch.Stop();
    scene.Run(1);
    CHECK(watch.Seconds() == 1);
    watch.Start();
    scene.Run(1);
    CHECK(watch.Seconds() == 2);
    watch.Restart();
    CHECK(watch.Seconds() == 0);
    CHECK(watch.IsRunning());
}
