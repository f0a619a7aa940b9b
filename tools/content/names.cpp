/*
 * Finds names in made scenes and templates that lead nowhere. First the names of all products and
 * the ids of the text table are collected, in lower case except for the text ids. Then each scene
 * and template is scanned as plain text for quoted strings, and every value is tested together
 * with its key, which decides what kind of name it is. The made files, and the text table if there
 * is one, must therefore be written before.
 */
#include "names.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>
#include <sstream>

namespace {

std::string Lower(std::string text) {
    for (char& c : text) c = char(std::tolower((unsigned char)c));
    return text;
}

/// All that can be called by name; upper and lower case are the same.
class Names {
public:
    Names(const fs::path& made, const std::vector<Product>& products) {
        // Files of the bundle "files" can be called by path without the bundle and the ending:
        // "files/tx/sea.png" is known as "tx/sea".
        for (auto& product : products) {
            for (auto& file : product.files)
                if (file.starts_with("files/"))
                    names.insert(Lower(fs::path(file.substr(6)).replace_extension().string()));
            for (auto& asset : product.assets) {
                std::string name = Lower(asset.at("name").as_string().c_str());
                if (asset.at("type") == "template") templates.insert(fs::path(name).filename().string());
                // An underscore before the last two characters marks a language, so "sea_de" can
                // be called as "sea" as well as by its full name.
                if (name.size() > 3 && name[name.size() - 3] == '_')
                    names.insert(name.substr(0, name.size() - 3));  // sea_de
                names.insert(name);
            }
        }
        if (!fs::exists(made / "texts/localization.csv")) return;
        std::istringstream table(ReadFile(made / "texts/localization.csv"));
        // The id is what stands before the first semicolon: "412;Yes" gives "412", which a scene
        // calls as "#412".
        for (std::string row; std::getline(table, row);) texts.insert(row.substr(0, row.find(';')));
    }

    // Templates are compared by the last part of their path alone. A "#" means a text id only
    // under a key that ends in "text" or "Text". Of the other values only those with one of the
    // three path beginnings are tested, and a path that ends in "/" passes as a folder; everything
    // else counts as ordinary text.
    bool Has(std::string_view key, const std::string& value) const {
        if (key == "template") return templates.contains(fs::path(Lower(value)).filename().string());
        if (value.starts_with("#") && (key.ends_with("text") || key.ends_with("Text")))
            return texts.contains(value.substr(1));
        bool isPath = value.starts_with("tx/") || value.starts_with("txr/") || value.starts_with("txs/");
        return !isPath || value.ends_with('/') || names.contains(Lower(value));
    }

private:
    std::set<std::string> names, templates, texts;
};

/// Calls `see` with every text value, the key that it belongs to, and its line.
void ReadValues(const std::string& text, const std::function<void(std::string_view, const std::string&, int)>& see) {
    // The key stays until the next one comes, so in "shows": ["a", "b"] both values are seen with
    // the key "shows".
    std::string key;
    int line = 1;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\n') ++line;
        if (text[i] != '"') continue;
        // A backslash takes the character after it along, so an escaped quote doesn't end the
        // string. The value is passed on as written, with its escapes.
        size_t end = i + 1;
        while (end < text.size() && text[end] != '"') end += text[end] == '\\' ? 2 : 1;
        std::string value = text.substr(i + 1, end - i - 1);
        i = end;
        // A string with a colon after it, even behind spaces or line breaks, is a key; any other
        // is a value.
        size_t next = text.find_first_not_of(" \t\r\n", end + 1);
        if (next != std::string::npos && text[next] == ':') key = value;
        else see(key, value, line);
    }
}

}  // namespace

std::vector<std::string> MissingNames(const fs::path& made, const fs::path& source,
                                      const std::vector<Product>& products) {
    Names names(made, products);
    std::vector<std::string> missing;
    for (auto& product : products)
        for (auto& file : product.files) {
            if (!file.ends_with(".scene") && !file.ends_with(".template")) continue;
            ReadValues(ReadFile(made / file), [&](std::string_view key, const std::string& value, int line) {
                if (!names.Has(key, value))
                    missing.push_back(fmt::format("{}:{}: there is no \"{}\"", (source / file).string(), line, value));
            });
        }
    return missing;
}
