/// The texts of the screens. The app's reader knows no quotes and drops empty cells, which would move all later
/// languages one column to the left: so every cell must hold something, and none can hold a semicolon.
#include "recipes.h"

#include <fmt/format.h>

#include <map>
#include <sstream>

namespace {

constexpr std::string_view header = "id;de;en;fi;ua";
constexpr const char* columns[] = {"id", "German", "English", "Finnish", "Ukrainian"};

std::vector<std::string> Cells(const std::string& row) {
    std::vector<std::string> cells;
    for (size_t begin = 0, end = 0; end != std::string::npos; begin = end + 1) {
        end = row.find(';', begin);
        cells.push_back(row.substr(begin, end - begin));
    }
    return cells;
}

void CheckRow(const Source& source, int line, const std::vector<std::string>& cells) {
    if (cells.size() > std::size(columns))
        throw Fault(source.file, line, fmt::format("{} cells instead of 5: a text can't hold ';'", cells.size()));
    for (size_t i = 0; i < std::size(columns); ++i)
        if (i >= cells.size() || cells[i].empty())
            throw Fault(source.file, line,
                        fmt::format("no {} cell: a missing translation is written as one blank", columns[i]));
    if (cells[0].find_first_of(" \t#") != std::string::npos)
        throw Fault(source.file, line, fmt::format("the id \"{}\" holds a blank or '#'", cells[0]));
}

} // namespace

Items TextTable(const SourceTree& tree) {
    std::string table = fmt::format("{}\r\n", header);
    std::map<std::string, std::string> places;
    for (auto& source : tree.Files()) {
        if (source.bundle != "texts") continue;
        if (source.ending != ".csv") throw Fault(source.file, 0, "texts are written in .csv files");
        std::istringstream text(ReadFile(source.file));
        std::string row;
        for (int line = 1; std::getline(text, row); ++line) {
            if (row.ends_with('\r')) row.pop_back();
            if (line == 1 && row != header)
                throw Fault(source.file, line, fmt::format("the first line must be {}", header));
            if (line == 1 || row.empty() || row.starts_with("///")) continue;
            auto cells = Cells(row);
            CheckRow(source, line, cells);
            auto [first, isNew] = places.emplace(cells[0], fmt::format("{}:{}", source.path, line));
            if (!isNew)
                throw Fault(source.file, line, fmt::format("the id {} stands in {} already", cells[0], first->second));
            table += row + "\r\n";
        }
    }
    return {{"texts/localization.csv", Digest(table), [table](const fs::path& made) {
                 WriteFile(made / "texts/localization.csv", table);
                 return Product{{"texts/localization.csv"},
                                {{{"type", "text"}, {"name", "localization"}, {"file", "localization.csv"}}}};
             }}};
}
