#pragma once
#include "framework/loops/task_item.h"

namespace reading::runes {

/// Draws fields. The words of a field are of one group: only there no two parts make a word that isn't meant.
class FieldDraw {
public:
    /// Three words, from item level 3 on five; fewer where the group is too small. A group comes again only after all
    /// others of the level.
    std::vector<TaskItem> Draw(const std::vector<TaskItem>& allItems, int itemLevel);

private:
    std::vector<int> GroupsLeft(const std::vector<TaskItem>& allItems, int itemLevel) const;

    std::vector<int> wordGroupsDone;
};

}  // namespace reading::runes
