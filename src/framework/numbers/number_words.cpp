/*
 * Turns a number into written words or into a list of clip names, in German or English by the
 * language that is current at the call. Speech runs in a single Speak task, which plays the clips
 * one after the other through the sound source beside it; a new request stops the old task first.
 * Play adds up the same clips, so the caller knows at once how long it will take.
 * playAudioFinished is false while Speak runs, and true again at its end or after Stop.
 */
#include "framework/numbers/number_words.h"
#include "app/resources/asset_bundle.h"
#include "app/texts/texts.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/sound/sound.h"
#include <algorithm>

COMPONENT(NumToStringAndAudioNew)

constexpr float pauseBetweenClips = 0.05f;

// The number itself is the index. The empty word at 0 lets 300 end with its hundreds.
constexpr const char* german[] = {"",         "eins",     "zwei",     "drei",     "vier",     "fünf",    "sechs",
                                  "sieben",   "acht",     "neun",     "zehn",     "elf",      "zwölf",   "dreizehn",
                                  "vierzehn", "fünfzehn", "sechzehn", "siebzehn", "achtzehn", "neunzehn"};
// Indexed by the tens digit; the first two stay empty, because numbers below 20 have words of
// their own.
constexpr const char* germanTens[] = {"",        "",        "zwanzig", "dreißig", "vierzig",
                                      "fünfzig", "sechzig", "siebzig", "achtzig", "neunzig"};
constexpr const char* english[] = {"",         "one",     "two",     "three",     "four",     "five",    "six",
                                   "seven",    "eight",   "nine",    "ten",       "eleven",   "twelve",  "thirteen",
                                   "fourteen", "fifteen", "sixteen", "seventeen", "eighteen", "nineteen"};
constexpr const char* englishTens[] = {"",      "",      "twenty",  "thirty", "forty",
                                       "fifty", "sixty", "seventy", "eighty", "ninety"};

static bool IsGerman() { return LocManTextManager::instance().currentLanguageIndex == 1; }

static std::string GermanWord(int number) {
    // 121 becomes "einhunderteinundzwanzig": both ones stand before another word and lose their s.
    auto before = [](int digit) { return std::string(digit == 1 ? "ein" : german[digit]); };  // another word
    // The thousands are used as an index as they are, so the number has to stay within 0 to 9999.
    int thousands = number / 1000, hundreds = number / 100 % 10, rest = number % 100;
    std::string word;
    if (thousands) word += before(thousands) + "tausend";
    if (hundreds) word += before(hundreds) + "hundert";
    if (rest < 20) return word + german[rest];
    if (rest % 10) word += before(rest % 10) + "und";
    return word + germanTens[rest / 10];
}

static std::string EnglishWord(int number) {
    int thousands = number / 1000, hundreds = number / 100 % 10, rest = number % 100;
    std::vector<std::string> words;
    if (thousands) words.push_back(english[thousands] + std::string(" thousand"));
    if (hundreds) words.push_back(english[hundreds] + std::string(" hundred"));
    // 4321 gives "four thousand", "three hundred" and "twenty-one", joined by blanks; 40 gets no
    // hyphen.
    if (rest >= 20) words.push_back(englishTens[rest / 10] + (rest % 10 ? std::string("-") + english[rest % 10] : ""));
    else if (rest) words.push_back(english[rest]);
    return Join(words, " ");
}

std::string NumToStringAndAudioNew::GetNumber(int number) {
    return IsGerman() ? GermanWord(number) : EnglishWord(number);
}

// ---- speaking

/// "4000", "300", "1+", "20" for 4321 in German; "20", "1" at the end in English.
std::vector<std::string> NumToStringAndAudioNew::ClipsOf(int number) {
    // Zero digits add no clip below, so 0 would otherwise be silent.
    if (number == 0) return {"0"};
    int hundreds = number / 100 % 10, tens = number / 10 % 10, units = number % 10;
    std::vector<std::string> clips;
    auto add = [&](int digits, const char* end = "") {
        if (digits) clips.push_back(std::to_string(digits) + end);
    };
    add(number / 1000, "000");
    add(hundreds, "00");
    // Numbers up to 19 are one clip: 215 gives "200" and "15", and 300 adds nothing here.
    if (tens < 2) {
        add(tens * 10 + units);
    } else if (IsGerman()) {
        // German says the units first, and the plus leads to another clip than that of the units
        // alone.
        add(units, "+");
        add(tens, "0");
    } else {
        add(tens, "0");
        add(units);
    }
    return clips;
}

float NumToStringAndAudioNew::PlayNumberAsAudio(int number) { return Play(ClipsOf(number)); }

float NumToStringAndAudioNew::PlayCalculationAsAudio(const std::string& calculation) {
    std::vector<std::string> clips;
    // Signs count only as parts of their own, so blanks must stand around them: "4 + 2 = 6" gives
    // "4", "plus", "2", "equals", "6". A part that is neither sign nor number is left out.
    for (const std::string& part : Split(calculation, ' ', EmptyParts::Drop)) {
        if (part == "+") clips.push_back("plus");
        else if (part == "-") clips.push_back("minus");
        else if (part == "=") clips.push_back("equals");
        else if (auto number = ReadInt(part)) std::ranges::copy(ClipsOf(*number), std::back_inserter(clips));
    }
    float seconds = Play(clips);
    Log("totalPlayTime -> {}", seconds);
    return seconds;
}

void NumToStringAndAudioNew::Stop() {
    // Silence alone would only send Speak on to its next clip. Once stopped, the task can't set
    // the flag itself, so that is done here.
    StopTask<&NumToStringAndAudioNew::Speak>();
    Need<SoundSource>().Stop();
    playAudioFinished = true;
}

static std::shared_ptr<const SoundClip> Clip(const std::string& name) {
    return TxAssetBundle::LoadResource<SoundClip>("txr/sfx/numbers/" + name + (IsGerman() ? "_de" : "_en"));
}

float NumToStringAndAudioNew::Play(const std::vector<std::string>& clips) {
    StopTask<&NumToStringAndAudioNew::Speak>();
    Start(Speak(clips));
    float seconds = 0;
    for (const std::string& name : clips)
        if (auto clip = Clip(name)) seconds += clip->length + pauseBetweenClips;
    return seconds;
}

// Takes the list by value, since it goes on speaking after the caller's list is gone.
Task NumToStringAndAudioNew::Speak(std::vector<std::string> clips) {
    playAudioFinished = false;
    for (const std::string& name : clips) {
        auto clip = Clip(name);
        if (!clip) continue;
        Need<SoundSource>().Play(clip);
        co_await Until([this] { return !Need<SoundSource>().IsPlaying(); });
        co_await Seconds(pauseBetweenClips);
    }
    playAudioFinished = true;
}
