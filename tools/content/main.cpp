/// Makes everything that the app shows, says and plays out of the files in content/.
#include "maker.h"

#include <fmt/format.h>

#include <chrono>
#include <thread>

namespace {

constexpr const char* usage = "usage: content_maker SOURCE_DIR OUT_DIR [--jobs N] [--density D] [--strict]\n"
                              "  --jobs N     how many things are made at a time (all processors)\n"
                              "  --density D  pixels a unit in pictures (1)\n"
                              "  --strict     what scenes name and isn't there is a fault, too\n";

// Words without "--" are gathered as folders, in the order source, then output. An option with a
// value moves i on to that value, so "--jobs" as the last word returns false instead of reading
// past the end. "--strict" is tested before that step because it takes no value.
bool ReadArguments(int count, char** arguments, Options& options, bool& strict) {
    std::vector<std::string> folders;
    try {
        for (int i = 1; i < count; ++i) {
            std::string argument = arguments[i];
            if (!argument.starts_with("--")) folders.push_back(argument);
            else if (argument == "--strict") strict = true;
            else if (++i == count) return false;
            else if (argument == "--jobs") options.jobs = std::stoi(arguments[i]);
            else if (argument == "--density") options.density = std::stod(arguments[i]);
            else return false;
        }
    } catch (const std::exception&) {  // not a number
        // std::stoi and std::stod throw on text that is no number or is out of range; main then
        // shows the usage text.
        return false;
    }
    if (folders.size() != 2 || options.jobs < 1 || options.density <= 0) return false;
    options.source = fs::path(folders[0]).lexically_normal();
    options.made = fs::path(folders[1]).lexically_normal();
    return true;
}

}  // namespace

int main(int count, char** arguments) {
    // hardware_concurrency may answer 0 when the number is unknown, and with 0 jobs InParallel
    // would start no worker.
    Options options{.jobs = int(std::max(1u, std::thread::hardware_concurrency()))};
    bool strict = false;
    if (!ReadArguments(count, arguments, options, strict)) {
        fmt::print(stderr, "{}", usage);
        return 2;
    }
    if (!fs::is_directory(options.source)) {
        fmt::print(stderr, "{}: no such folder\n", options.source.string());
        return 2;
    }
    try {
        auto begin = std::chrono::steady_clock::now();
        // MakeContent calls this while it holds its mutex, so two workers' lines can't mix. The
        // flush shows each line at once even when stdout is a pipe.
        Report report = MakeContent(options, [](size_t done, size_t all) {
            fmt::print("content: {} of {} made\n", done, all);
            std::fflush(stdout);
        });
        std::chrono::duration<double> time = std::chrono::steady_clock::now() - begin;
        for (auto& fault : report.faults) fmt::print(stderr, "{}\n", fault);
        for (auto& name : report.missing) fmt::print(stderr, "{}\n", name);
        fmt::print("content: {} made, {} removed, {} as before, {:.2f} s\n", report.made, report.removed, report.kept,
                   time.count());
        // With no faults and 3 missing names the result is 0, or 1 under --strict; 2 is kept for
        // bad arguments and for runs that broke off.
        return report.faults.empty() && (!strict || report.missing.empty()) ? 0 : 1;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 2;
    }
}
