/*
 * Times the app as a process of its own, from its start to its end, with one picture saved
 * between. A script tells it to take the picture and quit, and a try counts only if the process
 * ends with 0 and the picture exists.
 */
#include "engine/storage/files.h"
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <spawn.h>
#include <sys/wait.h>

extern char** environ;

namespace {

/// Starts the app, waits for its first picture and ends it.
bool ShowFirstPicture() {
    auto folder = std::filesystem::temp_directory_path() / "training_first_picture";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "script") << "shot " << (folder / "picture.png").string() << "\nquit\n";
    std::string program = ProgramFolder() + "training", script = folder / "script", data = folder / "data";
    const char* words[] = {program.c_str(), "--headless", "--data", data.c_str(), "--script", script.c_str(), nullptr};

    pid_t app;
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, 1, "/dev/null", O_WRONLY, 0);
    bool failed = posix_spawn(&app, program.c_str(), &files, nullptr, const_cast<char**>(words), environ);
    posix_spawn_file_actions_destroy(&files);
    // Stays 1 if the app can't be spawned, so the try fails without waiting.
    int status = 1;
    if (!failed) waitpid(app, &status, 0);
    bool shown = status == 0 && std::filesystem::exists(folder / "picture.png");
    // Without this, a picture from an earlier try could pass for a new one.
    std::filesystem::remove_all(folder);
    return shown;
}

void first_picture(benchmark::State& state) {
    for (auto _ : state)
        if (!ShowFirstPicture()) return state.SkipWithError("the app showed no picture");
}

}  // namespace

BENCHMARK(first_picture)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(3);
