/*
 * Chooses the next sentence to ask. Draw takes random items from itemList, and Refill fills that
 * list with the items of one level that match the games played. The search starts at the largest
 * completed group and steps down until a group yields items.
 */
#include "games/reading/sentences/sentences_tasks.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "framework/reading/draws.h"

namespace reading::sentences {

static const Games categories[] = {
    // what each group adds to the one before
    {"m4g05", "m4g02", "m4g01"}, {"m4g04", "m4g08"},          {"m4g19"},
    {"m4g06", "m4g07"},          {"m4g03", "m4g12", "m4g15"}, {"m4g18"},
};

static Games Category(int index) {
    Games games;
    for (int i = 0; i <= index; i++) games.insert(games.end(), categories[i].begin(), categories[i].end());
    return games;
}

// Stops at the first group with a game missing: with m4g04, m4g08, m4g06 and m4g07 played but not
// m4g19, the result is 1.
static int LargestPlayed(const Games& playedGames) {
    auto wasPlayed = [&](const std::string& game) { return std::ranges::count(playedGames, game) > 0; };
    int index = 0;
    while (index + 1 < std::ssize(categories) && std::ranges::all_of(categories[index + 1], wasPlayed)) index++;
    return index;
}

TaskItem SentenceDraw::Draw(const std::vector<TaskItem>& allItems, const Games& playedGames, int itemLevel) {
    // Must come before the comparison, since the list holds items of levels that exist.
    itemLevel = NearestItemLevel(allItems, itemLevel);
    if (itemList.empty() || itemList[0].itemLevel != itemLevel) Refill(allItems, playedGames, itemLevel);
    TaskItem item = Random().Take(itemList);
    Log("Selected: [{}] word: [{}] itemLevel: [{}] linkedGames: [{}]", item.sentence, item.word, item.itemLevel,
        Join(item.linkedGames, ", "));
    return item;
}

void SentenceDraw::Refill(const std::vector<TaskItem>& allItems, const Games& playedGames, int itemLevel) {
    itemList.clear();
    for (int index = LargestPlayed(playedGames); index >= 0; index--) {
        Games games = Category(index);
        Log("most matching linkedGames: {}", Join(games, ","));
        // The games must be the same, in whatever order; an item linked to just some of them does
        // not match.
        for (const TaskItem& item : allItems)
            if (item.itemLevel == itemLevel && std::ranges::is_permutation(item.linkedGames, games))
                itemList.push_back(item);
        if (!itemList.empty()) return;
        LogWarning("No word of item level {} is linked to these games", itemLevel);
    }
    // Reached when even the first group has no item of this level.
    throw std::runtime_error("no sentence fits the games that were played");
}

}  // namespace reading::sentences
