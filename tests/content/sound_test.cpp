/*
 * Checks what becomes of a written score, at two depths: first the parsed notes alone, then the
 * samples and fault messages of a whole build. The first case hands its text to Score, while the
 * others write it into a Workplace, run Make and read back what came out. Whether a note sounds in
 * a stretch of time is told by comparing the samples with a wave of its pitch.
 */
#include "audio.h"
#include "synthesizer.h"
#include "workplace.h"

#include <cmath>

namespace {

/// How strongly a pitch sounds between two seconds.
double Strength(const std::vector<float>& samples, double pitch, double from, double to) {
    // Sums the samples against a cosine and a sine, so the phase of the note doesn't matter. A
    // steady sine of amplitude 0.1 comes out near 0.05.
    double x = 0, y = 0;
    for (size_t i = size_t(from * soundRate); i < std::min(samples.size(), size_t(to * soundRate)); ++i) {
        double angle = 2 * M_PI * pitch * i / soundRate;
        x += samples[i] * std::cos(angle), y += samples[i] * std::sin(angle);
    }
    // Divides by the stretch asked for, not by the samples found, so a sound that ends early
    // counts as weaker.
    return std::hypot(x, y) / ((to - from) * soundRate);
}

}  // namespace

// A rest takes its beat but leaves no note: after a4 and "-", a5*2 begins at 2 and x at 4. Notes
// in round brackets begin together, square brackets repeat in a row, and "|" takes no time.
TEST_CASE("notes stand at their time and pitch") {
    const struct {
        const char* notes;
        std::vector<Note> expected;
    } cases[] = {
        {"a4 - a5*2 x", {{0, 1, {440, 440}}, {2, 2, {880, 880}}, {4, 1, {}}}},
        {"(a4 a5)/2 a4!", {{0, 0.5, {440, 440}}, {0, 0.5, {880, 880}}, {0.5, 1, {440, 440}, 1.5}}},
        {"[a4 - ]*2 | 100>200?", {{0, 1, {440, 440}}, {2, 1, {440, 440}}, {4, 1, {100, 200}, 0.6}}},
        {"g#4 ab4 b3", {{0, 1, {415.305, 415.305}}, {1, 1, {415.305, 415.305}}, {2, 1, {246.942, 246.942}}}},
    };
    for (auto& c : cases) {
        CAPTURE(c.notes);
        auto notes = Score("sine: " + std::string(c.notes), "").parts[0].notes;
        // The loop below indexes both lists, so their sizes must agree first.
        REQUIRE(notes.size() == c.expected.size());
        for (size_t i = 0; i < notes.size(); ++i) {
            CHECK(notes[i].begin == c.expected[i].begin);
            CHECK(notes[i].length == c.expected[i].length);
            CHECK(notes[i].strength == c.expected[i].strength);
            CHECK(notes[i].pitch.from == doctest::Approx(c.expected[i].pitch.from));
            CHECK(notes[i].pitch.to == doctest::Approx(c.expected[i].pitch.to));
        }
    }
}

TEST_CASE("a loop is as long as its beats, and its beginning carries what its end leaves sounding") {
    Workplace place;
    place.Write("tx/a.sound", "tempo 120\nloop 4\nloudness -20\nvibes: - - - a4\n");
    place.Write("tx/b.sound", "tempo 120\nvibes: - - - a4\n");
    REQUIRE(place.Make().faults == std::vector<std::string>());
    auto loop = place.Heard("tx/a.ogg"), once = place.Heard("tx/b.ogg");
    CHECK(loop.size() == 2 * soundRate);
    // At tempo 120 the a4 begins on the fourth beat, at 1.5 seconds. What sounds of it in the
    // first 0.3 can only be its tail, laid over the beginning.
    CHECK(Strength(loop, 440, 0, 0.3) > 0.02);
    CHECK(Strength(once, 440, 0, 0.3) < 0.0001);
    // These two samples meet when the loop repeats, and a jump between them would click.
    CHECK(std::abs(loop.front() - loop.back()) < 0.02);
    CHECK(Loudness(loop, soundRate) == doctest::Approx(-20).epsilon(0.03));
    CHECK(place.MadeJson("tx/index.json").at("assets").at(0).at("length") == 2);
}

TEST_CASE("a fault in a sound names its line") {
    const struct {
        const char *text, *message;
    } cases[] = {
        {"// hm\nharp: c4 h4", ":2: \"h4\" is no note"},
        {"harp: c4 [d4 e4", ":1: '[' without its ']'"},
        {"\ntuba: c4", ":2: there is no instrument \"tuba\""},
        {"loop 4\nharp: c4 d4 e4", ":2: 3 beats don't fill a loop of 4"},
        {"harp volume: c4", ":1: \"volume\" needs a value"},
        {"tempo fast\nharp: c4", ":1: \"fast\" is no number"},
        {"harp: c", ":1: 'c' needs its octave"},
        {"harp: (c4 e4", ":1: a note is missing"},
        {"harp: x", ":1: only noise plays 'x'"},
    };
    for (auto& c : cases) {
        CAPTURE(c.text);
        Workplace place;
        place.Write("tx/a.sound", c.text);
        Report report = place.Make();
        REQUIRE(report.faults.size() == 1);
        CHECK(report.faults[0].find(std::string("a.sound") + c.message) != std::string::npos);
    }
}
