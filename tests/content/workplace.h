/// A source folder and a made folder of a test's own.
#pragma once

#include "maker.h"

#include <doctest/doctest.h>
#include <fmt/format.h>
#include <sndfile.h>

#include <unistd.h>

// The folder name carries the process id, so test programs running side by side keep apart, while
// two Workplaces alive in one process would share and wipe the same folder. The folder must stay
// declared before options, whose paths are built from it.
struct Workplace {
    fs::path folder = fs::temp_directory_path() / fmt::format("content_test_{}", getpid());
    Options options{.source = folder / "content", .made = folder / "made", .jobs = 4};

    // Clears what an earlier process with the same id may have left; the made folder is not
    // created here.
    Workplace() { fs::remove_all(folder), fs::create_directories(options.source); }
    ~Workplace() { fs::remove_all(folder); }

    void Write(const std::string& path, const std::string& text) { WriteFile(options.source / path, text); }
    void Remove(const std::string& path) { fs::remove(options.source / path); }
    Report Make() {
        return MakeContent(options, [](size_t, size_t) {});
    }
    std::string Made(const std::string& path) { return ReadFile(options.made / path); }
    bool Has(const std::string& path) { return fs::exists(options.made / path); }
    json::object MadeJson(const std::string& path) { return json::parse(Made(path)).as_object(); }

    std::vector<float> Heard(const std::string& path) {
        SF_INFO info{};
        SNDFILE* file = sf_open((options.made / path).c_str(), SFM_READ, &info);
        REQUIRE(file);
        // Channels lie interleaved: 100 stereo frames fill 200 floats, while the read below counts
        // in frames.
        std::vector<float> samples(size_t(info.frames * info.channels));
        sf_readf_float(file, samples.data(), info.frames);
        sf_close(file);
        return samples;
    }
};
