#pragma once
#include "backend/results/game_summaries.h"
#include "engine/scene/event.h"
#include <optional>

class Subuser;

/// One value of a result row, with the name of its column.
struct Cell {
    std::string column;
    MixedValue value;
};
using Cells = std::vector<Cell>;

/// Keeps the results of the running game, one row a task, and saves them at its end: the backend gets the rows with a
/// summary, the child its coins. Each scene begins with an empty one.
class TxDataSave {
public:
    /// Adds the row of a task. Platform, date and training day stand before its cells by themselves. Nothing is written
    /// while no child is selected.
    void AddTask(const Cells& cells);
    /// After each such row that counts: whether it is "accurate".
    static inline Event<bool> TaskJudged;
    /// A game more counts for the child, which is about to be saved.
    static inline Event<Subuser&> GameCompleted;
    void AddGameData(MixedRow columnstringsOrData);                             // the first row names the columns
    static std::string GetArrayAsCommaSeparatedStrings(const MixedRow& input);  // a list in one cell

    /// The child gets the coins only once in a scene, however often this is called.
    void SaveData(int newCoins);
    /// None with fewer than two tasks, and in a scene that is no game.
    std::optional<GameSummaryData> ParseGameRounds(Subuser& child) const;

    /// How well a reading game went, from 0 to 1, for its treasure scene.
    void SetSuccessQuoteForLegaTreasureStars(float quote) { successquoteFromGame = quote; }

    std::vector<MixedRow> currentGameDataBuffer;
    std::optional<float> successquoteFromGame;

private:
    bool isCredited = false;
};
