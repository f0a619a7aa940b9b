/*
 * Splits a table into rows with their line numbers and reads cells as numbers. The exceptions
 * thrown here are caught by LevelTable::Add, which logs the row's place.
 */
#include "games/math_edition/shared/level_table.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"

namespace math_edition {

std::vector<LevelRow> LevelRow::AllOf(std::string_view table) {
    std::vector<LevelRow> rows;
    int line = 0;
    for (const std::string& between : Split(table, '\n')) {
        // Counts empty lines too, although they make no row, so the logged number matches the
        // file.
        line++;
        for (const std::string& text : Split(between, '\r', EmptyParts::Drop)) {
            LevelRow& row = rows.emplace_back();
            row.line = line;
            row.cells = Split(text, ';');
        }
    }
    if (!rows.empty()) rows.erase(rows.begin());
    return rows;
}

const std::string& LevelRow::Text(int cell) const {
    if (cell >= int(cells.size())) throw std::runtime_error(fmt::format("it has only {} cells", cells.size()));
    return cells[cell];
}

int LevelRow::Int(int cell) const {
    if (auto number = ReadInt(Text(cell))) return *number;
    throw std::runtime_error(fmt::format("'{}' is no whole number", Text(cell)));
}

// Unreadable text gives 0, but a missing cell still throws in Text.
float LevelRow::Float(int cell) const { return ReadFloat(Text(cell)).value_or(0); }

}  // namespace math_edition
