/*
 * Picks words for a block by item level. `SpreadDraw::Draw` walks the spread, rolls a level for
 * each place, lets `NearestItemLevel` swap it for one that exists, and has `DrawOne` take an
 * index. The indexes left over stay in `unusedItems` from block to block, which works only while
 * `allItems` keeps its order.
 */
#include "framework/reading/draws.h"
#include "engine/log.h"
#include <optional>

namespace reading {

int NearestItemLevel(const std::vector<TaskItem>& items, int level,
                     const std::function<bool(const TaskItem&)>& counts) {
    // Pairs compare distance first, then the level itself: for level 3, level 2 gives (1, 2) and
    // beats level 4 with (1, 4).
    auto distance = [level](int other) { return std::pair(std::abs(other - level), other); };  // rather the easier one
    std::optional<int> nearest;
    for (const TaskItem& item : items)
        if ((!counts || counts(item)) && (!nearest || distance(item.itemLevel) < distance(*nearest)))
            nearest = item.itemLevel;
    if (!nearest) throw std::runtime_error("the word lists have no word for this task");
    if (nearest != level) LogError("No word of item level {}, taking level {}", level, *nearest);
    return *nearest;
}

std::vector<TaskItem> SpreadDraw::Draw(const std::vector<TaskItem>& allItems, const ItemSpread& spread) {
    std::vector<size_t> block;
    for (const auto& [count, itemLevels] : spread)
        for (int i = 0; i < count; i++) {
            int desiredItemlevel = AnyOf(itemLevels);
            // `DrawOne` needs a level that has words, or it would have nothing to take from;
            // `NearestItemLevel` sees to that or throws.
            block.push_back(DrawOne(allItems, NearestItemLevel(allItems, desiredItemlevel), block));
        }
    std::vector<TaskItem> drawn;
    for (size_t index : block) drawn.push_back(allItems[index]);
    return drawn;
}

size_t SpreadDraw::DrawOne(const std::vector<TaskItem>& allItems, int itemLevel, const std::vector<size_t>& block) {
    auto isOfLevel = [&](size_t index) { return allItems[index].itemLevel == itemLevel; };
    // Refilled for this level alone; the other levels keep what they have left.
    if (std::ranges::none_of(unusedItems, isOfLevel))
        for (size_t index = 0; index < allItems.size(); index++)
            if (isOfLevel(index)) unusedItems.push_back(index);

    std::vector<size_t> candidates, fresh;
    std::ranges::copy_if(unusedItems, std::back_inserter(candidates), isOfLevel);
    // After a refill in mid-block, words already in the block are back among the candidates. With
    // a left of a, b, c, the first draw takes a, and the second chooses between b and c.
    std::ranges::copy_if(candidates, std::back_inserter(fresh),
                         [&](size_t index) { return std::ranges::count(block, index) == 0; });
    if (fresh.empty()) LogWarning("CRASH!");
    size_t taken = Random().Take(fresh.empty() ? candidates : fresh);
    // `Take` draws from a local list, so the index has to leave the lasting one here.
    std::erase(unusedItems, taken);
    return taken;
}

std::deque<TaskItem> Interleave(const std::vector<TaskItem>& drawn, int count) {
    std::deque<TaskItem> block;
    // Five words give d0, d4, d1, d3, d2. A `count` above the size is cut to it, so no word is
    // used twice.
    for (int i = 0; i < std::min(count, int(drawn.size())); i++)
        block.push_back(i % 2 == 0 ? drawn[i / 2] : drawn[drawn.size() - 1 - i / 2]);
    return block;
}

}  // namespace reading
