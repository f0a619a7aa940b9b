/*
 * Builds two-pole filters, measures and sets the loudness of samples, and packs them as Ogg Vorbis
 * through libsndfile. The filter makers share the sums in Corner and end in Of, which brings the
 * coefficients to the form that Next expects. BringTo measures with Loudness, gives everything one
 * gain, and goes on to its limiter only if Peak is then above the ceiling. Ogg and LengthOf let
 * libsndfile work on a string in memory through a table of callbacks, so that no file on disk is
 * touched.
 */
#include "audio.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <numbers>
#include <stdexcept>

namespace {

constexpr double pi = std::numbers::pi;

// The floor keeps the logarithm finite: silence comes out as -180.
double Decibels(double level) { return 20 * std::log10(std::max(level, 1e-9)); }
double Level(double decibels) { return std::pow(10, decibels / 20); }

/// The sums that the well-known filter formulas share.
struct Corner {
    // The filter makers unpack these two by position, so their order matters.
    double cosine, alpha;
    Corner(double rate, double frequency, double resonance) {
        // The frequency stops just below half the rate, where the sine would reach zero: at a rate
        // of 48000, a wish for 30000 becomes 23520.
        double angle = 2 * pi * std::min(frequency, rate * 0.49) / rate;
        cosine = std::cos(angle), alpha = std::sin(angle) / (2 * resonance);
    }
};

}  // namespace

Filter Filter::Of(double b0, double b1, double b2, double a0, double a1, double a2) {
    Filter filter;
    // Next has no a0 and takes it to be 1, so the others are divided by it.
    filter.b0 = b0 / a0, filter.b1 = b1 / a0, filter.b2 = b2 / a0, filter.a1 = a1 / a0, filter.a2 = a2 / a0;
    return filter;
}

Filter Filter::LowPass(double rate, double frequency, double resonance) {
    auto [c, a] = Corner(rate, frequency, resonance);
    return Of((1 - c) / 2, 1 - c, (1 - c) / 2, 1 + a, -2 * c, 1 - a);
}

Filter Filter::HighPass(double rate, double frequency, double resonance) {
    auto [c, a] = Corner(rate, frequency, resonance);
    return Of((1 + c) / 2, -1 - c, (1 + c) / 2, 1 + a, -2 * c, 1 - a);
}

Filter Filter::BandPass(double rate, double frequency, double resonance) {
    auto [c, a] = Corner(rate, frequency, resonance);
    return Of(a, 0, -a, 1 + a, -2 * c, 1 - a);
}

Filter Filter::Bell(double rate, double frequency, double width, double gain) {
    auto [c, a] = Corner(rate, frequency, 1 / width);
    // By 40 and not 20, because g counts twice at the centre, in (1 + a * g) / (1 + a / g) and its
    // like: 6 decibels give g = 1.41, and g * g doubles the level.
    double g = std::pow(10, gain / 40);
    return Of(1 + a * g, -2 * c, 1 - a * g, 1 + a / g, -2 * c, 1 - a / g);
}

Filter Filter::LowShelf(double rate, double frequency, double gain) {
    auto [c, a] = Corner(rate, frequency, 0.707);
    double g = std::pow(10, gain / 40), r = 2 * std::sqrt(g) * a;
    return Of(g * ((g + 1) - (g - 1) * c + r), 2 * g * ((g - 1) - (g + 1) * c), g * ((g + 1) - (g - 1) * c - r),
              (g + 1) + (g - 1) * c + r, -2 * ((g - 1) + (g + 1) * c), (g + 1) + (g - 1) * c - r);
}

Filter Filter::HighShelf(double rate, double frequency, double gain) {
    auto [c, a] = Corner(rate, frequency, 0.707);
    double g = std::pow(10, gain / 40), r = 2 * std::sqrt(g) * a;
    return Of(g * ((g + 1) + (g - 1) * c + r), -2 * g * ((g - 1) + (g + 1) * c), g * ((g + 1) + (g - 1) * c - r),
              (g + 1) - (g - 1) * c + r, 2 * ((g - 1) - (g + 1) * c), (g + 1) - (g - 1) * c - r);
}

double Loudness(const Samples& samples, double rate) {
    // The ear's weighting, made for any rate from its two filters.
    Filter shelf = Filter::HighShelf(rate, 1500, 4), high = Filter::HighPass(rate, 38, 0.5);
    // At a rate of 48000 a step is 4800 samples and a window 19200, so windows of 0.4 seconds
    // start every 0.1 seconds and overlap.
    size_t step = size_t(rate / 10), window = step * 4;
    std::vector<double> sums;  // of squares, a tenth of a second each
    for (size_t i = 0; i < samples.size(); ++i) {
        if (i % step == 0) sums.push_back(0);
        double heard = high.Next(shelf.Next(samples[i]));
        sums.back() += heard * heard;
    }
    while (sums.size() < 4) sums.push_back(0);
    std::vector<double> powers;
    for (size_t i = 0; i + 4 <= sums.size(); ++i)
        powers.push_back((sums[i] + sums[i + 1] + sums[i + 2] + sums[i + 3]) / double(window));
    auto mean = [&](double gate) {
        double sum = 0, count = 0;
        for (double power : powers)
            if (power > gate) sum += power, ++count;
        return count ? sum / count : 0;
    };
    // Two gates: windows below about -69.7 (-0.691 - 69) count as silence, then those more than 10
    // decibels below the mean of the rest drop out too. With nothing left, the floor of 1e-12
    // gives about -120.7.
    double quiet = std::pow(10, -6.9);
    return -0.691 + 10 * std::log10(std::max(mean(std::max(quiet, mean(quiet) / 10)), 1e-12));
}

double Peak(const Samples& samples) {
    float peak = 0;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    return Decibels(peak);
}

void Amplify(Samples& samples, double gain) {
    float level = float(Level(gain));
    for (float& sample : samples) sample *= level;
}

void BringTo(Samples& samples, double rate, double loudness, double ceiling) {
    double now = Loudness(samples, rate);
    // Silence would otherwise be raised by a huge gain. Empty samples leave here too, and the
    // limiter relies on that: held.size() - 1 would wrap around at 0.
    if (now < -70) return;
    Amplify(samples, loudness - now);
    if (Peak(samples) <= ceiling) return;

    // The gain that each moment needs, held and smoothed over a few milliseconds, so that no peak gets through.
    const double limit = Level(ceiling);
    const int reach = int(rate * 0.004);
    std::vector<float> need(samples.size()), held(samples.size());
    for (size_t i = 0; i < samples.size(); ++i)
        need[i] = float(std::min(1.0, limit / std::max(1e-9f, std::abs(samples[i]))));
    // Each moment takes the lowest gain within reach on either side, so that the mean below starts
    // to fall before a peak comes. At 48000 the reach is 192 samples.
    for (size_t i = 0; i < samples.size(); ++i) {
        size_t from = i > size_t(reach) ? i - reach : 0, to = std::min(samples.size(), i + reach + 1);
        held[i] = *std::min_element(need.begin() + from, need.begin() + to);
    }
    // A running sum over 2 * reach + 1 gains: one enters and one leaves at each step. Places
    // before the beginning count as 1, places after the end repeat the last gain.
    double sum = 0;
    for (int i = -reach; i <= reach; ++i) sum += i < 0 ? 1 : held[std::min<size_t>(i, held.size() - 1)];
    for (size_t i = 0; i < samples.size(); ++i) {
        samples[i] *= float(sum / (2 * reach + 1));
        sum += held[std::min(i + reach + 1, held.size() - 1)] - (i < size_t(reach) ? 1 : held[i - reach]);
    }
}

void SoftEdges(Samples& samples, double rate, double in, double out) {
    // Each ramp is half a cosine wave, 0 at the outermost sample and 0.5 halfway. In a short sound
    // the ramps may overlap, and then both factors apply.
    size_t rise = std::min(samples.size(), size_t(in * rate)), fall = std::min(samples.size(), size_t(out * rate));
    for (size_t i = 0; i < rise; ++i) samples[i] *= float(0.5 - 0.5 * std::cos(pi * i / rise));
    for (size_t i = 0; i < fall; ++i) samples[samples.size() - 1 - i] *= float(0.5 - 0.5 * std::cos(pi * i / fall));
}

namespace {

/// A file in memory, for libsndfile.
struct Memory {
    std::string bytes;
    sf_count_t at = 0;

    static sf_count_t Size(void* memory) { return sf_count_t(static_cast<Memory*>(memory)->bytes.size()); }
    static sf_count_t Tell(void* memory) { return static_cast<Memory*>(memory)->at; }
    static sf_count_t Seek(sf_count_t offset, int whence, void* data) {
        auto* memory = static_cast<Memory*>(data);
        return memory->at = offset + (whence == SEEK_CUR ? memory->at : whence == SEEK_END ? Size(data) : 0);
    }
    static sf_count_t Read(void* to, sf_count_t count, void* data) {
        auto* memory = static_cast<Memory*>(data);
        // Near the end fewer bytes are given than asked for, and at the end or beyond it none.
        count = std::clamp<sf_count_t>(Size(data) - memory->at, 0, count);
        std::memcpy(to, memory->bytes.data() + memory->at, size_t(count));
        return memory->at += count, count;
    }
    static sf_count_t Write(const void* from, sf_count_t count, void* data) {
        auto* memory = static_cast<Memory*>(data);
        // Writing over earlier bytes keeps the length; only writing past the end makes the string
        // grow.
        memory->bytes.resize(std::max(memory->bytes.size(), size_t(memory->at + count)));
        std::memcpy(memory->bytes.data() + memory->at, from, size_t(count));
        return memory->at += count, count;
    }
};

SF_VIRTUAL_IO memoryFile{Memory::Size, Memory::Seek, Memory::Read, Memory::Write, Memory::Tell};

}  // namespace

std::string Ogg(const Samples& left, const Samples& right, int rate, double quality) {
    SF_INFO info{.samplerate = rate, .channels = right.empty() ? 1 : 2, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
    Memory memory;
    SNDFILE* file = sf_open_virtual(&memoryFile, SFM_WRITE, &info, &memory);
    if (!file) throw std::runtime_error(sf_strerror(nullptr));
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    constexpr size_t portion = 2048;  // the encoder keeps a portion on its stack
    Samples frames;
    // The length of left alone sets the number of frames, so right must be empty or at least as
    // long.
    for (size_t begin = 0; begin < left.size(); begin += portion) {
        frames.clear();
        for (size_t i = begin; i < std::min(left.size(), begin + portion); ++i) {
            frames.push_back(left[i]);
            if (!right.empty()) frames.push_back(right[i]);
        }
        sf_writef_float(file, frames.data(), sf_count_t(frames.size() / info.channels));
    }
    // Closing writes out what the encoder still holds, so the bytes may be taken only afterwards.
    sf_close(file);
    return std::move(memory.bytes);
}

double LengthOf(const std::string& bytes) {
    SF_INFO info{};
    Memory memory{bytes};
    SNDFILE* file = sf_open_virtual(&memoryFile, SFM_READ, &info, &memory);
    if (!file) return 0;
    sf_close(file);
    // A frame holds one sample of each channel, so two channels don't double the length.
    return double(info.frames) / info.samplerate;
}
