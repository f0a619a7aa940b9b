/// What dictionaries and the synthesiser know of German words. Each of them is good for one question only.
#pragma once

#include "speech.h"

#include <memory>
#include <unordered_set>

class Hunspell;

/// In small letters, umlauts included.
std::string Small(std::string word);
/// With a capital as its first letter.
std::string Capital(std::string word);
std::string Replaced(std::string text, std::string_view old, std::string_view with);
std::vector<std::string> Split(std::string_view text, char separator);

/// What is heard at one vowel of a word.
struct Syllable {
    std::string vowel, consonantsAfter;  // in espeak-ng's letters
    bool isStressed = false;

    bool IsLong() const { return vowel.size() > 1; }  // "A:", and "aU" too
};

class German {
public:
    explicit German(const fs::path& voices);
    ~German();

    /// In today's spelling. Any two nouns pass as a compound, and so do "Schnell" and "wiese".
    bool IsSpelledRight(const std::string& word) const;
    /// A noun has its capital, and nothing else has. What can be both ("Essen", "Morgen") always passes.
    bool HasRightCase(const std::string& word) const;
    /// A noun that is in use: "Hausschuh" is, "Wassertür" is not.
    bool IsListed(const std::string& noun) const { return nouns.contains(noun) || capitalised.contains(noun); }
    /// Two forms of one word, like "Hund" and "Hunde".
    bool AreInOneEntry(const std::string& word, const std::string& other) const;

    /// What a child hears of a word, or of two in a row: the sounds without stresses and what no ear tells apart.
    std::string Heard(const std::string& word, const std::string& next = "") const;
    /// What is heard at the last vowel of `beginning`, which is how the word begins.
    Syllable HeardAt(const std::string& word, const std::string& beginning) const;

private:
    void ReadEntry(std::string_view german, int number);

    Speakers speakers;
    std::unique_ptr<Hunspell> speller;
    std::unordered_set<std::string> nouns, capitalised;
    std::unordered_map<std::string, std::vector<int>> entriesOf;  // by word: the lines of the dictionary, ascending
};
