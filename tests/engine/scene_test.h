#pragma once
#include "engine/app.h"
#include "engine/clock.h"
#include "engine/input/script.h"
#include "engine/log.h"
#include "engine/scene/pool.h"
#include "engine/scene/scene_file.h"
#include "engine/scene/scenes.h"
#include <doctest/doctest.h>

/// A running scene with the simulated clock, 64 frames a second:
///
///     SceneTest scene(R"({ "objects": [ { "name": "card", "Card": { "value": 7 } } ] })");
///     scene.Find<Card>("card").Press();
///     scene.Run(1.5f);
///     CHECK(scene.log.empty());
///
/// All that it made is gone at its end. What is wrong with the scene text fails the test.
class SceneTest : LogHandler {
public:
    explicit SceneTest(const std::string& text = R"({ "objects": [] })") {
        Install();
        Clock::PassInBackground(1);  // no tap follows one of the test before
        Clock::Simulate(1'600'000'000);
        Clock::Scale(1);
        Load("test", text);
    }
    ~SceneTest() override { App::End(); }

    /// Changes to a scene of that text; it stands when this returns, and its components have started.
    void Load(const std::string& name, const std::string& text) {
        SceneFile::GiveScene(name, text);
        Scenes::Load(name);
        log.clear();
        Frame();
        REQUIRE_MESSAGE(Scenes::ActiveName() == name, log);
    }

    void Frame(int count = 1) {
        while (count-- > 0) App::Frame();
    }
    void Run(float seconds) { Frame(int(seconds * 64 + 0.5f)); }
    /// Runs until the condition holds; fails when it does not within a minute of the scene's time.
    void Until(const std::function<bool()>& condition) {
        for (int frames = 0; !condition(); frames++) {
            REQUIRE_MESSAGE(frames < 64 * 60, WaitingTasks());
            Frame();
        }
    }
    /// Acts like a person, as a script says: `Do("tap card")`.
    void Do(const std::string& script) {
        Scripts::Begin(script);
        Until([] { return !Scripts::IsRunning(); });
    }

    /// An object by name, hidden or not, and a component on it.
    Object& Find(std::string_view name) {
        Object* object = Scenes::Find(name, Hidden::Included);
        REQUIRE_MESSAGE(object, "there is no '", name, "'");
        return *object;
    }
    template <class T> T& Find(std::string_view name) { return Find(name).Need<T>(); }

    /// What was logged since the scene was loaded, one line each. Tests that expect warnings or errors clear it.
    std::string log;

private:
    void LogFormat(LogKind kind, std::string_view context, const std::string& text) override { log += text + "\n"; }
    void LogException(const std::string& message, const std::string& stack, std::string_view context) override {
        log += std::string(context) + ": " + message + "\n";
    }
};
