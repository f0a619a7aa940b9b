#pragma once
#include <string>
#include <vector>

// The words of the word families, and how a block is drawn from them.
//
//     group 13 ─┬─ Farbe ─── farbig, (ge)färb(t) …
//               ├─ fallen
//               └─ singen

namespace reading::word_families {

struct Word {
    Word() = default;
    /// Throws where the brackets don't cut the full word into prefix, stem and suffix: "(ge)färb(t)".
    Word(std::string itemName, std::string family, std::string fullWord, const std::string& fullWordWithDelimiters,
         int itemLevel, std::string phenomenon);

    std::string Identifier() const { return family + "|" + itemName; }

    std::string itemName, family, fullWord, prefix, stem, suffix;
    int itemLevel = 0;
    std::string phenomenon;  // 1 silent h, 2 double vowel, 3 ss or ß, 4 r after a vowel, 0 other
};

struct WordFamily {
    std::string identifier;  // the header of its box
    std::vector<Word> words;

    int MaxItemLevel() const;
};

/// The families whose boxes stand side by side. Each has all its words, whichever group their rows name.
struct WordGroup {
    int identifier = 0;
    std::vector<WordFamily> families;

    int MaxItemLevel() const;
};

class DataSet {
public:
    /// Logs its reports. A fault anywhere in the list throws a `TableError` and leaves everything as it was.
    void Create(std::string_view rawData);
    void WipeData() { *this = {}; }

    // Each is sorted: by item name, by identifier, by number.
    const std::vector<Word>& Words() const { return words; }
    const std::vector<WordFamily>& Families() const { return families; }
    const std::vector<WordGroup>& Groups() const { return groups; }

private:
    std::vector<Word> words;
    std::vector<WordFamily> families;
    std::vector<WordGroup> groups;
};

/// What whoever keeps the list wants to know of it: amounts, repeated rows, clip names that don't fit their words.
std::string GetAllReports(const DataSet& dataSet, std::string_view rawData);

/// One whose highest item level is this one, and whose number is not in the history. Where there is none, the history
/// doesn't count, and then the level below is taken; that is logged. Throws when nothing is left.
const WordGroup& GetNewWordGroup(const std::vector<WordGroup>& groups, int itemLevel, const std::vector<int>& history);

/// Two words of each item level up to this one, then others as long as their families have room.
std::vector<Word> GetNewWords(int wordsPerBlock, int itemLevel, int maxWordsPerFamily, const WordGroup& group);

}  // namespace reading::word_families
