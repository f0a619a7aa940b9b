/// Samples, and what voices and sounds both do with them. Levels are in decibels, 0 being the loudest that can be
/// stored.
#pragma once

#include <span>
#include <string>
#include <vector>

using Samples = std::vector<float>;

/// A filter with two poles, by its usual names.
class Filter {
public:
    static Filter LowPass(double rate, double frequency, double resonance = 0.707);
    static Filter HighPass(double rate, double frequency, double resonance = 0.707);
    static Filter BandPass(double rate, double frequency, double resonance);
    /// Raises or lowers a region by `gain` decibels.
    static Filter Bell(double rate, double frequency, double width, double gain);
    static Filter LowShelf(double rate, double frequency, double gain);
    static Filter HighShelf(double rate, double frequency, double gain);

    /// Goes on as another filter, without a break in the sound.
    void Become(const Filter& other) { b0 = other.b0, b1 = other.b1, b2 = other.b2, a1 = other.a1, a2 = other.a2; }

    float Next(float in) {
        double out = b0 * in + z1;
        z1 = b1 * in - a1 * out + z2;
        z2 = b2 * in - a2 * out;
        return float(out);
    }
    void Run(Samples& samples) {
        for (float& sample : samples) sample = Next(sample);
    }

private:
    static Filter Of(double b0, double b1, double b2, double a0, double a1, double a2);
    double b0 = 1, b1 = 0, b2 = 0, a1 = 0, a2 = 0, z1 = 0, z2 = 0;
};

/// How loud people hear it: the mean level of its louder parts, with low tones counting less (ITU-R BS.1770).
double Loudness(const Samples& samples, double rate);
double Peak(const Samples& samples);

void Amplify(Samples& samples, double gain);
/// Brings samples to a loudness; single peaks above `ceiling` are turned down softly around them.
void BringTo(Samples& samples, double rate, double loudness, double ceiling);
/// Rises from and falls to silence in that many seconds.
void SoftEdges(Samples& samples, double rate, double in, double out);

/// An Ogg Vorbis file. Two channels if `right` holds something. `quality` is 0 to 1.
std::string Ogg(const Samples& left, const Samples& right, int rate, double quality);
/// The length of a sound file in seconds; 0 if it can't be read.
double LengthOf(const std::string& bytes);
