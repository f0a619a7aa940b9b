#pragma once
#include "engine/assets/assets.h"
#include <doctest/doctest.h>
#include <filesystem>
#include <fstream>
#include <sndfile.h>
#include <unistd.h>

/// A bundle with one clip of two seconds that grows louder from 0 to 1.
struct Clips {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("clips" + std::to_string(getpid()));
    std::shared_ptr<const SoundClip> rising;

    Clips() {
        std::filesystem::create_directories(folder);
        std::ofstream(folder / "index.json") << R"({ "scenes": {}, "assets": [
            { "type": "sound", "name": "tx/rising", "file": "rising.wav", "length": 2 } ] })";
        std::vector<float> samples(16000);
        for (size_t i = 0; i < samples.size(); i++) samples[i] = float(i) / samples.size();
        SF_INFO info{.samplerate = 8000, .channels = 1, .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT};
        SNDFILE* out = sf_open((folder / "rising.wav").c_str(), SFM_WRITE, &info);
        sf_writef_float(out, samples.data(), samples.size());
        sf_close(out);
        Assets::Use(Bundle::Open(folder));
        rising = Assets::Find<SoundClip>("tx/rising");
        REQUIRE(rising);
    }
    ~Clips() {
        Assets::CloseAll();
        std::filesystem::remove_all(folder);
    }
};

/// What was written to a file while the scene ran.
struct Recording {
    SF_INFO info{};
    std::vector<float> heard;

    explicit Recording(const std::string& file) {
        SNDFILE* in = sf_open(file.c_str(), SFM_READ, &info);
        heard.resize(info.frames * info.channels);
        sf_readf_float(in, heard.data(), info.frames);
        sf_close(in);
    }
    float At(double seconds) const { return heard.at(size_t(seconds * info.samplerate) * info.channels); }
    /// The greatest step from one sample to the next; a click is a great one.
    float Steepest(double from, double to) const {
        float steepest = 0;
        for (size_t i = size_t(from * info.samplerate); i + 1 < size_t(to * info.samplerate); i++)
            steepest = std::max(steepest, std::abs(heard[(i + 1) * info.channels] - heard[i * info.channels]));
        return steepest;
    }
};
