#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A table kept as text: the first line names the columns, each further line is a row.
class TextTable {
public:
    /// Cells are split at ";" and kept as they stand, blanks included.
    static TextTable Semicolons(std::string_view text);
    /// Cells are split at tabs; empty ones are dropped, so that columns may be lined up with several tabs.
    static TextTable Tabs(std::string_view text);

    int RowCount() const { return static_cast<int>(m_rows.size()); }
    const std::vector<std::string>& Columns() const { return m_columns; }
    const std::vector<std::string>& Row(int row) const { return m_rows.at(row); }
    bool HasColumn(std::string_view column) const { return ColumnIndex(column) >= 0; }

    /// Empty where the row is too short or the table has no such column.
    const std::string& Text(int row, std::string_view column) const;
    int Int(int row, std::string_view column, int otherwise = 0) const;
    float Float(int row, std::string_view column, float otherwise = 0) const;
    /// A list inside a cell, split at ",". An empty cell is a list with one empty entry.
    std::vector<std::string> List(int row, std::string_view column) const;

private:
    int ColumnIndex(std::string_view column) const;

    std::vector<std::string> m_columns;
    std::vector<std::vector<std::string>> m_rows;
};

/// The numbers of a text like "0.5;1.25;3", in ascending order. What is no number is left out.
std::vector<float> SortedNumbers(std::string_view text);
