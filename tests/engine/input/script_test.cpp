/*
 * Plays scripts, one step a line, against a small scene and looks at what came of them: what
 * objects were told, the words in a field, the seconds passed, the lines logged. A step that can't
 * be done yet is tried again until it can or its time is up, so a script needs no fixed pauses. A
 * line that can't be understood throws as soon as the script begins.
 */
#include "../interface/touch_test.h"
#include "engine/input/script.h"
#include "engine/interface/input_field.h"
#include "engine/interface/widgets.h"

namespace {

// The button late begins inactive: the first case shows it after a second, the next one needs it
// to stay away.
constexpr const char* room = R"({
    "cameras": [ { "name": "camera", "at": [600, 450, -1000] } ],
    "objects": [
        { "name": "card", "at": [300, 450], "PressArea": {}, "Touched": { "drag": true } },
        { "name": "hole", "at": [900, 450], "PressArea": {}, "Touched": { "drop": true } },
        { "name": "sheet", "Canvas": {}, "children": [
            { "name": "field", "at": [0, 600], "Rectangle": { "size": [500, 100] }, "InputField": {} },
            { "name": "late", "at": [0, -600], "Rectangle": { "size": [500, 100] }, "Button": {}, "active": false } ] } ] })";

/// Plays a script to its end.
void Play(TouchTest& scene, const std::string& script) { scene.Do(script); }

}  // namespace

TEST_CASE("a script acts like a person") {
    TouchTest scene(room);
    Play(scene, "tap hole   # in the middle\n\ntap 300 450");
    CHECK(Touched::Said() == "hole press, hole release, hole click, card press, card release, card click");
    Play(scene, "drag card 900 450");
    std::string said = Touched::Said();
    CHECK(said.starts_with("card press, card begin, card drag, card drag"));  // several moves
    CHECK(said.ends_with("card release outside, hole gets card, card end"));

    Play(scene, "tap field\ntype Hallo Ö1\nkey Backspace");
    CHECK(scene.Find<InputField>("field").Words() == "Hallo Ö");

    // a button that comes later, and is switched on still later
    auto& late = scene.Find<Button>("late");
    late.interactable = false;
    late.After(1, [&] { late.object().Show(); });
    late.After(2, [&] { late.interactable = true; });
    late.clicked.Add(&late, [] { Log("Off we go"); });
    Log("Off we go");  // too early
    float begun = Scenes::Seconds();
    // The wait is over at 1 s, when late is shown; the tap holds on until 2 s, when it becomes
    // interactable, and its click logs the line that the last step waits for.
    Play(scene, "wait late\ntap late\nlog we go");
    CHECK(Scenes::Seconds() - begun == doctest::Approx(2).epsilon(0.05));
    Play(scene, "sleep 3");
    CHECK(Scenes::Seconds() - begun == doctest::Approx(5).epsilon(0.05));

    double date = Clock::Now();
    Play(scene, "away 86400\ntap hole");
    CHECK(Clock::Now() - date == doctest::Approx(86400).epsilon(0.001));
    // The day passes on the clock only; the scene's seconds stay near 5.
    CHECK(Scenes::Seconds() - begun < 6);
}

TEST_CASE("a script that can't go on says where and why") {
    struct {
        const char* script;
        const char* reason;
    } cases[] = {
        {"wait nobody", "script line 1: 'wait nobody' did not come true: no active object has that name"},
        {"sleep 1\ntap late", "script line 2: 'tap late' did not come true: no active object has that name"},
        {"log nothing of that kind", "did not come true: no such line was logged"},
    };
    for (auto& c : cases) {
        CAPTURE(c.script);
        TouchTest scene(room);
        Scripts::Begin(c.script);
        // A step is given up after about two minutes: at 119 s all three scripts go on, at 122 s
        // none does, not even the one that slept 1 s first.
        scene.Run(119);
        CHECK(Scripts::IsRunning());
        scene.Run(3);
        CHECK(!Scripts::IsRunning());
        CHECK(scene.log.find(c.reason) != std::string::npos);
    }
    for (std::string wrong : {"dance", "sleep long", "key Any", "tap", "drag card"}) {
        CAPTURE(wrong);
        CHECK_THROWS_WITH_AS(Scripts::Begin("wait sheet\n" + wrong), doctest::Contains("script line 2"),
                             std::invalid_argument);
        CHECK(!Scripts::IsRunning());
    }
}

TEST_CASE("the program can teach further steps") {
    TouchTest scene(room);
    int count = 0;
    Scripts::Teach("count", [&](const std::string& words) -> Scripts::Work {
        // Called again and again until it gives no reason to wait: with 5, four calls give one and
        // the fifth ends the step. The number is copied into the work; count is not, and has to
        // outlive the script.
        return [&, to = std::stoi(words)] { return ++count < to ? "it counts" : ""; };
    });
    Play(scene, "count 5");
    CHECK(count == 5);
}
