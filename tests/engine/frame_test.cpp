#include "scene_test.h"

namespace {
std::string told;
std::string Told() { return std::exchange(told, ""); }
}

/// Survives scenes and tells every step of a frame that it gets to see.
class Watcher : public Component {
public:
    Task Wait() {
        co_await NextFrame();
        told += "task ";
        Destroy(&MakeObject("gone").Add<Watcher>().object());
        co_await EndOfFrame();
        told += "end ";
        Destroy(&MakeObject("gone too").Add<Watcher>().object());
    }

private:
    void Started() override { told += "started "; }
    void PhysicsStep() override { told += "physics "; }
    void EveryFrame() override { told += "every "; }
    void LateFrame() override { told += "late "; }
    void Destroyed() override { told += "destroyed "; }

    SCENE_VALUES(Watcher, Component)
};
COMPONENT(Watcher)

TEST_CASE("a frame goes its way") {
    SceneTest scene;
    Object& watcher = MakeObject("watcher");
    watcher.KeepAcrossScenes();
    Watcher& eyes = watcher.Add<Watcher>();
    Scenes::Loaded.Add(&eyes, [](const std::string& name) { told += "loaded "; });
    Clock::Scale(1.5f);      // a step of the physics in each frame
    eyes.Start(eyes.Wait());
    SceneFile::GiveScene("next", R"({ "objects": [] })");
    Scenes::Load("next");
    Told();
    scene.Frame();
    CHECK(Told() == "loaded started physics every task late destroyed end destroyed ");
}

TEST_CASE("going to the background is told before the last frame ends, coming back before the next") {
    SceneTest scene;
    Watcher& eyes = MakeObject("watcher").Add<Watcher>();
    scene.Frame();
    App::WentToBackground.Add(&eyes, [] { told += "away "; });
    App::CameBack.Add(&eyes, [] { told += "back "; });
    double game = Clock::Seconds(), real = Clock::RealSeconds(), date = Clock::Now();
    App::GoAway(1800);
    Told();
    scene.Frame();
    CHECK(Told() == "away physics every late ");
    scene.Frame();
    CHECK(Told() == "back physics every late ");
    CHECK(Clock::Seconds() == game + 2 / 64.0);
    CHECK(Clock::RealSeconds() == real + 1800 + 2 / 64.0);
    CHECK(Clock::Now() == date + 1800 + 2 / 64.0);
}
