#pragma once
#include "app/resources/resource.h"
#include "engine/log.h"

namespace math_edition {

/// One line of a table of levels. Asking for a cell that is missing, or for a whole number that is none, throws.
class LevelRow {
public:
    /// The lines of a table behind its header, without the empty ones.
    static std::vector<LevelRow> AllOf(std::string_view table);

    int Int(int cell) const;
    float Float(int cell) const;  // 0 for what is no number
    int line = 0;                 // in its file

private:
    const std::string& Text(int cell) const;
    std::vector<std::string> cells;
};

/// A game's levels, the easiest first. Each is tried as it is read: one that can't be played is logged, and the one
/// before takes its place.
///
/// A `Level` has `static Level From(const LevelRow&)`, and `Try(int blockSize)`, which throws when it allows no tasks.
template <class Level> class LevelTable {
public:
    LevelTable(Level standIn = {}) : standIn(standIn) {}  // where there is no level before

    void Load(const std::vector<std::string>& files, int blockSize) {
        for (const std::string& file : files)
            if (auto table = TxResource::Load<TextAsset>(file)) Read(file, table->text, blockSize);
    }

    void Read(std::string_view file, std::string_view table, int blockSize) {
        for (const LevelRow& row : LevelRow::AllOf(table))
            Add([&] { return Level::From(row); }, blockSize, fmt::format("{}:{}", file, row.line));
    }

    /// For tables of another form; `place` is where the log says that it stands.
    void Add(const std::function<Level()>& read, int blockSize, std::string_view place) {
        try {
            Level level = read();
            level.Try(blockSize);
            levels.push_back(level);
        } catch (const std::exception& error) {
            LogError("{}: this level can't be played: {}", place, error.what());
            levels.push_back(At(Count()));
        }
    }

    /// From 0; beyond the table its last one.
    Level At(int level) const { return levels.empty() ? standIn : levels[std::min(level, Count() - 1)]; }
    int Count() const { return int(levels.size()); }

private:
    Level standIn;
    std::vector<Level> levels;
};

}  // namespace math_edition
