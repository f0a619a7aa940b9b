#include "speech.h"

#include "engine/data/table.h"
#include "engine/data/text.h"

#include <espeak-ng/speak_lib.h>
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <regex>

namespace {

constexpr double loudness = -20, ceiling = -1.5;  // the same for everybody
constexpr double leadIn = 0.05, firstMark = 0.1;  // a mark at 0 would be over before anybody waits for it
constexpr double tail = 0.05, tailAfterMark = 0.3;

std::string Trimmed(const std::string& text) {
    size_t begin = text.find_first_not_of(" \t\r"), end = text.find_last_not_of(" \t\r");
    return begin == std::string::npos ? "" : text.substr(begin, end - begin + 1);
}

/// What a text ends with decides how long the speaker rests after it.
double PauseAfter(const std::string& text) {
    for (std::string_view end : {".", "!", "?", ":", "…", "“", "\""})
        if (text.ends_with(end)) return 0.42;
    for (std::string_view end : {",", ";", "–", "-"})
        if (text.ends_with(end)) return 0.2;
    return 0.04;
}

/// "Hallo! Schön, dass du da bist." are two sentences, "am 3. Tag" and "z. B. so" are none.
bool SentenceEnds(const std::string& text, size_t at) {
    if (text[at + 1] != ' ') return false;
    if (text[at] == '!' || text[at] == '?') return true;
    auto letter = [&](size_t i) { return i < at && (std::isalpha((unsigned char)text[i]) || text[i] < 0); };
    return text[at] == '.' && letter(at - 1) && letter(at - 2);
}

std::vector<std::string> Sentences(const std::string& text) {
    std::vector<std::string> sentences;
    size_t begin = 0;
    for (size_t i = 1; i + 2 < text.size(); ++i)
        if (SentenceEnds(text, i)) {
            sentences.push_back(text.substr(begin, i + 1 - begin));
            begin = i + 2;
        }
    sentences.push_back(text.substr(begin));
    return sentences;
}

/// A word in espeak-ng's letters, as the voice that was set last reads it.
std::string Phonemes(const std::string& word, char betweenSounds = '\0') {
    if (word.starts_with("[[")) return word.substr(2, word.size() - 4);
    const void* text = word.c_str();
    return espeak_TextToPhonemes(&text, espeakCHARS_UTF8, betweenSounds << 8);
}

/// A word alone is said slowly, so that a child can write it. Its long vowels are held: among further syllables they
/// would be as short as the short ones ("Fliege", "Fisch"). The sounds stand apart: without the strokes "R" and "3",
/// the end of "Lehrer", would be read back as "R3", one sound without a vowel.
std::string Held(const std::string& word) {
    size_t end = word.find_last_not_of(".,!?:") + 1;
    std::string sounds = Phonemes(word.substr(0, end), '|');
    static const std::regex longBeforeOthers("([aeiouyAEY]:)(?=[^:].*[aeiouyAEIOUWY@3])");
    return "[[" + std::regex_replace(sounds, longBeforeOthers, "$1:") + "]]" + word.substr(end);
}

/// Makes espeak-ng speak with a throat of that size. It takes one only from a file: the language as it's installed, and
/// what is different.
void TakeThroat(const Speaker& speaker, const std::string& voice) {
    if (espeak_SetVoiceByName(voice.c_str()) != EE_OK)
        throw std::runtime_error(fmt::format("espeak-ng has no voice \"{}\"", voice));
    const char* data = nullptr;
    espeak_Info(&data);
    std::string file = fs::temp_directory_path() / fmt::format("throat_{}", getpid());
    std::string text =
        ReadFile(fs::path(data) / "lang" / espeak_GetCurrentVoice()->identifier) +
        fmt::format("\nklatt {}\npitch {:.0f} {:.0f}\n", speaker.voice, speaker.pitch * 0.78, speaker.pitch * 1.15);
    // The lower three count most. Widths as for a clear voice: frequency, strength and width, in hundredths of the
    // usual.
    const struct {
        int formant, frequency, width;
    } parts[] = {{1, 92, 130}, {2, 103, 80}, {3, 103, 70}, {4, 112, 60}};
    for (auto& part : parts)
        text += fmt::format("formant {} {:.0f} 100 {}\n", part.formant, part.frequency / speaker.size, part.width);
    WriteFile(file, text);
    espeak_SetVoiceByFile(file.c_str());
    fs::remove(file);
}

/// espeak-ng can speak for only one caller at a time; a sentence takes two thousandths of a second, so the others
/// barely notice.
std::unique_lock<std::mutex> TakeMachine() {
    static std::mutex mutex;
    std::unique_lock lock(mutex);
    static bool ready =
        espeak_Initialize(AUDIO_OUTPUT_SYNCHRONOUS, 0, nullptr, espeakINITIALIZE_DONT_EXIT) == speechRate;
    if (!ready) throw std::runtime_error("espeak-ng can't start: is espeak-ng-data installed?");
    return lock;
}

/// One sentence from its first sound to its last.
Samples Synthesize(const Speaker& speaker, const std::string& voice, const std::string& text) {
    auto machine = TakeMachine();
    static Samples heard;
    espeak_SetSynthCallback([](short* samples, int count, espeak_EVENT*) {
        for (int i = 0; samples && i < count; ++i) heard.push_back(samples[i] / 32768.f);
        return 0;
    });
    TakeThroat(speaker, voice);
    bool singleWord = text.find(' ') == std::string::npos;
    espeak_SetParameter(espeakRATE, std::clamp(int(speaker.pace * (singleWord ? 0.8 : 1)), 80, 450), 0);
    espeak_SetParameter(espeakVOLUME, 60, 0);  // at 100 some voices are cut off at the top
    espeak_SetParameter(espeakRANGE, speaker.melody, 0);
    heard.clear();
    std::string said = singleWord ? Held(text) : text;
    espeak_Synth(said.c_str(), said.size() + 1, 0, POS_CHARACTER, 0, espeakCHARS_UTF8 | espeakPHONEMES, nullptr,
                 nullptr);
    return heard;
}

/// Takes the silence before and after the sound away, leaving a little air for soft edges.
void Trim(Samples& samples) {
    float peak = 0;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    auto above = [&](float share) { return [=](float sample) { return std::abs(sample) > peak * share; }; };
    auto first = std::ranges::find_if(samples, above(0.002f));  // an h or f begins very softly
    auto last = std::find_if(samples.rbegin(), samples.rend(), above(0.006f)).base();
    if (first == samples.end()) return samples.clear();
    first -= std::min<ptrdiff_t>(first - samples.begin(), speechRate / 200);
    last += std::min<ptrdiff_t>(samples.end() - last, speechRate / 50);
    samples = Samples(first, last);
    SoftEdges(samples, speechRate, 0.004, 0.015);
}

/// The machine's voice is thin and sharp: more body, less edge.
void Warm(Samples& samples) {
    Filter::HighPass(speechRate, 80).Run(samples);
    Filter::LowShelf(speechRate, 250, 2).Run(samples);
    Filter::Bell(speechRate, 3300, 1, -1.5).Run(samples);
    Filter::HighShelf(speechRate, 6500, -1.5).Run(samples);
}

Samples Words(const Speaker& speaker, const std::string& voice, const std::string& text) {
    Samples all;
    for (auto& sentence : Sentences(text)) {
        Samples samples = Synthesize(speaker, voice, sentence);
        Trim(samples);
        if (!all.empty()) all.resize(all.size() + size_t(PauseAfter(sentence) * speechRate));
        all.insert(all.end(), samples.begin(), samples.end());
    }
    Warm(all);
    BringTo(all, speechRate, loudness, ceiling);
    return all;
}

}  // namespace

Speakers::Speakers(const fs::path& table) {
    if (!fs::exists(table)) return;  // then nobody may speak
    json::object all = json::parse(PlainJson(ReadFile(table), table)).as_object();
    for (auto& [language, voice] : all.at("languages").as_object()) voices[language] = voice.as_string();
    if (auto* words = all.if_contains("sounds"))
        for (auto& [language, table] : words->as_object())
            for (auto& [word, sound] : table.as_object())
                sounds[std::string(language) + " " + std::string(word)] = sound.as_string();
    for (auto& [name, value] : all.at("speakers").as_object()) {
        Speaker& speaker = speakers[name];
        for (auto& [field, setting] : value.as_object()) {
            if (field == "voice") speaker.voice = setting.to_number<int>();
            else if (field == "pitch") speaker.pitch = setting.to_number<int>();
            else if (field == "melody") speaker.melody = setting.to_number<int>();
            else if (field == "pace") speaker.pace = setting.to_number<int>();
            else if (field == "size") speaker.size = setting.to_number<double>();
            else throw Fault(table, 0, fmt::format("\"{}\" of {} is unknown", std::string(field), std::string(name)));
        }
    }
}

const Speaker* Speakers::Find(std::string_view name) const {
    auto found = speakers.find(name);
    return found == speakers.end() ? nullptr : &found->second;
}

const std::string& Speakers::Voice(std::string_view language) const {
    auto found = voices.find(language);
    if (found == voices.end()) throw std::runtime_error(fmt::format("nobody speaks \"{}\"", language));
    return found->second;
}

std::string Speakers::Pronounced(const std::string& text, std::string_view language) const {
    auto isLetter = [&](size_t i) {  // those of two bytes among them, but no dashes and quotes
        unsigned char c = text[i];
        return std::isalpha(c) || c == '\'' || (c & 0xe0) == 0xc0 ||
               (i && (c & 0xc0) == 0x80 && (text[i - 1] & 0xe0) == 0xc0);
    };
    std::string result;
    for (size_t begin = 0, end; begin < text.size(); begin = end) {
        end = begin;
        size_t close = text.compare(begin, 2, "[[") == 0 ? text.find("]]", begin) : text.npos;
        if (close != text.npos) end = close + 2;
        else if (!isLetter(begin)) ++end;
        if (end > begin) {
            result += text.substr(begin, end - begin);
            continue;
        }
        while (end < text.size() && isLetter(end)) ++end;
        std::string word = text.substr(begin, end - begin), small = word;
        small[0] = char(std::tolower(small[0]));
        if (auto sound = sounds.find(fmt::format("{} {}", language, small)); sound != sounds.end())
            result += "[[" + sound->second + "]]";
        else if (word.size() > 1 && small.find_first_not_of("bcdfghjklmnpqrstvwxz") == std::string::npos)
            throw std::runtime_error(fmt::format("\"{}\" would be spelled: voices.json must say how it sounds", word));
        else result += word;
    }
    return result;
}

std::string Speakers::Sounds(const std::string& word, std::string_view language) const {
    auto machine = TakeMachine();
    espeak_SetVoiceByName(Voice(language).c_str());
    return Phonemes(Pronounced(word, language));
}

std::string Speakers::Settings(std::string_view name) const {
    const Speaker& s = *Find(name);
    return fmt::format("{} {} {} {} {}", s.voice, s.pitch, s.melody, s.pace, s.size);
}

Line::Line(const std::string& text, const std::string& firstSpeaker, const std::string& language,
           const Speakers& speakers) {
    std::string speaker = firstSpeaker, words;
    auto check = [&] {
        if (!speakers.Find(speaker)) throw std::runtime_error(fmt::format("\"{}\" isn't in voices.json", speaker));
    };
    auto say = [&](const std::string& tongue) {
        words = Trimmed(words);
        size_t begin = std::min(words.find_first_not_of(".,!?:"), words.size());
        if (begin && !steps.empty()) steps.back().text += words.substr(0, begin);  // the point behind {Riese}
        words = Trimmed(words.substr(begin));
        if (!words.empty()) steps.push_back({Step::Say, 0, speaker, tongue, speakers.Pronounced(words, tongue)});
        words.clear();
    };
    check();
    for (size_t i = 0; i < text.size(); ++i) {
        auto upTo = [&](const char* end) {
            size_t at = text.find(end, i + 1);
            if (at == std::string::npos) throw std::runtime_error(fmt::format("'{}' without its '{}'", text[i], end));
            std::string inside = text.substr(i + 1, at - i - 1);
            i = at;
            return inside;
        };
        if (text[i] == '|') {
            say(language);
            size_t end = text.find_first_not_of("+.0123456789", i + 1);
            if (end != std::string::npos && end > i + 1 && text[end] == '|') {
                bool wait = text[i + 1] == '+';
                steps.push_back(
                    {wait ? Step::Silence : Step::SilenceUntil, std::stod(upTo("|").substr(wait)), {}, {}, {}});
            } else steps.push_back({Step::Mark, 0, {}, {}, {}});
        } else if (text[i] == '{') {
            say(language);
            words = upTo("}");
            say("de");
        } else if (text.compare(i, 2, "[[") == 0) {  // the sounds themselves, in espeak-ng's letters
            size_t begin = i;
            upTo("]]");
            words += text.substr(begin, ++i + 1 - begin);
        } else if (text[i] == '[') {
            say(language);
            speaker = upTo("]");
            check();
        } else words += text[i];
    }
    say(language);
}

std::string Line::Settings(const Speakers& speakers) const {
    std::string all;
    for (auto& [kind, seconds, speaker, language, text] : steps)
        all += kind == Step::Say ? fmt::format("{} {} {}\n", speakers.Settings(speaker), speakers.Voice(language), text)
                                 : fmt::format("{} {}\n", int(kind), seconds);
    return all;
}

int Line::Marks() const { return int(std::ranges::count(steps, Step::Mark, &Step::kind)); }

int MarksIn(const fs::path& timing) {
    return int(std::ranges::count_if(SortedNumbers(Composed(ReadFile(timing))), [](float mark) { return mark >= 0; }));
}

Clip Speak(const Line& line, const Speakers& speakers) {
    Clip clip;
    double rest = leadIn;  // before whatever comes next
    auto now = [&] { return double(clip.samples.size()) / speechRate; };
    auto silence = [&](double seconds) {
        clip.samples.resize(clip.samples.size() + size_t(std::max(0.0, seconds) * speechRate));
    };
    for (size_t i = 0; i < line.steps.size(); ++i) {
        auto& [kind, seconds, speaker, language, text] = line.steps[i];
        if (kind == Line::Step::Say) {
            silence(rest);
            rest = PauseAfter(text);
            // Words that go on behind a mark must not sound like the end of a sentence.
            bool goesOn = rest < 0.1 && i + 1 < line.steps.size();
            Samples words = Words(*speakers.Find(speaker), speakers.Voice(language), text + (goesOn ? "," : ""));
            clip.samples.insert(clip.samples.end(), words.begin(), words.end());
        } else if (kind == Line::Step::Mark) {
            silence(std::max(rest, firstMark - now()));
            rest = 0;
            clip.marks.push_back(now());
        } else if (kind == Line::Step::Silence) {
            silence(seconds);
            rest = 0;
        } else {
            if (now() > seconds)
                throw std::runtime_error(fmt::format("the words before |{:g}| last {:.1f} seconds", seconds, now()));
            clip.samples.resize(size_t(std::lround(seconds * speechRate)));
            rest = 0;
        }
    }
    silence(!clip.marks.empty() && now() - clip.marks.back() < tailAfterMark ? tailAfterMark : tail);
    return clip;
}
