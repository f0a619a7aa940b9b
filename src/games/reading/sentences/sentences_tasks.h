#pragma once
#include "framework/loops/task_item.h"

namespace reading::sentences {

using Games = std::vector<std::string>;

/// Draws sentences whose words need only what the child has practised. The reading games stand in six groups, each
/// of which extends the one before; a word names the group that it belongs to.
class SentenceDraw {
public:
    /// Of the largest group that was played completely; the first one always counts as played. Where that has no word
    /// of the level, of the next smaller one. A word comes again only after all others.
    TaskItem Draw(const std::vector<TaskItem>& allItems, const Games& playedGames, int itemLevel);

private:
    void Refill(const std::vector<TaskItem>& allItems, const Games& playedGames, int itemLevel);

    std::vector<TaskItem> itemList;  // not yet used; all of one level
};

}  // namespace reading::sentences
