/*
 * Measures frames of a scene crowded with sprites, texts, tweens and waiting tasks, and of one
 * scene from the content. A Run sets the scene up before the timed loop, so loading stays out of
 * the figures, and a pass goes on from where the pass before left the scene.
 */
#include "engine/drawing/screen.h"
#include "engine/tweens/tween.h"
#include "run.h"
#include <benchmark/benchmark.h>
#include <fmt/core.h>
#include <malloc.h>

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
        // Forty columns and thirty rows around the middle: object 0 is at -624, -348 and object
        // 1199 at 624, 348, so all positions lie within the camera's height of 720.
        objects += fmt::format(R"({}{{ "at": [{}, {}], )", i ? "," : "", i % 40 * 32 - 624, i / 40 * 24 - 348);
        objects += i < 1000 ? R"("Sprite": { "picture": "tx/gfx/ui/star", "size": [64, 64] })"
                            : fmt::format(R"("Text": {{ "text": "{}", "size": 24 }})", i);
        if (i < 500) objects += fmt::format(R"(, "Busy": {{ "waits": {} }})", i < 200);
        objects += " }";
    }
    return R"({ "cameras": [ { "at": [0, 0, -1000], "height": 720 } ], "objects": [)" + objects + "] }";
}

void busy_frame(benchmark::State& state) {
    Run run("busy", BusyScene());
    for (auto _ : state) App::Frame();
}

void busy_frame_drawn(benchmark::State& state) {
    Run run("busy", BusyScene());
    // A window keeps its pixels. Here each picture is a new one, and fresh pages would cost more than its drawing.
    mallopt(M_MMAP_THRESHOLD, 16 << 20);
    // Up to this much freed memory stays at the top of the heap, so the next picture can reuse its
    // pages.
    mallopt(M_TRIM_THRESHOLD, 32 << 20);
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

}  // namespace

BENCHMARK(busy_frame)->Unit(benchmark::kMillisecond);
BENCHMARK(busy_frame_drawn)->Unit(benchmark::kMillisecond);
BENCHMARK(simulated_second)->Unit(benchmark::kMillisecond);
