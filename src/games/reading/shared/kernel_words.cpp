/*
 * Turns the text of a word list into words grouped by level, and draws blocks of tasks from one
 * level. DataSet::Create reads the rows in one of two column layouts, splits the bracketed
 * spellings, drops duplicates, sorts and groups. CreateNewTaskItems then works on a single level
 * and doesn't change it.
 */
#include "games/reading/shared/kernel_words.h"
#include "engine/log.h"
#include "framework/reading/draws.h"
#include "games/reading/shared/word_rows.h"
#include <map>
#include <set>

namespace reading::kernels {

namespace {

struct CsvRow {
    int itemLevel = 0, target = 0;
    std::string itemName, itemType, word, relative, item;
};

std::vector<CsvRow> ReadList(std::string_view rawData, DataSet::Columns columns) {
    if (columns == DataSet::Columns::Ocean)
        return ReadNormalizedRows<CsvRow>(rawData, {
                                                       {"itemLevel", &CsvRow::itemLevel},
                                                       {"itemName", &CsvRow::itemName},
                                                       {"word", &CsvRow::word},
                                                       {"wordDerivation", &CsvRow::relative},
                                                       {"itemType", &CsvRow::itemType},
                                                   });
    auto rows = ReadNormalizedRows<CsvRow>(rawData, {
                                                        {"itemlevel", &CsvRow::itemLevel},
                                                        {"target", &CsvRow::target},
                                                        {"itemName", &CsvRow::itemName},
                                                        {"word", &CsvRow::word},
                                                        {"baseword", &CsvRow::relative},
                                                        {"item", &CsvRow::item},
                                                    });
    // This list marks its targets by number. As text, 1 becomes "1", which IsTarget accepts, and 0
    // becomes "0".
    for (CsvRow& row : rows) row.itemType = std::to_string(row.target);
    return rows;
}

TaskItem CreateTaskItemFromWord(const Word& word) {
    TaskItem item;
    item.itemAudio = word.identifier;
    item.itemLevel = word.itemLevel;
    // KernelGame finds the word again by this joined spelling.
    item.word = word.word.Full();
    item.wordPrefix = word.word.prefix;
    item.wordStem = word.word.stem;
    item.wordSuffix = word.word.suffix;
    return item;
}

}  // namespace

WordParts SplitWordParts(const std::string& withDelimiters) {
    size_t open = withDelimiters.find('['), close = withDelimiters.find(']');
    // npos is the largest size_t, so a missing '[' also makes open greater than close. In "B[au]m"
    // open is 1 and close is 4, which gives "B", "au" and "m".
    if (close == std::string::npos || open > close)
        throw std::invalid_argument("'" + withDelimiters + "' has no kernel");
    WordParts parts{withDelimiters.substr(0, open), withDelimiters.substr(open + 1, close - open - 1),
                    withDelimiters.substr(close + 1)};
    // A kernel alone, as in "[au]", leaves nothing to show around the gap. MakeOfRows catches
    // exactly this exception type and adds the line of the row.
    if (parts.prefix.empty() && parts.suffix.empty()) throw std::invalid_argument("This should not happen");
    return parts;
}

// The word is compared part by part, the relative only by its joined spelling: where the
// relative's brackets stand makes no difference.
bool Word::operator==(const Word& other) const {
    return identifier == other.identifier && itemLevel == other.itemLevel && word == other.word &&
           relative.Full() == other.relative.Full();
}

void DataSet::Create(std::string_view rawData, Columns columns) {
    // Reading and splitting come before WipeData, so a fault in the list can't cost the words
    // already held.
    std::vector<Word> all = MakeOfRows(rawData, ReadList(rawData, columns), [](const CsvRow& row) {
        return Word{row.itemName, row.itemLevel, row.itemType, SplitWordParts(row.word), SplitWordParts(row.relative)};
    });
    WipeData();
    // Of equal words the first in the list stays, and with it its kind.
    for (Word& word : all)
        if (std::ranges::find(words, word) == words.end()) words.push_back(std::move(word));
    std::ranges::stable_sort(words, AlphabetLess, &Word::identifier);

    // The map puts the levels in ascending order. Numbers missing from the list leave no gap:
    // levels 1 and 3 end up at positions 0 and 1.
    std::map<int, std::vector<Word>> byLevel;
    for (const Word& word : words) byLevel[word.itemLevel].push_back(word);
    for (auto& [level, itsWords] : byLevel) levels.push_back({level, std::move(itsWords)});
}

void DataSet::WipeData() {
    words.clear();
    levels.clear();
}

std::deque<TaskItem> CreateNewTaskItems(const TrainingsLevel& level) {
    constexpr bool targetsInTurn[] = {true, true, false, false, true, true, false, false, true, true};
    std::set<std::string> kinds;
    std::vector<Word> targets, others;
    for (const Word& word : level.words) {
        kinds.insert(word.kind);
        (word.IsTarget() ? targets : others).push_back(word);
    }
    // One kind alone is accepted. A third would mean that IsTarget can't tell the kinds apart
    // properly.
    if (kinds.size() > 2) throw std::runtime_error("This should not happen");
    if (targets.size() < 6 || others.size() < 4)
        LogError("Item level {} has only {} target words and {} others", level.level, targets.size(), others.size());

    Bag<Word> targetBag, otherBag;
    std::deque<TaskItem> block;
    for (bool isTarget : targetsInTurn) {
        // When one group is empty, the other fills its turns, so a level with no others gives ten
        // targets. The level needs at least one word.
        bool takesTarget = others.empty() || (isTarget && !targets.empty());
        block.push_back(CreateTaskItemFromWord(takesTarget ? targetBag.Take(targets) : otherBag.Take(others)));
    }
    return block;
}

}  // namespace reading::kernels
