/// The texts of the screens. The app's reader knows no quotes and drops empty cells, which would move all later
/// languages one column to the left: so every cell must hold something, and none can hold a semicolon. A table
/// elsewhere that begins with the same columns and goes on with others gives its texts, too.
#include "recipes.h"

#include <fmt/format.h>

#include <map>
#include <sstream>

namespace {

// A table in the bundle "texts" must have exactly this first line, elsewhere the first line must
// begin with it. It also heads the table that is written.
constexpr std::string_view header = "id;de;en;fi;ua";
// Words for the messages, in the order of the header. Their number also decides how many cells of
// a row are kept, so a new language needs a change in both constants.
constexpr const char* columns[] = {"id", "German", "English", "Finnish", "Ukrainian"};

// "a;;b" gives "a", "" and "b", and a ';' at the end gives one more empty cell, so that CheckRow
// can notice the gap. An empty row gives one empty cell.
std::vector<std::string> Cells(const std::string& row) {
    std::vector<std::string> cells;
    for (size_t begin = 0, end = 0; end != std::string::npos; begin = end + 1) {
        end = row.find(';', begin);
        cells.push_back(row.substr(begin, end - begin));
    }
    return cells;
}

// `count` is the number of cells in the first line of the same file. Cells after the fifth may be
// missing or empty.
void CheckRow(const Source& source, int line, const std::vector<std::string>& cells, size_t count) {
    if (cells.size() > count)
        throw Fault(source.file, line,
                    fmt::format("{} cells instead of {}: a text can't hold ';'", cells.size(), count));
    // "ok;Ja" stops at i = 2 with "no English cell".
    for (size_t i = 0; i < std::size(columns); ++i)
        if (i >= cells.size() || cells[i].empty())
            throw Fault(source.file, line,
                        fmt::format("no {} cell: a missing translation is written as one blank", columns[i]));
    if (cells[0].starts_with(' ') || cells[0].ends_with(' ') || cells[0].find_first_of("\t#") != std::string::npos)
        throw Fault(source.file, line,
                    fmt::format("the id \"{}\" holds a tab or '#', or a blank at its end", cells[0]));
}

}  // namespace

Items TextTable(const SourceTree& tree) {
    std::string table = fmt::format("{}\r\n", header);
    // From an id to the place where it first stood. It lives outside the loop, so that an id is
    // also found again in another file.
    std::map<std::string, std::string> places;
    for (auto& source : tree.Files()) {
        bool isTexts = source.bundle == "texts";
        if (isTexts && source.ending != ".csv") throw Fault(source.file, 0, "texts are written in .csv files");
        if (source.ending != ".csv") continue;
        std::istringstream text(ReadFile(source.file));
        std::string row;
        // Takes off the '\r', so that the comparison with the header works for both kinds of line
        // ends.
        auto nextRow = [&] {
            bool isThere = bool(std::getline(text, row));
            if (row.ends_with('\r')) row.pop_back();
            return isThere;
        };
        nextRow();
        if (isTexts && row != header) throw Fault(source.file, 1, fmt::format("the first line must be {}", header));
        if (!row.starts_with(header)) continue;
        size_t count = Cells(row).size();
        for (int line = 2; nextRow(); ++line) {
            if (row.empty() || row.starts_with("///")) continue;
            auto cells = Cells(row);
            CheckRow(source, line, cells, count);
            auto [first, isNew] = places.emplace(cells[0], fmt::format("{}:{}", source.path, line));
            if (!isNew)
                throw Fault(source.file, line, fmt::format("the id {} stands in {} already", cells[0], first->second));
            // CheckRow has made sure of the first five cells, so this can only cut off further
            // columns.
            cells.resize(std::size(columns));
            table += fmt::format("{}\r\n", fmt::join(cells, ";"));
        }
    }
    // The digest is taken from the finished table, and the function holds its own copy of it.
    // Without any texts the item still exists, with the header alone.
    return {{"texts/localization.csv", Digest(table), [table](const fs::path& made) {
                 WriteFile(made / "texts/localization.csv", table);
                 return Product{{"texts/localization.csv"},
                                {{{"type", "text"}, {"name", "localization"}, {"file", "localization.csv"}}}};
             }}};
}
