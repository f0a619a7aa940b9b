/*
 * Sums up a table of quoted cells, separated by semicolons, whose first line names the columns.
 * Measure splits it into lines and cells, finds the cells by column name, skips rows that aren't
 * scored and counts the rest. An empty table gives a Measured without values.
 */
#include "measured.h"
#include <algorithm>
#include <vector>

// A separator at the end adds no empty part, so a final newline makes no row.
static std::vector<std::string> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    while (!text.empty()) {
        std::size_t end = std::min(text.find(separator), text.size());
        parts.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + separator.size(), text.size()));
    }
    return parts;
}

/// Each stands in quotes.
static std::vector<std::string> Cells(const std::string& line) {
    return line.size() < 2 ? std::vector<std::string>() : Split(line.substr(1, line.size() - 2), "\";\"");
}

Measured Measure(std::string_view table) {
    Measured measured;
    std::vector<std::string> lines = Split(table, "\n");
    if (lines.empty()) return measured;
    std::vector<std::string> columns = Cells(lines[0]);
    std::vector<double> times;
    for (std::size_t line = 1; line < lines.size(); line++) {
        std::vector<std::string> cells = Cells(lines[line]);
        auto cell = [&](std::string_view column) {
            // An absent column gives "", and so does an empty last cell, which Split drops.
            std::size_t index = std::ranges::find(columns, column) - columns.begin();
            return index < std::min(columns.size(), cells.size()) ? cells[index] : "";
        };
        // Set before rows are skipped, so the last row's language stands, scored or not.
        measured.language = cell("language");
        bool isScored = !cell("taskId").starts_with('B') && cell("taskType") != "Dot in Area";
        if (!isScored) continue;
        measured.items++;
        measured.right += cell("responseWasCorrect") == "True";
        if (cell("givenResponse") != "None") times.push_back(std::atof(cell("reactionTimeInMs").c_str()) / 1000);
    }
    std::ranges::sort(times);
    // Of four times this is the mean of [2] and [1]; of five, [2] counts twice.
    if (!times.empty()) measured.medianSeconds = (times[times.size() / 2] + times[(times.size() - 1) / 2]) / 2;
    return measured;
}
