#pragma once
#include "engine/data/numbers.h"
#include "engine/data/table.h"
#include "engine/data/text.h"
#include <fmt/core.h>

namespace reading {

/// Reads a word list like `ReadRows`, and trims its texts. It also fails where a text is missing: its column, or the
/// end of a line. A faulty cell is told with its line.
template <class Row>
std::vector<Row> ReadNormalizedRows(std::string_view text, std::initializer_list<Column<Row>> columns) {
    auto lines = StrictCells(text);
    for (const Column<Row>& column : columns) {
        bool isText = std::holds_alternative<std::string Row::*>(column.member);
        size_t place = std::ranges::find(lines[0], column.name) - lines[0].begin();
        for (size_t i = 1; i < lines.size(); i++) {
            bool isThere = place < std::min(lines[0].size(), lines[i].size());
            if (isText && !isThere)
                throw TableError(fmt::format("line {}: '{}' is missing", LineOf(text, int(i) - 1), column.name));
            if (!isText && isThere && !Trim(lines[i][place]).empty() && !ReadInt(lines[i][place]))
                throw TableError(
                    fmt::format("line {}: '{}' is no whole number", LineOf(text, int(i) - 1), lines[i][place]));
        }
    }

    std::vector<Row> rows = ReadRows(text, columns);
    for (const Column<Row>& column : columns)
        if (auto* member = std::get_if<std::string Row::*>(&column.member))
            for (Row& row : rows) row.** member = Trim(row.**member);
    return rows;
}

/// One record for each row of the text; what `make` throws is told with the row's line.
template <class Row, class Make> auto MakeOfRows(std::string_view text, const std::vector<Row>& rows, Make make) {
    std::vector<decltype(make(rows[0]))> records;
    for (const Row& row : rows) {
        try {
            records.push_back(make(row));
        } catch (const std::invalid_argument& fault) {
            throw TableError(fmt::format("line {}: {}", LineOf(text, int(records.size())), fault.what()));
        }
    }
    return records;
}

/// A word with its middle in the colour of what is to be learned.
inline std::string HighlightWord(std::string_view prefix, std::string_view stem, std::string_view suffix) {
    return fmt::format("{}<color=#458292>{}</color>{}", prefix, stem, suffix);
}

}  // namespace reading
