#pragma once
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// A table kept as text: the first line names the columns, each further line is a row.
class TextTable {
public:
    /// Cells are split at ";" and kept as they stand, blanks included.
    static TextTable Semicolons(std::string_view text);

    int RowCount() const { return int(rows.size()); }
    const std::vector<std::string>& Columns() const { return columns; }
    const std::vector<std::string>& Row(int row) const { return rows.at(row); }

    /// Empty where the row is too short or the table has no such column.
    const std::string& Text(int row, std::string_view column) const;
    int Int(int row, std::string_view column, int otherwise = 0) const;
    /// A list inside a cell, split at ",". An empty cell is a list with one empty entry.
    std::vector<std::string> List(int row, std::string_view column) const;

private:
    int ColumnIndex(std::string_view column) const;

    std::vector<std::string> columns;
    std::vector<std::vector<std::string>> rows;
};

/// Where a row stands in the text of its table, empty lines counted.
int LineOf(std::string_view table, int row);

class TableError : public std::runtime_error {
    using runtime_error::runtime_error;
};

/// Which column fills which member of a row.
template <class Row> struct Column {
    std::string_view name;
    std::variant<int Row::*, std::string Row::*> member;
};

/// Reads a table as records, strictly: a number cell with a letter in it, or a column that is there twice, makes the
/// whole table fail with a TableError. A blank number is 0; texts keep their blanks; lines may be short.
///     auto words = ReadRows<Word>(text, {{"item_items", &Word::name}, {"itemLevel", &Word::level}});
template <class Row> std::vector<Row> ReadRows(std::string_view text, std::initializer_list<Column<Row>> columns);

/// The numbers of a text like "0.5;1.25;3", in ascending order. What is no number is left out.
std::vector<float> SortedNumbers(std::string_view text);

/// The cells of all lines, the header first, after the checks that concern the whole table.
std::vector<std::vector<std::string>> StrictCells(std::string_view text);
int StrictNumber(const std::string& cell);

template <class Row> std::vector<Row> ReadRows(std::string_view text, std::initializer_list<Column<Row>> columns) {
    auto lines = StrictCells(text);
    std::vector<Row> rows(lines.size() - 1);
    for (auto& column : columns)
        for (size_t place = 0; place < lines[0].size(); place++) {
            if (lines[0][place] != column.name) continue;
            for (size_t i = 0; i < rows.size(); i++) {
                auto& cells = lines[i + 1];
                if (place >= cells.size()) continue;
                if (auto* text = std::get_if<std::string Row::*>(&column.member)) rows[i].** text = cells[place];
                else rows[i].*std::get<int Row::*>(column.member) = StrictNumber(cells[place]);
            }
        }
    return rows;
}
