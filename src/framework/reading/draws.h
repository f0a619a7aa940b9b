#pragma once
#include "engine/random.h"
#include "framework/loops/task_item.h"
#include <algorithm>
#include <deque>
#include <functional>

// How the reading games draw their words. No draw repeats without a bound.

namespace reading {

/// One of a list that is not empty, all equally likely.
template <class Thing> const Thing& AnyOf(const std::vector<Thing>& things) {
    return things.at(Random().Index(int(things.size())));
}

/// Gives all things, in a random order, before one comes again.
template <class Thing> class Bag {
public:
    /// `all` is not empty; it is looked at only when the bag has run out.
    Thing Take(const std::vector<Thing>& all) {
        if (left.empty()) left = all;
        return Random().Take(left);
    }

private:
    std::vector<Thing> left;
};

/// The most neighbours in a list that are alike: `LongestRun(block, &TaskItem::itemCategory)`.
template <class List, class Kind> int LongestRun(const List& list, Kind kind) {
    int longest = 0, run = 0;
    for (size_t i = 0; i < list.size(); i++) {
        run = i > 0 && std::invoke(kind, list[i]) == std::invoke(kind, list[i - 1]) ? run + 1 : 1;
        longest = std::max(longest, run);
    }
    return longest;
}

/// Tells whether an order was found that fits; otherwise the last one stays.
template <class List, class Condition> bool ShuffleUntil(List& list, Condition fits) {
    constexpr int mostShuffles = 1000;
    for (int i = 0; i < mostShuffles; i++) {
        Random().Shuffle(list);
        if (fits()) return true;
    }
    return false;
}

/// `level`, or the nearest one that has an item of which `counts` holds; that is logged. Throws when there is none.
int NearestItemLevel(const std::vector<TaskItem>& items, int level,
                     const std::function<bool(const TaskItem&)>& counts = nullptr);

/// So many words of a block; each is of one of these item levels, all equally likely.
struct SpreadEntry {
    int count;
    std::vector<int> itemLevels;
};
using ItemSpread = std::vector<SpreadEntry>;

/// Draws blocks by their spread. A word comes again only after all others of its item level, and stands twice in one
/// block only where the list is too short.
class SpreadDraw {
public:
    /// In the order of the spread. `allItems` is the same list each time.
    std::vector<TaskItem> Draw(const std::vector<TaskItem>& allItems, const ItemSpread& spread);

private:
    size_t DrawOne(const std::vector<TaskItem>& allItems, int itemLevel, const std::vector<size_t>& block);

    std::vector<size_t> unusedItems;
};

/// Takes `count` items from both ends in turn: d0, d9, d1, d8 …
std::deque<TaskItem> Interleave(const std::vector<TaskItem>& drawn, int count);

}  // namespace reading
