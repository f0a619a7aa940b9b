/// A .sound file as written: settings for the whole, and parts that play notes. content/README.md tells the notation.
#pragma once

#include "content.h"

/// A value that may slide to another one over the length of a note: 300>900.
struct Slide {
    double from = 0, to = 0;
    bool IsSet() const { return from > 0; }
};

struct Note {
    double begin = 0, length = 1;  // beats
    Slide pitch;                   // hertz; none for sounds without one
    double strength = 1;
};

struct Part {
    std::string instrument;
    int line = 0;
    double volume = 1, side = 0;    // side: -1 left, 1 right
    double at = 0, step = 1;        // beats
    double attack = -1, fall = -1;  // seconds; the instrument's own if negative
    double hold = 0;                // seconds that a note is held, whatever room it has; 0: all of it
    double ring = 1;                // how long struck notes sound on, times their own length
    Slide low, high, band;          // filters: hertz
    double vibrato = 0;             // half tones up and down
    double length = 0;              // beats, rests included
    std::vector<Note> notes;
};

struct Score {
    double tempo = 60;  // beats a minute; with 60 a beat is a second
    double loop = 0;    // beats after which all begins anew; 0: it ends
    double room = 0;    // share of what comes back from the walls
    double loudness = -20;
    bool stereo = false;
    std::vector<Part> parts;

    /// Throws a Fault for what can't be understood.
    Score(const std::string& text, const fs::path& file);
    double Seconds(double beats) const { return beats * 60 / tempo; }
};
