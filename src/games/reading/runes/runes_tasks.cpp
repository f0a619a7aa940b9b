/*
 * Picks the words of one field: a level, then an unused group of that level, then a random choice
 * from the group. `wordGroupsDone` carries over from one draw to the next and keeps groups from
 * coming back too early.
 */
#include "games/reading/runes/runes_tasks.h"
#include "engine/log.h"
#include "framework/reading/draws.h"

namespace reading::runes {

std::vector<int> FieldDraw::GroupsLeft(const std::vector<TaskItem>& allItems, int itemLevel) const {
    std::vector<int> groups;
    for (const TaskItem& item : allItems)
        if (item.itemLevel == itemLevel && !std::ranges::count(wordGroupsDone, item.wordGroup) &&
            !std::ranges::count(groups, item.wordGroup))
            groups.push_back(item.wordGroup);
    return groups;
}

std::vector<TaskItem> FieldDraw::Draw(const std::vector<TaskItem>& allItems, int itemLevel) {
    // `GroupsLeft` compares levels exactly, so the wish must first become a level that the items
    // have.
    itemLevel = NearestItemLevel(allItems, itemLevel);
    if (GroupsLeft(allItems, itemLevel).empty()) wordGroupsDone.clear();
    int group = AnyOf(GroupsLeft(allItems, itemLevel));
    wordGroupsDone.push_back(group);

    std::vector<TaskItem> field;
    std::ranges::copy_if(allItems, std::back_inserter(field),
                         [&](const TaskItem& item) { return item.itemLevel == itemLevel && item.wordGroup == group; });
    // Shuffled before the cut, so a group of eight gives other words next time.
    Random().Shuffle(field);
    size_t words = itemLevel < 3 ? 3 : 5;
    // With four words at level 3 all four are kept; `resize` would add a fifth, blank item.
    if (field.size() < words) LogWarning("Word group {} has only {} of {} words", group, field.size(), words);
    else field.resize(words);
    return field;
}

}  // namespace reading::runes
