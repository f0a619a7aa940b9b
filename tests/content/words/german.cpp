/*
 * Answers questions about German words from several sources: hunspell for spelling, a word list
 * for capitalised words, a German-English dictionary for nouns and shared entries, and the
 * synthesiser for sounds. The constructor loads the lists once, and the questions then only look
 * things up. Text is handled as UTF-8 bytes, so umlauts are treated as short strings and not as
 * single characters.
 */
#include "german.h"

#include <hunspell.hxx>

#include <algorithm>
#include <regex>

namespace {

constexpr std::pair<std::string_view, std::string_view> umlauts[] = {{"Ä", "ä"}, {"Ö", "ö"}, {"Ü", "ü"}};

// The bytes of an umlaut are negative where char is signed. Counting them as letters keeps "Bäume"
// in one piece.
bool IsLetter(char c) { return std::isalpha(static_cast<unsigned char>(c)) || c < 0; }

// The pairs stand before the single vowels, so "Mauer" has two: "au" and "e". The u of "qu" is no
// vowel, hence the "kw".
int WrittenVowels(const std::string& text) {
    static const std::regex vowel("au|äu|eu|ei|ie|aa|ee|oo|ä|ö|ü|[aeiouy]");
    std::string letters = Replaced(Small(text), "qu", "kw");
    return int(std::distance(std::sregex_iterator(letters.begin(), letters.end(), vowel), std::sregex_iterator()));
}

}  // namespace

// The search goes on behind the inserted text, so `with` may contain `old`. `old` must not be
// empty, or it would be found without end.
std::string Replaced(std::string text, std::string_view old, std::string_view with) {
    for (size_t at = 0; (at = text.find(old, at)) != std::string::npos; at += with.size())
        text.replace(at, old.size(), with);
    return text;
}

// Empty pieces are kept: "a;;b" gives three, and an empty text gives one.
std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> pieces(1);
    for (char c : text) {
        if (c == separator) pieces.emplace_back();
        else pieces.back() += c;
    }
    return pieces;
}

std::string Small(std::string word) {
    for (auto [capital, small] : umlauts) word = Replaced(word, capital, small);
    for (char& c : word)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return word;
}

// A word that begins with no small letter comes back unchanged, even an empty one. So `word ==
// Capital(word)` asks whether it needs no change.
std::string Capital(std::string word) {
    for (auto [capital, small] : umlauts)
        if (word.starts_with(small)) return word.replace(0, small.size(), capital);
    if (word[0] >= 'a' && word[0] <= 'z') word[0] -= 'a' - 'A';
    return word;
}

German::German(const fs::path& voices)
    : speakers(voices),
      speller(std::make_unique<Hunspell>("/usr/share/hunspell/de_DE.aff", "/usr/share/hunspell/de_DE.dic")) {
    for (std::string& word : Split(ReadFile("/usr/share/dict/ngerman"), '\n'))
        if (word == Capital(word)) capitalised.insert(std::move(word));
    int number = 0;
    // Every line takes a number, so the numbers of each word ascend, as the binary search in
    // AreInOneEntry needs.
    for (std::string_view line : Split(ReadFile("/usr/share/trans/de-en"), '\n'))
        ReadEntry(line.substr(0, line.find(" :: ")), number++);
}

German::~German() = default;

// "Baum {m} [bot.] | Bäume {pl} | auf einem Baum sitzen"
void German::ReadEntry(std::string_view german, int number) {
    for (auto begin = german.begin(); (begin = std::find_if(begin, german.end(), IsLetter)) != german.end();) {
        auto end = std::find_if_not(begin, german.end(), IsLetter);
        std::string word(begin, end);
        // The brace is left open, so that "{m,f}" matches as well.
        for (std::string_view gender : {" {m", " {f", " {n", " {pl"})
            if (std::string_view(end, german.end()).starts_with(gender)) nouns.insert(word);
        entriesOf[word].push_back(number);
        begin = end;
    }
}

bool German::IsSpelledRight(const std::string& word) const { return speller->spell(word); }

bool German::HasRightCase(const std::string& word) const {
    // A capital also passes if the small form is no word at all, which lets unlisted nouns
    // through.
    if (word == Capital(word)) return IsListed(word) || !IsSpelledRight(Small(word));
    return entriesOf.contains(word) || !nouns.contains(Capital(word));
}

bool German::AreInOneEntry(const std::string& word, const std::string& other) const {
    if (!entriesOf.contains(word) || !entriesOf.contains(other)) return false;
    return std::ranges::any_of(entriesOf.at(word),
                               [&](int entry) { return std::ranges::binary_search(entriesOf.at(other), entry); });
}

std::string German::Heard(const std::string& word, const std::string& next) const {
    static const std::regex unheard("[',_!|%=-]"), twice("(.)\\1");
    std::string sounds = speakers.Sounds(word, "de");
    if (!next.empty()) sounds += speakers.Sounds(next, "de");
    sounds = std::regex_replace(sounds, unheard, "");
    // The order matters: "R" must be "r" before "@r" can become "3". Stresses are gone by then, so
    // they can't part a pair.
    for (auto [sound, like] : {std::pair{"R", "r"}, {"E:", "e:"}, {"E2", "E"}, {"@r", "3"}, {"3r", "3"}, {"pF", "pf"}})
        sounds = Replaced(sounds, sound, like);
    return std::regex_replace(sounds, twice, "$1");
}

Syllable German::HeardAt(const std::string& word, const std::string& beginning) const {
    static const std::regex syllable("([',]?)(aI|aU|OY|[aeiouyAEIOUWY@3]:?)([^aeiouyAEIOUWY@3',]*)");
    std::string sounds = speakers.Sounds(word, "de");
    // Counts the written vowels up to the end of `beginning` and takes the heard vowel of the same
    // number. If there is none, the result is an empty, unstressed syllable.
    int left = WrittenVowels(beginning);
    for (std::sregex_iterator found(sounds.begin(), sounds.end(), syllable), end; found != end; ++found)
        if (--left == 0) return {found->str(2), found->str(3), found->str(1) == "'"};
    return {};
}
