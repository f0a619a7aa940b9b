/*
 * Turns the text of a score into parts with timed notes. Score joins continued lines into rows; a
 * row with a colon becomes a part through ReadPart, which reads the settings before the colon and
 * leaves the rest to NoteReader, and the other rows set values for the whole piece. When all rows
 * are read, Fill repeats each part up to the length of the loop, so the loop may be set below the
 * parts. The helpers throw without a place, and Score adds file and line.
 */
#include "score.h"

#include <fmt/format.h>

#include <cmath>
#include <sstream>

namespace {

/// Reads the notes behind a colon: c5 (c4 e4 g4)*2 - [d5 e5/2]*3 300>900 x a4! a4?
class NoteReader {
public:
    NoteReader(std::string text, double step) : text(std::move(text)), step(step) {}

    std::vector<Note> Read() {
        Sequence(false);
        return notes;
    }
    double End() const { return now; }

private:
    // Calls itself through Repeated for brackets within brackets. Inside, it stops at the ']' and
    // leaves it to Repeated; outside, a ']' reaches Pitch and is refused as no note.
    void Sequence(bool inside) {
        for (; Skip(), at < text.size();) {
            char c = text[at];
            if (c == ']' && inside) return;
            if (c == '[') Repeated();
            else One();
        }
        if (inside) throw std::runtime_error("'[' without its ']'");
    }

    void Repeated() {
        size_t first = notes.size();
        double begin = now;
        ++at;
        Sequence(true);
        ++at;
        // With a step of 1, [d5 e5/2]*3 is 1.5 long: the copies begin 1.5 and 3 later, and the
        // time ends up 4.5 after the start. `last` is taken before copying, so that copies aren't
        // copied again. Without '*' the notes are played once.
        int times = Take('*') ? int(Number()) : 1;
        size_t last = notes.size();
        double length = now - begin;
        for (int i = 1; i < times; ++i)
            for (size_t k = first; k < last; ++k) {
                notes.push_back(notes[k]);
                notes.back().begin += i * length;
            }
        now = begin + times * length;
    }

    // Reads a chord, an 'x', which is a note without a pitch of its own, a rest or a single note,
    // and then what is attached to it. A rest adds no note and only moves the time on.
    void One() {
        size_t first = notes.size();
        if (Take('(')) {
            while (Skip(), !Take(')')) notes.push_back(Pitched());
        } else if (Take('x')) notes.emplace_back();
        else if (!Take('-')) notes.push_back(Pitched());
        double length = step, strength = 1;
        // Signs may follow each other without a space: c4*3/2 lasts 1.5 steps. Of '!' and '?' the
        // later one counts.
        while (at < text.size() && !std::isspace((unsigned char)text[at]) && text[at] != ']') {
            if (Take('*')) length *= Number();
            else if (Take('/')) length /= Number();
            else if (Take('!')) strength = 1.5;
            else if (Take('?')) strength = 0.6;
            else
                throw std::runtime_error(
                    fmt::format("\"{}\" isn't understood", text.substr(at, text.find(' ', at) - at)));
        }
        // All notes since `first` get the same values, so the notes of a chord begin together and
        // (c4 e4 g4)*2 moves the time on by two steps, not six.
        for (size_t i = first; i < notes.size(); ++i)
            notes[i].begin = now, notes[i].length = length, notes[i].strength = strength;
        now += length;
    }

    Note Pitched() {
        Note note;
        // Without '>' both ends are the same pitch; 300>900 slides from 300 to 900 hertz.
        note.pitch.from = note.pitch.to = Pitch();
        if (Take('>')) note.pitch.to = Pitch();
        return note;
    }

    /// A note as c4, f#3 or bb5 (b flat), or a number in hertz.
    double Pitch() {
        if (at == text.size()) throw std::runtime_error("a note is missing");
        if (std::isdigit((unsigned char)text[at])) return Number();
        // Half tones above c, in the order a to g: a is 9, b is 11, and c starts again at 0.
        constexpr int halfTones[] = {9, 11, 0, 2, 4, 5, 7};
        char name = text[at];
        if (name < 'a' || name > 'g')
            throw std::runtime_error(fmt::format("\"{}\" is no note", text.substr(at, text.find(' ', at) - at)));
        ++at;
        int tone = halfTones[name - 'a'];
        // A 'b' after the letter is a flat only if a digit follows: bb5 is b flat, while in b5 the
        // only b is the note itself.
        if (Take('#')) ++tone;
        else if (at + 1 < text.size() && text[at] == 'b' && std::isdigit((unsigned char)text[at + 1])) ++at, --tone;
        if (at == text.size() || !std::isdigit((unsigned char)text[at]))
            throw std::runtime_error(fmt::format("'{}' needs its octave, as {}4", name, name));
        // The octave is a single digit, so c10 is read as c1 and the 0 left behind isn't
        // understood.
        int octave = text[at++] - '0';
        // Equal steps from a4: there tone - 9 and octave - 4 are both 0, which gives 440. One
        // octave more gives 880, and c4 lies 9 half tones lower at about 261.6.
        return 440 * std::pow(2, (tone - 9) / 12.0 + octave - 4);
    }

    double Number() {
        const char* begin = text.c_str() + at;
        char* end;
        double number = std::strtod(begin, &end);
        if (end == begin) throw std::runtime_error("a number is missing");
        at += size_t(end - begin);
        return number;
    }
    // After the increment `at` is at least 1, so the last term is always true and only moves the
    // place on.
    bool Take(char c) { return at < text.size() && text[at] == c && ++at; }
    // Bar lines count as space, so they can stand anywhere between notes and change no timing.
    void Skip() {
        while (at < text.size() && (std::isspace((unsigned char)text[at]) || text[at] == '|')) ++at;
    }

    std::string text;
    double step, now = 0;
    size_t at = 0;
    std::vector<Note> notes;
};

// The whole word has to be the number. strtod alone would take 0.5 from "0.5x" and ignore the
// rest.
double NumberIn(const std::string& word) {
    char* end;
    double number = std::strtod(word.c_str(), &end);
    if (*end || word.empty()) throw std::runtime_error(fmt::format("\"{}\" is no number", word));
    return number;
}

// "200>800" gives a slide between the two; "200" alone stays at that value, as both ends are the
// same.
Slide SlideIn(const std::string& word) {
    size_t arrow = word.find('>');
    double from = NumberIn(word.substr(0, arrow));
    return {from, arrow == std::string::npos ? from : NumberIn(word.substr(arrow + 1))};
}

/// Plays a part again and again until the loop is full.
void Fill(Part& part, double loop) {
    // A part of 4 beats in a loop of 16 fits 4 times, so its notes are copied 3 times, 4, 8 and 12
    // beats later. The small tolerance is for lengths such as thirds that a double can't hold
    // exactly. A part longer than the loop is refused, too.
    double times = loop / part.length;
    if (std::abs(times - std::round(times)) > 1e-6)
        throw std::runtime_error(fmt::format("{:g} beats don't fill a loop of {:g}", part.length, loop));
    size_t count = part.notes.size();
    for (int i = 1; i < int(std::round(times)); ++i)
        for (size_t k = 0; k < count; ++k) {
            part.notes.push_back(part.notes[k]);
            part.notes.back().begin += i * part.length;
        }
}

/// "marimba volume 0.5 step 0.25: c5 e5"
Part ReadPart(const std::string& row) {
    Part part;
    size_t colon = row.find(':');
    std::istringstream words(row.substr(0, colon));
    words >> part.instrument;
    // Settings come in pairs of name and value and in any order; one that is given twice keeps the
    // later value.
    for (std::string name, value; words >> name;) {
        if (!(words >> value)) throw std::runtime_error(fmt::format("\"{}\" needs a value", name));
        if (name == "volume") part.volume = NumberIn(value);
        else if (name == "side") part.side = NumberIn(value);
        else if (name == "at") part.at = NumberIn(value);
        else if (name == "step") part.step = NumberIn(value);
        else if (name == "attack") part.attack = NumberIn(value);
        else if (name == "fall") part.fall = NumberIn(value);
        else if (name == "hold") part.hold = NumberIn(value);
        else if (name == "ring") part.ring = NumberIn(value);
        else if (name == "vibrato") part.vibrato = NumberIn(value);
        else if (name == "low") part.low = SlideIn(value);
        else if (name == "high") part.high = SlideIn(value);
        else if (name == "band") part.band = SlideIn(value);
        else throw std::runtime_error(fmt::format("no part can be told \"{}\"", name));
    }
    // Needs `step`, so the settings must be read before. Score passes only rows that have a colon.
    NoteReader reader(row.substr(colon + 1), part.step);
    part.notes = reader.Read();
    // The length is where the time stands at the end, not where the last note ends, so rests
    // behind it count: "c4 - - -" is four steps long and can fill a loop by that.
    part.length = reader.End();
    if (part.notes.empty()) throw std::runtime_error("a part without notes");
    return part;
}

}  // namespace

Score::Score(const std::string& text, const fs::path& file) {
    std::vector<std::pair<int, std::string>> rows;
    std::istringstream lines(text);
    std::string row;
    for (int line = 1; std::getline(lines, row); ++line) {
        // Cuts off a comment and the '\r' of Windows line ends. If neither is there, both searches
        // give npos and the row stays whole.
        row = row.substr(0, std::min(row.find("//"), row.find('\r')));
        if (row.find_first_not_of(" \t") == std::string::npos) continue;
        // An indented line continues the row before it, even over empty lines between them. A
        // fault in it is reported with the line on which the row began.
        if ((row[0] == ' ' || row[0] == '\t') && !rows.empty()) rows.back().second += row;
        else rows.emplace_back(line, row);
    }
    for (auto& [line, row] : rows) {
        try {
            if (row.find(':') != std::string::npos) {
                parts.push_back(ReadPart(row));
                parts.back().line = line;
                continue;
            }
            std::istringstream words(row);
            // "stereo" stands alone. For the other settings a forgotten value stays empty, and
            // NumberIn refuses that.
            std::string name, value;
            words >> name >> value;
            if (name == "tempo") tempo = NumberIn(value);
            else if (name == "loop") loop = NumberIn(value);
            else if (name == "room") room = NumberIn(value);
            else if (name == "loudness") loudness = NumberIn(value);
            else if (name == "stereo") stereo = true;
            else
                throw std::runtime_error(
                    fmt::format("\"{}\" is neither a setting nor a part (INSTRUMENT: NOTES)", name));
        } catch (const std::exception& error) {
            throw Fault(file, line, error.what());
        }
    }
    if (parts.empty()) throw Fault(file, 0, "has no part");
    for (auto& part : parts) {
        // A loop of 0 means that there is none, and each part keeps the length it was written
        // with.
        if (!loop) break;
        try {
            Fill(part, loop);
        } catch (const std::runtime_error& error) {
            throw Fault(file, part.line, error.what());
        }
    }
}
