#include "engine/app.h"
#include "engine/assets/assets.h"
#include "engine/clock.h"
#include "engine/drawing/screen.h"
#include "engine/scene/scene_file.h"
#include "engine/scene/scenes.h"
#include "engine/storage/files.h"
#include "engine/tweens/tween.h"
#include "framework/player.h"
#include <SDL.h>
#include <benchmark/benchmark.h>
#include <chrono>
#include <fmt/core.h>

/// Lets its object swing without end, and waits.
class Busy : public Component {
public:
    bool swings = true, waits = false;

private:
    void Started() override {
        if (swings) Tween(MoveBy(object(), {20, 10}), {.time = 1.5f, .loops = -1});
        if (waits) Start(Wait());
    }
    Task Wait() { co_await Seconds(1e6f); }

    SCENE_VALUES(Busy, Component, swings, waits)
};
COMPONENT(Busy)

namespace {

/// 1,000 sprites, 200 texts, 500 endless tweens, 200 waiting tasks.
std::string BusyScene() {
    std::string objects;
    for (int i = 0; i < 1200; i++) {
        objects += fmt::format(R"({}{{ "at": [{}, {}], )", i ? "," : "", i % 40 * 32 - 624, i / 40 * 24 - 348);
        objects += i < 1000 ? R"("Sprite": { "picture": "tx/gfx/ui/star", "size": [64, 64] })"
                            : fmt::format(R"("Text": {{ "text": "{}", "size": 24 }})", i);
        if (i < 500) objects += fmt::format(R"(, "Busy": {{ "waits": {} }})", i < 200);
        objects += " }";
    }
    return R"({ "cameras": [ { "at": [0, 0, -1000], "height": 720 } ], "objects": [)" + objects + "] }";
}

const std::string content = ProgramFolder() + "content";

std::vector<std::string> Games() {
    std::vector<std::string> games = Bundle::Open(content + "/ravolin")->Scenes();
    std::ranges::copy(Bundle::Open(content + "/sipuna")->Scenes(), std::back_inserter(games));
    return games;
}

/// A run with the simulated clock, from the first frame of its scene on. With a window, changes are drawn into memory.
struct Run {
    Run(const std::string& scene, const std::string& text = {}, bool hasWindow = false) {
        if (!text.empty()) SceneFile::GiveScene(scene, text);
        Clock::Simulate(Clock::Now());
        App::Begin({.scene = scene, .content = content, .headless = !hasWindow});
        App::Frame();
        App::Frame();
    }
    ~Run() { App::End(); }
};

void busy_frame(benchmark::State& state) {
    Run run("busy", BusyScene());
    for (auto _ : state) App::Frame();
}

void busy_frame_drawn(benchmark::State& state) {
    Run run("busy", BusyScene());
    for (auto _ : state) {
        App::Frame();
        benchmark::DoNotOptimize(Screen::Capture());
    }
}

void simulated_second(benchmark::State& state) {
    Run run("Game_1_ZS1");
    for (auto _ : state)
        for (int frame = 0; frame < 64; frame++) App::Frame();
}

/// A frame in the middle of a game that is played, for the slowest of all games.
void Play(benchmark::State& state, bool hasWindow) {
    using Clock = std::chrono::steady_clock;
    constexpr int frames = 64 * 60;
    std::pair<double, std::string> slowest;
    for (auto _ : state) {
        for (const std::string& game : Games()) {
            Run run(game, {}, hasWindow);
            if (auto* player = Scenes::First<Player>()) player->Begin(80);
            auto begin = Clock::now();
            for (int i = 0; i < frames; i++) App::Frame();
            double each = std::chrono::duration<double>(Clock::now() - begin).count() / frames;
            slowest = std::max(slowest, {each, game});
        }
        state.SetIterationTime(slowest.first);
    }
    state.SetLabel(slowest.second);
}
void game_frame(benchmark::State& state) { Play(state, false); }
void game_frame_drawn(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "dummy", true);
    setenv("ALSOFT_DRIVERS", "null", true);
    Play(state, true);
}

/// From behind the loading screen to the first picture, for the slowest of all games.
void game_start(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    std::pair<double, std::string> slowest;
    for (auto _ : state) {
        for (const std::string& game : Games()) {
            Run run("TransitionScene");
            auto begin = Clock::now();
            Scenes::Load(game);
            App::Frame();
            App::Frame();
            benchmark::DoNotOptimize(Screen::Capture());
            slowest = std::max(slowest, {std::chrono::duration<double>(Clock::now() - begin).count(), game});
        }
        state.SetIterationTime(slowest.first);
    }
    state.SetLabel(slowest.second);
}

}  // namespace

BENCHMARK(game_start)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);
BENCHMARK(game_frame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);
BENCHMARK(game_frame_drawn)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);
BENCHMARK(busy_frame)->Unit(benchmark::kMillisecond);
BENCHMARK(busy_frame_drawn)->Unit(benchmark::kMillisecond);
BENCHMARK(simulated_second)->Unit(benchmark::kMillisecond);
