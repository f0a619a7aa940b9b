/// Recipes for spoken clips and for recordings.
#include "recipes.h"
#include "speech.h"

#include <fmt/format.h>

#include <sstream>

namespace {

// Goes into the digest of a spoken clip together with the settings of its line. `quality` does
// not: after a change of `quality` alone the digests stay as they were, unless this text changes
// too.
constexpr std::string_view rules = "voice 5";
constexpr double quality = 0.4;

// Nothing is spoken here: that happens when the function in the item is called. It copies the line
// and the names but refers to `source` and `speakers`, so both must outlive the item.
Item Spoken(const Source& source, const std::string& name, const Line& line, int lineNumber, const Content& content) {
    std::string file = name + ".ogg", marks = name + ".txt";
    const Speakers& speakers = content.speakers;
    return {source.bundle + "/" + file, Digest(fmt::format("{} {}", rules, line.Settings(speakers))),
            [=, &source, &speakers](const fs::path& made) {
                Clip clip;
                try {
                    clip = Speak(line, speakers);
                } catch (const std::runtime_error& error) {
                    throw Fault(source.file, lineNumber, error.what());
                }
                std::string timing;
                // Marks at 0.5 and 1.25 become "0.500;1.250". Without marks the text is empty, but
                // the file is still written, as the product names it.
                for (double mark : clip.marks) timing += fmt::format("{}{:.3f}", timing.empty() ? "" : ";", mark);
                WriteFile(made / source.bundle / file, Ogg(clip.samples, {}, speechRate, quality));
                WriteFile(made / source.bundle / marks, timing);
                double length = double(clip.samples.size()) / speechRate;
                return Product{{source.bundle + "/" + file, source.bundle + "/" + marks},
                               {{{"type", "sound"}, {"name", name}, {"file", file}, {"length", Number(length)}},
                                {{"type", "text"}, {"name", name}, {"file", marks}}}};
            }};
}

/// Throws std::runtime_error unless a recording has the marks of the words: at one too few a scene would wait for ever,
/// at one too many it would go on too early.
void CheckRecording(const Source& source, const std::string& clip, int marks, const Content& content) {
    // With neither file there is no recording and nothing to check. A sound without a .txt is fine
    // as long as the words have no marks, which counts as 0 recorded ones.
    std::string path = source.bundle + "/" + clip;
    const Source *sound = content.tree.Find(path + ".ogg"), *timing = content.tree.Find(path + ".txt");
    if (!sound && !timing) return;
    if (!sound) throw std::runtime_error(fmt::format("{}.txt is there, but {}.ogg is missing", clip, clip));
    if (!timing && marks)
        throw std::runtime_error(
            fmt::format("{}.ogg is recorded, but {}.txt with its {} marks is missing", clip, clip, marks));
    int recorded = timing ? MarksIn(timing->file) : 0;
    if (recorded != marks)
        throw std::runtime_error(fmt::format("{}.txt has {} marks, but the words have {}", clip, recorded, marks));
}

/// Adds the clip unless somebody has recorded it, and tells how many marks it has. The language "*" stands for German
/// without an ending in the name.
int Add(Items& items, const Source& source, const std::string& name, const std::string& language,
        const std::string& text, const std::string& speaker, int lineNumber, const Content& content) {
    // Whatever goes wrong with the words, the speaker or the recording gets the file and line of
    // the text here.
    try {
        // The name "intro" becomes "intro_de" for "de" and stays "intro" for "*".
        std::string clip = language == "*" ? name : name + "_" + language;
        Line line(text, speaker, language == "*" ? "de" : language, content.speakers);
        content.speakers.Voice(language == "*" ? "de" : language);
        CheckRecording(source, clip, line.Marks(), content);
        // The check above comes first, so a lone .txt is reported rather than covered by a spoken
        // clip.
        if (!content.tree.Find(source.bundle + "/" + clip + ".ogg"))
            items.push_back(Spoken(source, clip, line, lineNumber, content));
        return line.Marks();
    } catch (const std::runtime_error& error) {
        throw Fault(source.file, lineNumber, error.what());
    }
}

// Rows of nothing but blanks count, too. The "//" must be at the very beginning: after a blank it
// is no comment.
bool IsComment(const std::string& row) {
    return row.find_first_not_of(" \t") == std::string::npos || row.starts_with("//");
}

/// "de: Hallo!" is "de" and " Hallo!".
std::pair<std::string, std::string> Split(const std::string& row, char at) {
    // Without `at` the whole row is the first part and the second is empty. The limits keep substr
    // from throwing when `at` is missing.
    size_t place = std::min(row.find(at), row.size());
    return {row.substr(0, place), row.substr(std::min(place + 1, row.size()))};
}

// " a b " gives begin = 1 and a length of 3 + 1 - 1 = 3, so "a b". For blanks alone, begin is the
// size of the text and the result is empty.
std::string WithoutBlanks(const std::string& text) {
    size_t begin = std::min(text.find_first_not_of(" \t"), text.size());
    return text.substr(begin, text.find_last_not_of(" \t") + 1 - begin);
}

}  // namespace

// One file is one clip in several languages. A text may go on over further rows, so it is complete
// only when the next key or the end of the file comes; then `finish` hands it to Add.
Items Voice(const Source& source, const Content& content) {
    Items items;
    std::istringstream file(ReadFile(source.file));
    std::string row, speaker, language, text;
    // `begin` is the line where the current text started, for messages. `marks` is -1 until a
    // first language is done, as 0 is a valid count.
    int line = 0, begin = 0, marks = -1;
    // The languages must agree in their marks: after 2 in "de", 3 in "en" is a Fault at the line
    // of "en". Clearing `language` keeps a text from being added twice.
    auto finish = [&] {
        if (language.empty()) return;
        int count = Add(items, source, source.name, language, text, speaker, begin, content);
        if (marks >= 0 && count != marks)
            throw Fault(source.file, begin, fmt::format("{} marks here, but {} in the language before", count, marks));
        marks = count;
        language.clear();
    };
    while (++line, std::getline(file, row)) {
        if (row.ends_with('\r')) row.pop_back();
        if (IsComment(row)) continue;
        // `row[0]` exists, because IsComment has already skipped empty rows. Comments and empty
        // rows between do not end the text.
        if (row[0] == ' ' || row[0] == '\t') {  // a long text goes on
            text += " " + row;
            continue;
        }
        // Must come before the row is taken apart: the text before a "speaker:" row still belongs
        // to the former speaker.
        finish();
        auto [key, value] = Split(row, ':');
        if (key == "speaker") speaker = WithoutBlanks(value);
        else if (key.size() > 2 || key == row)
            throw Fault(source.file, line, "begins neither with \"speaker:\" nor with a language, as \"de:\"");
        else language = key, text = value, begin = line;
    }
    // No key follows the last text, so it would be lost without this call.
    finish();
    // Compares with the marks of the last language above. Without any language there is no count
    // to compare with.
    for (const char* unspoken : {"_fi", "_ua"})  // they can only be recorded
        if (marks >= 0) CheckRecording(source, source.name + unspoken, marks, content);
    return items;
}

// One file holds many clips: a row has the name of a clip and then its text in the languages of
// the last "name" row. A speaker holds for the rows below until the next one.
Items Voices(const Source& source, const Content& content) {
    Items items;
    std::istringstream file(ReadFile(source.file));
    std::string row, speaker;
    // Names in the table count from the folder of the table: in "scenes/intro" a row "hello"
    // belongs to "scenes/hello".
    fs::path folder = fs::path(source.name).parent_path();
    std::vector<std::string> languages;
    for (int line = 1; std::getline(file, row); ++line) {
        if (row.ends_with('\r')) row.pop_back();
        if (IsComment(row)) continue;
        if (row.starts_with("speaker:")) {
            speaker = WithoutBlanks(row.substr(8));
            continue;
        }
        std::vector<std::string> cells;
        // The body splits off a cell before the step stores it. A row has at least one cell here,
        // but a ';' at its end adds none, unlike in Cells.
        for (std::string rest = row, cell; !rest.empty(); cells.push_back(WithoutBlanks(cell)))
            std::tie(cell, rest) = Split(rest, ';');
        // Such a row may come again and then replaces the languages for the rows below. So no clip
        // can be called "name".
        if (cells[0] == "name") {
            languages.assign(cells.begin() + 1, cells.end());
            continue;
        }
        // A name with '/' in front would replace the folder when the two are joined. The test for
        // ".." also refuses it inside a name, as in "a..b".
        if (cells[0].starts_with('/') || cells[0].find("..") != std::string::npos)
            throw Fault(source.file, line, fmt::format("\"{}\" would leave the folder", cells[0]));
        if (languages.empty())
            throw Fault(source.file, line, "a line as \"name;de;en\" must say first which languages follow");
        if (cells.size() > languages.size() + 1)
            throw Fault(source.file, line, "has more cells than there are languages");
        // Cell 0 is the name, so cell i belongs to language i - 1: after "name;de;en" the row
        // "hello;Hallo;Hi" gives "hello_de" and "hello_en". An empty or missing cell gives no clip
        // in that language.
        for (size_t i = 1; i < cells.size(); ++i)
            if (!cells[i].empty())
                Add(items, source, (folder / cells[0]).string(), languages[i - 1], cells[i], speaker, line, content);
    }
    return items;
}

// The sound is read at once and later written unchanged, so its digest depends on the bytes alone.
// Whether it has a length is found out only when the item is made; `source` must live until then.
Items Recording(const Source& source, const Content&) {
    std::string bytes = ReadFile(source.file), file = source.name + source.ending;
    return {{source.bundle + "/" + file, Digest(bytes), [=, &source](const fs::path& made) {
                 double length = LengthOf(bytes);
                 if (!length) throw Fault(source.file, 0, "is no sound");
                 WriteFile(made / source.bundle / file, bytes);
                 return Product{
                     {source.bundle + "/" + file},
                     {{{"type", "sound"}, {"name", source.name}, {"file", file}, {"length", Number(length)}}}};
             }}};
}
