/*
 * Settles first in which order the kinds of words come, then which word stands for a kind.
 * DrawItemTypes builds whole random sequences and throws them away until one keeps the run limit.
 * WordDraw::Draw picks a word of the wanted kind and remembers it per kind, so that words return
 * as late as the supply allows.
 */
#include "games/reading/cookie_factory/cookie_factory_tasks.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "framework/reading/draws.h"
#include <optional>

namespace reading::cookie_factory {

bool ItemValidForType(const TaskItem& item, ItemType blockItemType) {
    switch (blockItemType) {
    case ItemType::Long: return item.itemType == "lang";
    case ItemType::ShortSingle: return item.itemType == "kurz" && item.itemCategory == "einfach";
    case ItemType::ShortDouble: return item.itemType == "kurz" && item.itemCategory == "doppelt";
    }
    return false;
}

std::string LetterToLaut(std::string_view letter) {
    static const std::map<std::string, std::string> clips{
        {"a", "a01"}, {"e", "e01"},  {"i", "i01"},  {"ie", "i01"}, {"o", "o01"},
        {"u", "u01"}, {"ä", "ae01"}, {"ö", "oe01"}, {"ü", "ue01"},
    };
    // Spaces and a capital do not matter: " A" finds "a01". An unlisted letter gives an empty
    // name.
    auto found = clips.find(FirstLower(Trim(letter)));
    return found == clips.end() ? "" : found->second;
}

// ---- the kinds of a block

namespace {

/// How many of a kind stand in a row at the end of a sequence.
struct Runs {
    int longRun = 0, shortRun = 0, singleRun = 0, doubleRun = 0;

    // A long word ends the run of short ones but not those of single or double consonants: double,
    // long, double counts as two doubles in a row.
    Runs With(ItemType next) const {
        switch (next) {
        case ItemType::Long: return {longRun + 1, 0, singleRun, doubleRun};
        case ItemType::ShortSingle: return {0, shortRun + 1, singleRun + 1, 0};
        case ItemType::ShortDouble: return {0, shortRun + 1, 0, doubleRun + 1};
        }
        return *this;
    }
    int Longest() const { return std::max({longRun, shortRun, singleRun, doubleRun}); }
};

std::vector<ItemType> Pool(const BlockRules& rules) {
    std::vector<ItemType> pool(rules.distractorCount, ItemType::Long);
    for (int i = 0; i < rules.tasksPerBlock; i++) {
        // The first minShortDoubles are certain, the rest up to the coin. Short words are added
        // after the long ones, so the pool ends with a short one.
        bool isDouble = i < rules.minShortDoubles || Random().Index(2) == 1;
        pool.push_back(isDouble ? ItemType::ShortDouble : ItemType::ShortSingle);
    }
    return pool;
}

/// The last of the pool stays the last; the others are drawn while one fits.
std::optional<std::deque<ItemType>> Ordered(std::vector<ItemType> pool, int longestRun) {
    constexpr int mostRefusals = 100;
    // Held back so that the sequence closes with a short word, which GenerateTaskBlock's count
    // relies on.
    ItemType reserve = pool.back();
    pool.pop_back();
    std::deque<ItemType> sequence;
    Runs runs;
    for (int refusals = 0; !pool.empty();) {
        ItemType candidate = Random().Take(pool);
        if (runs.With(candidate).Longest() > longestRun) {
            // A refused type goes back and another is drawn. More than 100 refusals in a row
            // suggest that only unfitting types are left, so the caller starts afresh with a new
            // pool.
            if (++refusals > mostRefusals) return {};
            pool.push_back(candidate);
            continue;
        }
        runs = runs.With(candidate);
        sequence.push_back(candidate);
        refusals = 0;
    }
    if (runs.With(reserve).Longest() > longestRun) return {};
    sequence.push_back(reserve);
    return sequence;
}

}  // namespace

std::deque<ItemType> DrawItemTypes(const BlockRules& rules) {
    constexpr int mostBuilds = 1000;
    for (int i = 0; i < mostBuilds; i++)
        if (auto sequence = Ordered(Pool(rules), rules.maxSameTasksInRow)) return *sequence;
    LogError("No block of {} tasks keeps the run limit of {}", rules.tasksPerBlock, rules.maxSameTasksInRow);
    // The fallback gives up the run limit and the fixed last type, but still yields a full block.
    std::vector<ItemType> pool = Pool(rules);
    Random().Shuffle(pool);
    return {pool.begin(), pool.end()};
}

// ---- the words

TaskItem WordDraw::Draw(const std::vector<TaskItem>& allItems, ItemType type, int level) {
    auto isOfType = [type](const TaskItem& item) { return ItemValidForType(item, type); };
    int itemLevel = NearestItemLevel(allItems, level, isOfType);
    std::deque<std::string>& played = playedItems[type];
    std::vector<const TaskItem*> candidates;
    constexpr size_t recent = 10;
    // Forgets in steps. If all 12 words of a level were played, the first pass finds none and the
    // second keeps the last 10, which frees the two oldest. With only 8 words, the third pass
    // forgets them all.
    for (size_t remembered : {played.size(), recent, size_t(0)}) {  // none only where a level has too few words
        while (played.size() > remembered) played.pop_front();
        for (const TaskItem& item : allItems)
            if (isOfType(item) && item.itemLevel == itemLevel && std::ranges::count(played, item.itemAudio) == 0)
                candidates.push_back(&item);
        if (!candidates.empty()) break;
    }
    const TaskItem& item = *AnyOf(candidates);
    // Remembered by its audio, so two items that share a clip count as the same word.
    played.push_back(item.itemAudio);
    return item;
}

}  // namespace reading::cookie_factory
