#pragma once

#include "german.h"

#include <set>

/// Holds the word lists of the reading games against dictionaries, against their clips and against the rules of their
/// games. A list must never teach a wrong spelling, nor ask what has two right answers.
class WordCheck {
public:
    explicit WordCheck(const fs::path& content);

    /// What is wrong with a game's list, as "Mann: sounds like man".
    std::set<std::string> Faults(const std::string& game, const std::string& list);

private:
    using Row = std::map<std::string, std::string>;  // cells by column
    using Rows = std::vector<Row>;

    // The rules of each game
    void Shelves(const Rows& rows);
    void WordFamilies(const Rows& rows);
    void CookieFactory(const Rows& rows);
    void Ships(const Rows& rows);
    void TreasureMap(const Rows& rows);
    void Ocean(const Rows& rows);
    void Gems(const Rows& rows);
    void Sentences(const Rows& rows);
    void FlowText(const Rows& rows);
    void Runes(const Rows& rows);
    void StarSigns(const Rows& rows);

    // What they have in common
    void Require(bool holds, const std::string& word, const std::string& fault);
    void CheckWord(const std::string& word);
    void CheckSentence(const std::string& sentence);
    void CheckClip(const std::string& clip, const std::string& text);
    /// A word that is asked for: it is right, is spoken by that clip, and stands once in its list.
    void CheckTask(const std::string& word, const std::string& clip);
    /// Nothing else that a child could write into a gap gives a word that sounds the same.
    void CheckGaps(const std::string& marked);
    /// Every value of these columns together has that many rows at least.
    void CheckAmounts(const Rows& rows, const std::vector<std::string>& columns, int least);

    German german;
    std::map<std::string, std::string> clips;  // what each says, by name
    std::set<std::string> faults, asked;       // of the list at hand
};
