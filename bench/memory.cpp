// The memory that the app holds resident, ten seconds into a scene ("MB") and at most on its way there ("most_MB"), in
// a process of its own: signed in, in a window of 1280 × 720, drawn in software. The window is a real one where there
// is a display: `xvfb-run build/benchmarks --benchmark_filter=memory`.
#include "../tests/service/running_service.h"
#include "run.h"
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <thread>

namespace {

/// 0 once the process has ended.
double Megabytes(pid_t process, const std::string& figure) {
    std::ifstream status("/proc/" + std::to_string(process) + "/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with(figure)) return std::stod(line.substr(figure.size())) / 1024;
    return 0;
}

void Measure(benchmark::State& state, const std::string& steps) {
    RunningService service;
    std::string program = ProgramFolder() + "training", settings = service.SettingsFile();
    std::string script = service.folder / "script", data = service.folder / "device";
    std::ofstream(script) << R"(account {"children": [{"name": "Mia"}]})"
                          << "\nwait Mia\n"
                          << steps << "sleep 10\nquit\n";
    for (auto _ : state) {
        pid_t app = fork();
        if (app == 0) {
            dup2(open("/dev/null", O_WRONLY), STDOUT_FILENO);
            setenv("SDL_VIDEODRIVER", getenv("DISPLAY") ? "x11" : "dummy", true);
            setenv("SDL_DISPLAY_USABLE_BOUNDS", "0,0,1280,720", true);
            setenv("ALSOFT_DRIVERS", "null", true);
            execl(program.c_str(), "training", "--painter", "software", "--settings", settings.c_str(), "--data",
                  data.c_str(), "--script", script.c_str(), nullptr);
            _exit(1);
        }
        std::vector<double> resident;
        double most = 0;
        int status = 1;
        while (waitpid(app, &status, WNOHANG) == 0) {
            most = std::max(most, Megabytes(app, "VmHWM:"));
            resident.push_back(Megabytes(app, "VmRSS:"));
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
        }
        if (status != 0) return state.SkipWithError("the app didn't come that far");
        state.counters["MB"] = resident.at(resident.size() - 20);  // a second before the end
        state.counters["most_MB"] = most;
    }
}

void Menu(benchmark::State& state) { Measure(state, ""); }

void Heaviest(benchmark::State& state) {
    std::string scene = HeaviestScene();
    state.SetLabel(scene);
    Measure(state, "go " + scene + "\n");
}

}  // namespace

BENCHMARK(Menu)->Name("memory/menu")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK(Heaviest)->Name("memory/heaviest")->Iterations(1)->Unit(benchmark::kSecond);
