/*
 * Renders a parsed score into finished samples. Play takes the parts one after another and has a
 * Player make the notes singly, out of turning pointers for the tones and filtered chance for
 * thuds and breath. It adds them up in a left and a right channel of equal length. Only then come
 * the steps for the whole sound: the room, the cut at the end, and the folding to one channel.
 * That order matters, because the room and the cut read both channels, and folding empties the
 * right one.
 */
#include "synthesizer.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <random>

namespace {

// As a double, rate makes i / rate a time in seconds instead of a whole number.
constexpr double pi = std::numbers::pi, rate = soundRate;

/// One tone among those that a struck or blown thing gives: its pitch against the note's, its level, and the seconds
/// until it's gone (at the a in the middle of the piano; higher notes are shorter).
struct Partial {
    // A negative level turns the wave upside down. Held instruments leave ring at 0, since their
    // envelope alone ends them.
    double ratio, level, ring;
};

/// Struck: falls by itself. Held: stays as long as the note.
struct Instrument {
    const char* name;
    bool held;
    double attack, fall;       // seconds; fall only for held ones
    // Struck instruments spend it within the first 0.03 seconds; held ones sound it as long as the
    // note lasts, fall included.
    double knock;              // the soft thud of the mallet or finger, or the breath of a pipe
    std::vector<double> side;  // voices beside each other, in hundredths of a half tone
    std::vector<Partial> partials;
};

// Partials stand in order of rising ratio. Waves relies on it when it stops at the first one that
// is too high, and Struck dims them by their place in the list.
const Instrument instruments[] = {
    // a wooden bar over a tube, played with wool
    {"marimba", false, 0.002, 0, 0.05, {0}, {{1, 1, 1.5}, {3.93, 0.13, 0.4}, {9.5, 0.035, 0.09}}},
    // the same in metal, sounding long
    {"vibes", false, 0.003, 0, 0.02, {0}, {{1, 1, 4}, {4, 0.1, 1.6}, {9.9, 0.02, 0.3}}},
    // a music box
    {"bell",
     false,
     0.001,
     0,
     0.015,
     {-2, 2},
     {{1, 1, 2.6}, {2.001, 0.22, 1.8}, {3.01, 0.1, 1}, {5.42, 0.05, 0.4}, {8.3, 0.015, 0.2}}},
    // a small glass
    {"glass", false, 0.002, 0, 0.01, {-3, 3}, {{1, 1, 3.2}, {2.76, 0.22, 1.3}, {5.4, 0.07, 0.6}}},
    // a string under a fingertip
    {"harp",
     false,
     0.002,
     0,
     0.03,
     {-1.5, 1.5},
     {{1, 1, 3},
      {2, 0.55, 2.4},
      {3, 0.26, 1.9},
      {4, 0.09, 1.5},
      {5, 0.05, 1.2},
      {6, 0.05, 0.9},
      {7, 0.03, 0.7},
      {8, 0.018, 0.5},
      {10, 0.008, 0.3}}},
    // a thick string, for the lowest notes
    {"bass", false, 0.006, 0, 0.02, {0}, {{1, 1, 2}, {2, 0.38, 1.3}, {3, 0.1, 0.8}, {4, 0.04, 0.5}}},
    // wood on wood
    {"wood", false, 0.001, 0, 0.12, {0}, {{1, 1, 0.16}, {2.4, 0.3, 0.07}, {4.1, 0.1, 0.04}}},
    // many bows far away
    {"pad",
     true,
     0.9,
     1.4,
     0,
     {-7, 0, 6},
     {{1, 1, 0}, {2, 0.42, 0}, {3, 0.2, 0}, {4, 0.1, 0}, {5, 0.05, 0}, {6, 0.025, 0}, {7, 0.012, 0}}},
    // a wooden pipe
    {"flute", true, 0.06, 0.14, 0.035, {0}, {{1, 1, 0}, {2, 0.16, 0}, {3, 0.07, 0}, {4, 0.015, 0}}},
    // bare waves, for effects
    {"sine", true, 0.004, 0.02, 0, {0}, {{1, 1, 0}}},
    {"soft", true, 0.004, 0.02, 0, {0}, {{1, 1, 0}, {3, -0.11, 0}, {5, 0.04, 0}, {7, -0.02, 0}}},
    {"reed",
     true,
     0.01,
     0.04,
     0,
     {0},
     {{1, 1, 0}, {2, 0.5, 0}, {3, 0.33, 0}, {4, 0.2, 0}, {5, 0.12, 0}, {6, 0.08, 0}, {7, 0.05, 0}, {8, 0.03, 0}}},
    {"noise", true, 0.004, 0.02, 1, {0}, {}},
};

class Player {
public:
    Player(const Part& part, const Instrument& instrument, bool live)
        : part(part), instrument(instrument), live(live) {}

    // Chance reads through the pointer set here, so this must come before anything random.
    // Strength counts twice for struck notes: in Struck it shapes the colour, here the volume.
    Samples Play(const Note& note, double seconds, std::mt19937& chance) {
        random = &chance;
        // Already in seconds, so the tempo doesn't touch it. Struck notes ignore it, as their
        // length comes from their partials.
        if (part.hold) seconds = part.hold;
        double strength = note.strength * (live ? 1 + Chance() * 0.1 : 1);
        Samples samples = instrument.held ? Held(note, seconds) : Struck(note, strength);
        FilterAll(samples);
        for (float& sample : samples) sample *= float(strength * part.volume);
        return samples;
    }

private:
    double Chance() { return std::uniform_real_distribution(-1.0, 1.0)(*random); }

    // Needs a pitch above 0, which the caller checks. At 440 hertz the rings last as the table
    // says; at 880 they shrink by 2^-0.45, about 0.73, so the marimba's 1.5 seconds become 1.1.
    Samples Struck(const Note& note, double strength) {
        double pitch = note.pitch.from, shorter = std::pow(440 / pitch, 0.45) * part.ring;
        double longest = 0;
        for (auto& partial : instrument.partials) longest = std::max(longest, partial.ring * shorter);
        Samples samples(size_t((longest * 1.1 + 0.02) * rate));
        for (size_t i = 0; i < instrument.partials.size(); ++i) {
            auto [ratio, level, ring] = instrument.partials[i];
            // With a strength of 0.5 the first partial keeps its level (power 0), while the third
            // is multiplied by 0.5^1.4, about 0.38.
            level *= std::pow(std::min(strength, 1.3), 0.7 * i);  // a soft touch is also a darker one
            double share = instrument.side.size() > 1 ? 0.7 : 1;  // equal ones would silence each other for moments
            for (double side : instrument.side) {
                Ring(samples, pitch * ratio * std::pow(2, side / 1200), level * share, ring * shorter);
                // Turns 0.7 into 0.3. The two add up to 1 for exactly two voices, as bell, glass
                // and harp have them.
                share = 1 - share;
            }
        }
        // Before the soft edges, so that the attack rounds off the thud along with the tones.
        Knock(samples, pitch);
        SoftEdges(samples, rate, part.attack < 0 ? instrument.attack : part.attack, 0.01);
        return samples;
    }

    /// A wave that dies away, made by turning a pointer and shortening it a little at each step.
    static void Ring(Samples& samples, double frequency, double level, double seconds) {
        // Tones above half the rate would fold back as wrong, lower ones; this stays well below
        // that.
        if (frequency > rate * 0.4) return;
        // After the given seconds the steps have multiplied to 10^-3, a thousandth of the level.
        // The pointer starts with y at 0, so the wave begins without a click.
        double shrink = std::pow(10, -3 / (seconds * rate)), angle = 2 * pi * frequency / rate;
        double turnX = shrink * std::cos(angle), turnY = shrink * std::sin(angle), x = level, y = 0;
        size_t end = std::min(samples.size(), size_t(seconds * 1.1 * rate));
        for (size_t i = 0; i < end; ++i) {
            samples[i] += float(y);
            // The new y still needs the old x, hence the detour.
            double next = x * turnX - y * turnY;
            y = x * turnY + y * turnX, x = next;
        }
    }

    void Knock(Samples& samples, double pitch) {
        // The thud follows the note within limits: 440 hertz gives a band around 968, while 100
        // would give 220 and is raised to 250.
        Filter filter = Filter::BandPass(rate, std::clamp(pitch * 2.2, 250.0, 2500.0), 0.8);
        size_t length = std::min(samples.size(), size_t(0.03 * rate));
        for (size_t i = 0; i < length; ++i)
            samples[i] += filter.Next(float(Chance() * instrument.knock * 4 * std::exp(-6.0 * i / length)));
    }

    Samples Held(const Note& note, double seconds) {
        double attack = part.attack < 0 ? instrument.attack : part.attack;
        double fall = part.fall < 0 ? instrument.fall : part.fall;
        // The fall comes on top of the note's length, and the extra sample keeps the result from
        // being empty.
        Samples samples(size_t((seconds + fall) * rate) + 1);
        if (note.pitch.IsSet())
            for (double side : instrument.side)
                Waves(samples, note, seconds, std::pow(2, side / 1200), 1.0 / instrument.side.size());
        if (instrument.knock) {
            Filter breath =
                note.pitch.IsSet() ? Filter::BandPass(rate, std::min(note.pitch.from * 2, 8000.0), 1.5) : Filter();
            for (float& sample : samples) sample += breath.Next(float(Chance() * instrument.knock));
        }
        // Rise and fall are multiplied, so a note that ends during its attack falls from the level
        // it has reached, without a jump. Halfway through the attack the gain is 0.5, halfway
        // through the fall 0.25. Without a fall the division is skipped.
        for (size_t i = 0; i < samples.size(); ++i) {
            double time = i / rate, rise = attack > 0 ? std::min(1.0, time / attack) : 1;
            double end = time < seconds || fall <= 0 ? 1 : std::max(0.0, 1 - (time - seconds) / fall);
            samples[i] *= float((0.5 - 0.5 * std::cos(pi * rise)) * end * end);
        }
        return samples;
    }

    // The turn per sample is worked out once per portion, but the pointers carry on from one
    // portion to the next, so a changing pitch leaves no breaks in the wave.
    void Waves(Samples& samples, const Note& note, double seconds, double detune, double level) {
        constexpr size_t portion = 32;  // samples in which the pitch counts as steady
        struct Pointer {
            double x, y;
        };
        std::vector<Pointer> pointers;
        for (size_t i = 0; i < instrument.partials.size(); ++i) {
            // Voices beside each other start at random places in their wave; a single one starts
            // at 0.
            double phase = instrument.side.size() > 1 ? Chance() * pi : 0;
            pointers.push_back({std::cos(phase), std::sin(phase)});
        }
        // A steady note must have its two pitches equal, which makes slide 1. The slide is even to
        // the ear: 300>900 is at 300 * 3^0.5, about 520 hertz, halfway, and stays at 900 during
        // the fall.
        double slide = note.pitch.to / note.pitch.from, swing = Chance();
        for (size_t begin = 0; begin < samples.size(); begin += portion) {
            double time = begin / rate,
                   pitch = note.pitch.from * detune * std::pow(slide, std::min(1.0, time / seconds));
            // Grows to its full depth within 0.4 seconds. A vibrato of 1 moves 440 hertz up to
            // about 466 and down to about 415.
            if (part.vibrato)
                pitch *= std::pow(2, part.vibrato / 12 * std::min(1.0, time / 0.4) *
                                         std::sin(2 * pi * (5.2 * time + swing)));
            size_t end = std::min(samples.size(), begin + portion);
            for (size_t k = 0; k < pointers.size(); ++k) {
                auto& partial = instrument.partials[k];
                if (pitch * partial.ratio > rate * 0.4) break;
                double angle = 2 * pi * pitch * partial.ratio / rate, turnX = std::cos(angle), turnY = std::sin(angle);
                auto [x, y] = pointers[k];
                for (size_t i = begin; i < end; ++i) {
                    samples[i] += float(y * partial.level * level);
                    double next = x * turnX - y * turnY;
                    y = x * turnY + y * turnX, x = next;
                }
                pointers[k] = {x, y};
            }
        }
    }

    // The filters run one after another, and their slides stretch over all samples, the dying away
    // included, not just the written length. 200>3200 passes 800 in the middle.
    void FilterAll(Samples& samples) const {
        auto run = [&](const Slide& slide, auto make) {
            if (!slide.IsSet()) return;
            Filter filter;
            constexpr size_t portion = 64;  // samples between two turns of the knob
            for (size_t i = 0; i < samples.size(); ++i) {
                if (i % portion == 0)
                    filter.Become(make(slide.from * std::pow(slide.to / slide.from, double(i) / samples.size())));
                samples[i] = filter.Next(samples[i]);
            }
        };
        run(part.low, [](double frequency) { return Filter::LowPass(rate, frequency); });
        run(part.high, [](double frequency) { return Filter::HighPass(rate, frequency); });
        run(part.band, [](double frequency) { return Filter::BandPass(rate, frequency, 1.5); });
    }

    // Only references: the part and the table's entry must outlive the Player.
    const Part& part;
    const Instrument& instrument;
    bool live;  // played by hand, never twice the same
    std::mt19937* random = nullptr;
};

/// A small wooden room: eight ways of different length, on which the sound comes back to all of them, duller each time.
class Room {
public:
    Room() {
        // Lengths in samples, all of them prime, so that the echoes seldom fall together.
        constexpr std::array lengths{1123, 1307, 1481, 1693, 1871, 2053, 2281, 2503};
        for (size_t i = 0; i < ways.size(); ++i) ways[i].resize(lengths[i]);
    }

    // Gives only what comes back, not the sound itself; the first echo arrives after 1123 samples.
    void Next(float left, float right, float& outLeft, float& outRight) {
        std::array<float, 8> back;
        float sum = 0;
        // All eight must be read before one is written, because what goes back in depends on their
        // sum.
        for (size_t i = 0; i < ways.size(); ++i) {
            float heard = ways[i][at[i]];
            dull[i] += 0.45f * (heard - dull[i]);
            sum += back[i] = dull[i];
        }
        outLeft = back[0] + back[2] - back[4] + back[6];
        outRight = back[1] - back[3] + back[5] + back[7];
        for (size_t i = 0; i < ways.size(); ++i) {
            // Taking off a quarter of the sum spreads the sound over all ways and keeps its
            // energy: a lone 1 becomes 0.75 and seven times -0.25, whose squares add up to 1. So
            // it's the factor 0.8, with the dulling, that lets the room fall silent.
            ways[i][at[i]] = 0.8f * (back[i] - sum / 4) + (i % 2 ? right : left) * 0.35f;
            at[i] = (at[i] + 1) % ways[i].size();
        }
    }

private:
    std::array<Samples, 8> ways;
    std::array<size_t, 8> at{};
    std::array<float, 8> dull{};
};

void AddRoom(Stereo& sound, double share, bool loop) {
    Room room;
    Filter thinLeft = Filter::HighPass(rate, 220), thinRight = thinLeft;  // low tones would only blur
    for (int round = loop ? 0 : 1; round < 2; ++round)  // a loop begins with what its end has left in the room
        for (size_t i = 0; i < sound.left.size(); ++i) {
            float left, right;
            room.Next(thinLeft.Next(sound.left[i]), thinRight.Next(sound.right[i]), left, right);
            // The first round only fills the room. It must leave the sound as it is, since the
            // second round reads it again.
            if (round) sound.left[i] += float(share) * left, sound.right[i] += float(share) * right;
        }
}

/// Ends a sound where nothing is heard any more.
void CutSilence(Stereo& sound) {
    float peak = 0;
    for (size_t i = 0; i < sound.left.size(); ++i)
        peak = std::max({peak, std::abs(sound.left[i]), std::abs(sound.right[i])});
    // In a sound that is silent throughout, nothing is below a peak of 0, so it keeps its length.
    size_t end = sound.left.size();
    while (end && std::max(std::abs(sound.left[end - 1]), std::abs(sound.right[end - 1])) < peak * 0.006f) --end;
    sound.left.resize(end), sound.right.resize(end);
    SoftEdges(sound.left, rate, 0, 0.05), SoftEdges(sound.right, rate, 0, 0.05);
}

}  // namespace

Stereo Play(const Score& score, const fs::path& file) {
    Stereo sound;
    size_t loop = size_t(std::lround(score.Seconds(score.loop) * rate));
    // A fixed seed makes the same score sound the same each time. All notes draw from this one row
    // of numbers, so another note or part changes the chance in those after it.
    std::mt19937 chance(7);
    for (auto& part : score.parts) {
        auto instrument = std::ranges::find(instruments, part.instrument, &Instrument::name);
        if (instrument == std::end(instruments))
            throw Fault(file, part.line, fmt::format("there is no instrument \"{}\"", part.instrument));
        Player player(part, *instrument, loop);
        // Keeps the power equal wherever a part stands: 0.7071 on both sides in the middle, 1 and
        // 0 at the far left.
        float left = float(std::cos((part.side + 1) * pi / 4)), right = float(std::sin((part.side + 1) * pi / 4));
        for (auto& note : part.notes) {
            if (!note.pitch.IsSet() && part.instrument != "noise") throw Fault(file, part.line, "only noise plays 'x'");
            Samples samples = player.Play(note, score.Seconds(note.length), chance);
            size_t begin = size_t(score.Seconds(part.at + note.begin) * rate), end = begin + samples.size();
            if (loop) end = loop;
            if (sound.left.size() < end) sound.left.resize(end), sound.right.resize(end);
            for (size_t i = 0; i < samples.size(); ++i) {
                // What reaches beyond the loop's end is added at its beginning: with a loop of
                // 1000 samples, a note of 300 that starts at 900 puts its last 200 at 0 to 199.
                size_t at = loop ? (begin + i) % loop : begin + i;
                sound.left[at] += left * samples[i], sound.right[at] += right * samples[i];
            }
        }
    }
    // A second for the room to fade in; CutSilence takes away what stays quiet.
    if (!loop)
        sound.left.resize(sound.left.size() + size_t(score.room ? rate : 0)), sound.right.resize(sound.left.size());
    if (score.room) AddRoom(sound, score.room, loop);
    if (!loop) CutSilence(sound);
    if (!score.stereo) {
        // A part in the middle has 0.7071 on both sides, and so gets its own level back.
        for (size_t i = 0; i < sound.left.size(); ++i) sound.left[i] = (sound.left[i] + sound.right[i]) * 0.7071f;
        sound.right.clear();
    }
    return sound;
}
