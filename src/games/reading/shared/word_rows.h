#pragma once
#include "engine/data/table.h"
#include "engine/data/text.h"
#include <fmt/core.h>

namespace reading {

/// Reads a word list like `ReadRows`, and trims its texts. It also fails where a text is missing: its column, or the
/// end of a line.
template <class Row>
std::vector<Row> ReadNormalizedRows(std::string_view text, std::initializer_list<Column<Row>> columns) {
    std::vector<Row> rows = ReadRows(text, columns);
    auto lines = StrictCells(text);
    for (const Column<Row>& column : columns) {
        auto* member = std::get_if<std::string Row::*>(&column.member);
        size_t place = std::ranges::find(lines[0], column.name) - lines[0].begin();
        for (size_t i = 0; member && i < rows.size(); i++) {
            if (place >= std::min(lines[0].size(), lines[i + 1].size()))
                throw TableError(fmt::format("line {}: '{}' is missing", i + 2, column.name));
            rows[i].** member = Trim(rows[i].**member);
        }
    }
    return rows;
}

/// One record for each row; what `make` throws is told with the row's line.
template <class Row, class Make> auto MakeOfRows(const std::vector<Row>& rows, Make make) {
    std::vector<decltype(make(rows[0]))> records;
    for (const Row& row : rows) {
        try {
            records.push_back(make(row));
        } catch (const std::invalid_argument& fault) {
            throw TableError(fmt::format("line {}: {}", records.size() + 2, fault.what()));
        }
    }
    return records;
}

/// A word with its middle in the colour of what is to be learned.
inline std::string HighlightWord(std::string_view prefix, std::string_view stem, std::string_view suffix) {
    return fmt::format("{}<color=#458292>{}</color>{}", prefix, stem, suffix);
}

}  // namespace reading
