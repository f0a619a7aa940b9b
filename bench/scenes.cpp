// Every scene of every bundle, as it is played and drawn in software at 1280 × 720:
//
//     build/benchmarks --benchmark_filter=scene/Game_12
//
// The time is that of a frame, on average. "start_ms" is from behind the loading screen to the first picture, "MB" the
// most that the scene holds in memory: its pictures, and copies that the painter keeps of those that stand still.
#include "app/neighbours.h"
#include "engine/drawing/screen.h"
#include "framework/player.h"
#include "run.h"
#include <benchmark/benchmark.h>
#include <chrono>
#include <filesystem>
#include <malloc.h>

namespace {

double SecondsFor(auto work) {
    auto begin = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

double HeapMegabytes() {
    struct mallinfo2 heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd) / 1e6;
}

void DrawIntoMemory() {
    setenv("SDL_VIDEODRIVER", "dummy", true);
    setenv("SDL_DISPLAY_USABLE_BOUNDS", "0,0,1280,720", true);
    setenv("ALSOFT_DRIVERS", "null", true);
}

void PlayScene(benchmark::State& state, const std::string& scene, const std::string& panelCutscene) {
    constexpr int mostFrames = 64 * 90;  // through the tutorial, into the tasks
    DrawIntoMemory();
    neighbours.panelCutscene(panelCutscene);
    for (auto _ : state) {
        Run run("TransitionScene", {}, true);
        double before = HeapMegabytes(), most = before, seconds = 0;
        state.counters["start_ms"] = 1000 * SecondsFor([&] {
                                         Scenes::Load(scene);
                                         App::Frame();
                                         App::Frame();
                                     });
        if (auto* player = Scenes::First<Player>()) player->Begin(80);
        int frames = 0;
        do {
            seconds += SecondsFor(App::Frame);
            if (frames % 64 == 0) most = std::max(most, HeapMegabytes());
        } while (++frames < mostFrames && Scenes::ActiveName() == scene);
        if (frames < 64) return state.SkipWithError("it leaves at once without a child");
        state.counters["MB"] = most - before;
        state.SetIterationTime(seconds / frames);
    }
}

std::vector<std::string> AllScenes() {
    std::vector<std::string> scenes;
    for (auto& folder : std::filesystem::directory_iterator(Run::Content())) {
        if (!exists(folder.path() / "index.json") || folder.path().filename() == "app") continue;
        std::ranges::move(Bundle::Open(folder.path())->Scenes(), std::back_inserter(scenes));
    }
    return scenes;
}

}  // namespace

void FindScenes() {
    auto add = [](const std::string& scene, const std::string& panelCutscene) {
        std::string name = "scene/" + (panelCutscene.empty() ? scene : panelCutscene);
        benchmark::RegisterBenchmark(name.c_str(), PlayScene, scene, panelCutscene)
            ->Unit(benchmark::kMillisecond)
            ->UseManualTime()
            ->Iterations(1);
    };
    for (const std::string& scene : AllScenes()) add(scene, "");
    for (auto& file : std::filesystem::directory_iterator(Run::Content() + "/resourcestx/tx/stories/prefabs"))
        add("TxPanelCutscenes", file.path().stem());
}

std::string HeaviestScene() {
    DrawIntoMemory();
    std::pair<double, std::string> heaviest;
    for (const std::string& scene : AllScenes()) {
        double before = HeapMegabytes();
        Run run(scene, {}, true);
        if (Scenes::ActiveName() == scene) heaviest = std::max(heaviest, {HeapMegabytes() - before, scene});
    }
    return heaviest.second;
}
