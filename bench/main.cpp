#include "run.h"
#include <benchmark/benchmark.h>

int main(int count, char** words) {
    benchmark::Initialize(&count, words);
    if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
    FindScenes();
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
