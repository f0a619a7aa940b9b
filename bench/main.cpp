#include "engine/log.h"
#include "run.h"
#include <benchmark/benchmark.h>
#include <fmt/core.h>

/// Tools read what the benchmarks print. What the app says meanwhile goes to the error output.
class LogAside : LogHandler {
public:
    LogAside() { Install(); }

private:
    void LogFormat(LogKind, std::string_view, const std::string& text) override { fmt::print(stderr, "{}\n", text); }
    void LogException(const std::string& message, const std::string&, std::string_view) override {
        fmt::print(stderr, "{}\n", message);
    }
};

int main(int count, char** words) {
    LogAside log;
    benchmark::Initialize(&count, words);
    if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
    FindScenes();
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
