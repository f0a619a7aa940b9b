/*
 * Reads semicolon tables in two ways. `TextTable` is lenient: a missing column or short row gives
 * an empty text and an unreadable number the caller's default. `StrictCells` and `StrictNumber`
 * serve the `ReadRows` template and throw a `TableError` instead. Both ways drop empty lines, so
 * row numbers count filled lines only, and `LineOf` leads from such a number back to the line in
 * the text.
 */
#include "engine/data/table.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include <algorithm>

TextTable TextTable::Semicolons(std::string_view text) {
    TextTable table;
    for (auto& line : Lines(text)) {
        // The first line that isn't empty is the header. It is trimmed as a whole, so blanks
        // beside an inner ";" stay part of the column names.
        if (table.columns.empty()) table.columns = Split(Trim(line), ';');
        else table.rows.push_back(Split(line, ';'));
    }
    return table;
}

int TextTable::ColumnIndex(std::string_view column) const {
    auto found = std::find(columns.begin(), columns.end(), column);
    return found == columns.end() ? -1 : int(found - columns.begin());
}

const std::string& TextTable::Text(int row, std::string_view column) const {
    // Lets a missing cell be returned by reference. A row number out of range still throws, from
    // `at`.
    static const std::string none;
    int index = ColumnIndex(column);
    auto& cells = rows.at(row);
    return index >= 0 && index < int(cells.size()) ? cells[index] : none;
}

int TextTable::Int(int row, std::string_view column, int otherwise) const {
    return ReadInt(Text(row, column)).value_or(otherwise);
}

std::vector<std::string> TextTable::List(int row, std::string_view column) const {
    return Split(Text(row, column), ',');
}

int LineOf(std::string_view table, int row) {
    int line = 0, filled = 0;
    for (const std::string& each : Split(table, '\n')) {
        line++;
        filled += int(Lines(each).size());
        if (filled > row + 1) break;
    }
    return line;
}

std::vector<std::vector<std::string>> StrictCells(std::string_view text) {
    // Only line feeds end a line here; a carriage return elsewhere is part of its cell.
    std::vector<std::vector<std::string>> lines;
    for (std::string_view line : Split(Replace(text, "\r\n", "\n"), '\n', EmptyParts::Drop))
        lines.push_back(Split(line, ';'));
    if (lines.empty()) throw TableError("the table has no header line");

    auto names = lines.front();
    // Blank names go only from this sorted copy, so several unnamed columns are allowed; the
    // returned header keeps them, and with them the places of the cells.
    std::erase_if(names, [](auto& name) { return Trim(name).empty(); });
    std::sort(names.begin(), names.end());
    if (names.empty()) throw TableError("the table names no column");
    if (auto twice = std::adjacent_find(names.begin(), names.end()); twice != names.end())
        throw TableError("the column '" + *twice + "' is there twice");
    return lines;
}

int StrictNumber(const std::string& cell) {
    // Must come before `ReadInt`, which gives nothing for a blank cell and would lead to the
    // error.
    if (Trim(cell).empty()) return 0;
    if (auto number = ReadInt(cell)) return *number;
    throw TableError("'" + cell + "' is no whole number");
}

std::vector<float> SortedNumbers(std::string_view text) {
    std::vector<float> numbers;
    for (auto& part : Split(text, ';'))
        if (auto number = ReadFloat(part)) numbers.push_back(*number);
    std::sort(numbers.begin(), numbers.end());
    return numbers;
}
