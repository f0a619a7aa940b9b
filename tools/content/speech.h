/// Spoken text: the speakers of content/voices.json, and how a line with marks becomes a clip.
#pragma once

#include "audio.h"
#include "content.h"

#include <map>

constexpr int speechRate = 22050;

/// How somebody speaks. Every number may be left out in the table.
struct Speaker {
    int pitch = 130;  // hertz, as it is mostly
    int melody = 60;  // how far the pitch moves within a sentence, 0 to 99
    int pace = 145;   // words a minute
    double size = 1;  // of the body: a smaller one sounds brighter
    int voice = 5;    // one of espeak-ng's ways to make a voice, 1 to 6
};

class Speakers {
public:
    explicit Speakers(const fs::path& table);

    const Speaker* Find(std::string_view name) const;
    /// Whose speech it is by language: "de", "en".
    const std::string& Voice(std::string_view language) const;
    /// The text with the sounds of those words that the machine would read wrongly. Throws std::runtime_error for a
    /// word without vowels that has none: it would be spelled.
    std::string Pronounced(const std::string& text, std::string_view language) const;
    /// How one word is said, in espeak-ng's letters: "h'A:z@".
    std::string Sounds(const std::string& word, std::string_view language) const;
    /// Everything that a spoken text depends on, as far as it names these speakers.
    std::string Settings(std::string_view name) const;

private:
    std::map<std::string, Speaker, std::less<>> speakers;
    std::map<std::string, std::string, std::less<>> voices;
    std::map<std::string, std::string, std::less<>> sounds;  // by language and word, "de laterne"
};

/// A text as it's written in a .voice file, taken apart:
///   |       a mark            |78|   silence up to that second       |+2|   two seconds of silence
///   {Riese} the German voice  [orvela]  from here on she speaks
struct Line {
    struct Step {
        enum Kind { Say, Mark, SilenceUntil, Silence } kind;
        double seconds = 0;
        std::string speaker, language, text;
    };
    std::vector<Step> steps;

    /// Throws std::runtime_error for an unknown speaker or an open bracket.
    Line(const std::string& text, const std::string& speaker, const std::string& language, const Speakers& speakers);
    std::string Settings(const Speakers& speakers) const;
    int Marks() const;
};

/// How many marks the app finds in the timing text of a recording.
int MarksIn(const fs::path& timing);

struct Clip {
    Samples samples;            // at speechRate
    std::vector<double> marks;  // seconds, never 0
};

/// Throws std::runtime_error if words reach beyond the second that silence should lead up to.
Clip Speak(const Line& line, const Speakers& speakers);
