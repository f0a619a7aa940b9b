#pragma once
#include "framework/loops/task_item.h"
#include <deque>
#include <map>

namespace reading::cookie_factory {

enum class ItemType {
    Long,         // "Hase": only the vowel is asked for, and it doesn't count
    ShortSingle,  // "Wolke"
    ShortDouble,  // "Sonne"
};

bool ItemValidForType(const TaskItem& item, ItemType blockItemType);

/// The name of a vowel's clip: "a01". Nothing for what is no vowel.
std::string LetterToLaut(std::string_view letter);

struct BlockRules {
    int tasksPerBlock;      // short words
    int distractorCount;    // long ones
    int minShortDoubles;    // the other short ones are drawn
    int maxSameTasksInRow;  // long or short; double or single, whatever long ones lie between
};

/// The kinds of a block's words, in their order. Where no order keeps the run limit, it does without and says so.
std::deque<ItemType> DrawItemTypes(const BlockRules& rules);

/// Draws the words of a game, so that none comes again soon.
class WordDraw {
public:
    TaskItem Draw(const std::vector<TaskItem>& allItems, ItemType type, int level);

private:
    std::map<ItemType, std::deque<std::string>> playedItems;  // their clips, the oldest first
};

}  // namespace reading::cookie_factory
