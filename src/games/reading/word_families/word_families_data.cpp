/*
 * Turns the word list into sorted words, families and groups, and draws the group and the words of
 * a block from them. Create reads and checks all rows first, then replaces the old content and
 * builds each stage from the one before: words, families out of words, groups out of families. The
 * reports are worked out from the finished data set, and for repeated rows from the raw text. For
 * a block GetNewWordGroup is asked first, and its group is then the source for GetNewWords.
 */
#include "games/reading/word_families/word_families_data.h"
#include "engine/log.h"
#include "framework/reading/draws.h"
#include "games/reading/shared/word_rows.h"
#include <map>
#include <set>

namespace reading::word_families {

namespace {

// One row as it stands in the list. Here wordType is the word with its brackets, which Create
// hands to Word as the marked form.
struct CsvRow {
    std::string fullWord, itemName, wordType, wordFamily, phenomenon;
    int itemLevel = 0, wordGroup = 0;
};

const std::initializer_list<Column<CsvRow>> columns = {
    // in the header, member
    {"Items", &CsvRow::fullWord},       {"item_items", &CsvRow::itemName},   {"itemLevel", &CsvRow::itemLevel},
    {"word", &CsvRow::wordType},        {"wordfamily", &CsvRow::wordFamily}, {"wordgroup", &CsvRow::wordGroup},
    {"Phänomene", &CsvRow::phenomenon},
};

}  // namespace

// ---- the list

Word::Word(std::string itemName, std::string family, std::string fullWord, const std::string& marked, int itemLevel,
           std::string phenomenon)
    : itemName(std::move(itemName)), family(std::move(family)), fullWord(std::move(fullWord)), itemLevel(itemLevel),
      phenomenon(std::move(phenomenon)) {
    // Only the number of brackets is compared here; their places are tested by the two checks
    // further down.
    if (std::ranges::count(marked, '(') != std::ranges::count(marked, ')'))
        throw std::invalid_argument(
            "The word prefix and suffix must be delimited with (*). This is not the case with " + marked);
    // "(ge)färb(t)" has 12 bytes in UTF-8, with two for the ä. The stem begins at 4, behind the
    // first closing bracket, and ends at 9, at the last opening one. That leaves "ge" from 1,
    // "färb" from 4 and "t" from 10. A word without brackets is all stem.
    size_t stemBegin = marked.starts_with('(') ? marked.find(')') + 1 : 0;
    size_t stemEnd = marked.ends_with(')') ? marked.rfind('(') : marked.size();
    // Also catches "(ge)", where the same pair is read as prefix and as suffix, so that the end 0
    // lies before the begin 4.
    if (stemEnd <= stemBegin) throw std::invalid_argument("Stem must not be empty - " + marked);
    stem = marked.substr(stemBegin, stemEnd - stemBegin);
    if (stemBegin > 0) prefix = marked.substr(1, stemBegin - 2);
    if (stemEnd < marked.size()) suffix = marked.substr(stemEnd + 1, marked.size() - stemEnd - 2);
    // The member, because the parameter of the same name has been moved from and no longer holds
    // the word.
    if (this->fullWord != prefix + stem + suffix)
        throw std::invalid_argument(fmt::format("FullWord {} does not equal the concatenation of its parts {}, {}, {}",
                                                this->fullWord, prefix, stem, suffix));
}

int WordFamily::MaxItemLevel() const {
    int highest = 0;
    for (const Word& word : words) highest = std::max(highest, word.itemLevel);
    return highest;
}

int WordGroup::MaxItemLevel() const {
    // Stays 0 for a group without words. GetNewWordGroup looks at levels from 1 up, so such a
    // group is never drawn.
    int highest = 0;
    for (const WordFamily& family : families) highest = std::max(highest, family.MaxItemLevel());
    return highest;
}

void DataSet::Create(std::string_view rawData) {
    std::vector<CsvRow> rows = ReadNormalizedRows(rawData, columns);
    // Every word is built before anything is wiped: a row that fails here leaves the old lists in
    // place.
    std::vector<Word> all = MakeOfRows(rawData, rows, [](const CsvRow& row) {
        return Word(row.itemName, row.wordFamily, row.fullWord, row.wordType, row.itemLevel, row.phenomenon);
    });
    WipeData();

    std::set<std::string> known;
    for (Word& word : all)
        if (known.insert(word.Identifier()).second) words.push_back(std::move(word));
    // Sorted before the families are filled, so that each family takes over this order.
    std::ranges::stable_sort(words, AlphabetLess, &Word::itemName);

    std::map<std::string, std::vector<Word>> wordsOfFamily;
    for (const Word& word : words) wordsOfFamily[word.family].push_back(word);
    for (auto& [family, itsWords] : wordsOfFamily) families.push_back({family, std::move(itsWords)});
    // The map has ordered the names by their bytes, which puts umlauts behind z; this brings them
    // into alphabetical order.
    std::ranges::stable_sort(families, AlphabetLess, &WordFamily::identifier);

    std::map<int, std::set<std::string>> familiesOfGroup;
    // A set, as many rows name the same pair of group and family.
    for (const CsvRow& row : rows) familiesOfGroup[row.wordGroup].insert(row.wordFamily);
    for (auto& [number, named] : familiesOfGroup) {
        groups.push_back({number, {}});
        // Going through the sorted families, not the names in the set, keeps the alphabetical
        // order within the group. Families are copied, so one that is named by two groups stands
        // in both.
        for (const WordFamily& family : families)
            if (named.contains(family.identifier)) groups.back().families.push_back(family);
    }
    Log("{}", GetAllReports(*this, rawData));
}

// ---- its reports

static std::string PhenomenonReport(const DataSet& dataSet) {
    std::vector<std::string> mixed;
    for (const WordFamily& family : dataSet.Families())
        if (std::ranges::count(family.words, family.words[0].phenomenon, &Word::phenomenon) != std::ssize(family.words))
            mixed.push_back(family.identifier);
    return fmt::format("<b>Phenomenon Report</b>\nThere are {} families with more than one phenomenon.\n{}",
                       mixed.size(), mixed.size() < 2 ? "" : "Those are:" + Join(mixed, "\n") + "\n");
}

static std::string TotalWordsReport(const DataSet& dataSet) {
    size_t total = 0;
    // Counts a word once for each group its family stands in, so the total can exceed the number
    // of unique words.
    for (const WordGroup& group : dataSet.Groups())
        for (const WordFamily& family : group.families) total += family.words.size();
    return fmt::format("<b>Total Words Report</b>\nThere are {} words in groups and families in total", total);
}

static std::string UniqueWordsReport(const DataSet& dataSet) {
    return fmt::format("<b>Unique Word report</b>\nThere are {} unique words in the words collection",
                       dataSet.Words().size());
}

static std::string DuplicateReport(const std::vector<CsvRow>& untrimmed) {
    std::set<std::string> seen;
    std::vector<std::string> duplicates;
    for (const CsvRow& row : untrimmed) {
        std::string line =
            fmt::format("Group: {} | Family: {} | ItemName: {}\n", row.wordGroup, row.wordFamily, row.itemName);
        // The first row of its kind isn't reported: three equal rows give two entries.
        if (!seen.insert(line).second) duplicates.push_back(line);
    }
    return fmt::format(
        "<b>Duplicate report</b>\nThere are {} csv rows that are duplicates. This means there is at least one other "
        "row that shares the same, group, family and itemname.\nThe duplicated are:\n{}",
        duplicates.size(), Join(duplicates, ""));
}

static std::string FullWordToItemName(const std::string& fullWord) {
    // "gefärbt" becomes "item_gefaerbt", the form that clip names have.
    std::string name = "item_" + LowerCase(fullWord);
    for (auto [letter, spelled] : {std::pair{"ä", "ae"}, {"ö", "oe"}, {"ü", "ue"}, {"ß", "ss"}})
        name = Replace(name, letter, spelled);
    return name;
}

static std::string ItemNameMismatchReport(const DataSet& dataSet) {
    std::vector<std::string> mismatches;
    for (const Word& word : dataSet.Words())
        if (!EqualIgnoringCase(word.itemName, FullWordToItemName(word.fullWord)))
            mismatches.push_back(fmt::format("ItemName: {}\tFullWord: {}\n", word.itemName, word.fullWord));
    return fmt::format(
        "<b>Item Name Mismatch report</b>\nThere are {} mismatches between itemnames and words that were converted to "
        "item names\nThe mismatches are:\n{}",
        mismatches.size(), Join(mismatches, ""));
}

std::string GetAllReports(const DataSet& dataSet, std::string_view rawData) {
    std::vector<std::string> reports = {
        "<b>DATA SET CREATION REPORTS</b>-----------------------",
        PhenomenonReport(dataSet),
        TotalWordsReport(dataSet),
        UniqueWordsReport(dataSet),
        DuplicateReport(ReadRows(rawData, columns)),
        ItemNameMismatchReport(dataSet),
    };
    return Join(reports, "\n") + "\n";
}

// ---- a block

const WordGroup& GetNewWordGroup(const std::vector<WordGroup>& groups, int itemLevel, const std::vector<int>& history) {
    for (int level = itemLevel; level >= 1; level--) {
        std::vector<const WordGroup*> fitting, fresh;
        for (const WordGroup& group : groups) {
            // The highest level must match exactly. Easier groups get their turn only when the
            // loop comes down to their level.
            if (group.MaxItemLevel() != level) continue;
            // Pointers into the caller's list; the result refers to it too and holds only as long
            // as that list stays unchanged.
            fitting.push_back(&group);
            if (std::ranges::count(history, group.identifier) == 0) fresh.push_back(&group);
        }
        if (!fresh.empty()) return *AnyOf(fresh);
        LogError("Item level {} has only {} word groups", level, fitting.size());
        if (!fitting.empty()) return *AnyOf(fitting);
    }
    throw std::runtime_error("There is no word group to play");
}

std::vector<Word> GetNewWords(int wordsPerBlock, int itemLevel, int maxWordsPerFamily, const WordGroup& group) {
    std::vector<Word> pool, block;
    for (const WordFamily& family : group.families) pool.insert(pool.end(), family.words.begin(), family.words.end());
    // All that fit are equally likely. Tells whether there was one.
    auto take = [&](auto fits) {
        // Places in the pool, not words, so that the chosen one can be erased and no entry is
        // drawn twice. The pool is a copy, so the group keeps its words.
        std::vector<size_t> places;
        for (size_t i = 0; i < pool.size(); i++)
            if (fits(pool[i])) places.push_back(i);
        if (places.empty()) return false;
        auto taken = pool.begin() + long(AnyOf(places));
        block.push_back(*taken);
        pool.erase(taken);
        return true;
    };

    // At level 3 this gives up to six words, two each of levels 1, 2 and 3. A level with too few
    // words just adds fewer, as a failed take changes nothing.
    for (int level = 1; level <= itemLevel; level++)
        for (int pick = 0; pick < 2; pick++) take([&](const Word& word) { return word.itemLevel == level; });
    // Three families with four words each allow 12; with 10 words per block the target is 10.
    int target = std::min(maxWordsPerFamily * int(group.families.size()), wordsPerBlock);
    auto hasRoom = [&](const Word& word) {
        return std::ranges::count(block, word.family, &Word::family) < maxWordsPerFamily;
    };
    // Also ends when take finds nothing, because the pool is empty or each family left in it is
    // full. The block is then shorter than the target.
    while (std::ssize(block) < target && take(hasRoom)) {}
    return block;
}

}  // namespace reading::word_families
