/*
 * Turns ids into the words shown, from a table split at semicolons: column 0 holds the ids, each
 * further column a language. Began reads the table built into the app, settles the language and
 * starts a task that may put a downloaded table in its place. GetStringForId finds the row, takes
 * the fallback column if the cell is blank, and fills in the names. The language index is also the
 * column index, so the order of the columns must not change.
 */
#include "app/texts/texts.h"
#include "app/neighbours.h"
#include "app/settings/build_settings.h"
#include "app/settings/file_server.h"
#include "engine/assets/assets.h"
#include "engine/data/text.h"
#include "engine/drawing/text_layout.h"
#include "engine/log.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include <SDL_locale.h>

COMPONENT(LocManTextManager)

static const char* const prefixes[] = {"de", "en", "fi", "ua"};

/// The language that the device speaks, else English.
static int DeviceLanguage() {
    SDL_Locale* locales = SDL_GetPreferredLocales();
    // SDL may return null, and its list begins with the preferred language. Only that first entry
    // counts: French before German gives English. The string is copied because the list is freed
    // next.
    std::string language = locales && locales->language ? locales->language : "";
    SDL_free(locales);
    // The standard code for Ukrainian is "uk", while the app's own prefix is "ua".
    return language == "de" ? 1 : language == "fi" ? 3 : language == "uk" ? 4 : 2;
}

void LocManTextManager::Began() {
    ReadLanguageFile();
    int stored = Preferences().Int("lang");
    // Languages count from 1, so a stored 0 or 7 is no choice, and the device decides.
    currentLanguageIndex = stored >= 1 && stored <= int(std::size(prefixes)) ? stored : DeviceLanguage();
    // Written back at once, so later starts keep this language even if the device's changes.
    Preferences().Set("lang", currentLanguageIndex);
    Preferences().Save();
    Start(LoadAndOrDownloadUpdatedLanguage());
}

std::string LocManTextManager::GetLanguagePrefixForId(int index) {
    // Index 3 gives prefixes[2], "fi". Index 1 and everything outside 2 to 4 give "de".
    return prefixes[index < 2 || index > 4 ? 0 : index - 1];
}

std::string LocManTextManager::GetCurrentLanguagePrefix() const {
    bool hasColumn = currentLanguageIndex >= 0 && currentLanguageIndex < int(table.header.size());
    return hasColumn && !table.header[currentLanguageIndex].empty() ? table.header[currentLanguageIndex]
                                                                    : fallbackLanguageShortPrefix();
}

// ---- the table

static std::vector<std::string> Rows(const std::string& text, std::string_view end) {
    std::vector<std::string> rows;
    for (size_t from = 0; from < text.size();) {
        // When no further line end is found, the minimum cuts npos down to the text's size, so the
        // last line needs no line end.
        size_t to = std::min(text.find(end, from), text.size());
        if (to > from) rows.push_back(text.substr(from, to - from));
        from = to + end.size();
    }
    return rows;
}

/// Cells that are empty are no cells: what follows them moves a column to the left.
LocManTextManager::Table LocManTextManager::ReadTable(const std::vector<std::string>& lines) {
    Table table;
    for (const std::string& line : lines) {
        auto cells = Split(line, ';', EmptyParts::Drop);
        // The first line becomes the header. Lines after it that begin with "///" are remarks and
        // are left out.
        if (table.header.empty()) table.header = std::move(cells);
        else if (!line.starts_with("///")) {
            // Gives each row the header's width, so a column that exists in the header can be read
            // in every row. Short rows get empty cells at the end.
            cells.resize(table.header.size());
            // A cell can't hold a real line break, so the file writes it as a backslash and an n.
            for (std::string& cell : cells) cell = Replace(cell, "\\n", "\n");
            table.rows.emplace(cells.front(), cells);  // the first of an id wins
        }
    }
    return table;
}

void LocManTextManager::ReadLanguageFile() {
    std::vector<std::string> lines = Rows(alternativeLanguageFile, "\r\n");
    if (alternativeLanguageFile.empty()) {
        auto builtIn = Assets::Find<TextAsset>("localization");
        if (!builtIn) return;
        lines = Rows(builtIn->text, "\r\n");
        // A file that ends its lines with "\n" alone comes out of the first cut as one single row,
        // so it is cut again.
        if (lines.size() == 1) lines = Rows(builtIn->text, "\n");
    }
    table = ReadTable(lines);
}

/// A download may have broken off: it has to bring every text that the app is built with.
bool LocManTextManager::CanReplace(const std::string& newTexts) const {
    Table theirs = ReadTable(Rows(newTexts, "\r\n"));
    // The headers must match cell by cell, because languages are found by column. More ids are
    // welcome: a table with 1, 2 and 3 can replace one with 1 and 2, but not the other way round.
    return theirs.header == table.header &&
           std::ranges::all_of(table.rows, [&](auto& row) { return theirs.rows.contains(row.first); });
}

Task LocManTextManager::LoadAndOrDownloadUpdatedLanguage() {
    const VelmorSettings* settings = VelmorSettings::instance();
    if (!settings) co_return;
    std::string folder = "app/language_replacements/" + settings->version().ToString() + "/";
    auto name = co_await FileServer::ReadFromStorage(folder + "info.txt");
    // The name becomes part of a local path below, and a separator or ".." could lead out of the
    // folder.
    if (!name || name->empty() || name->find_first_of("/\\") != name->npos || name->find("..") != name->npos) co_return;
    try {
        auto localPath = PersistentFolder() / "languagefiles";
        auto newTexts = ReadFile(localPath / *name);
        // A copy kept from an earlier start saves the download, but has to pass the same test as a
        // fresh one.
        if (!newTexts || !CanReplace(*newTexts)) {
            newTexts = co_await FileServer::ReadFromStorage(folder + *name);
            if (!newTexts || !CanReplace(*newTexts)) co_return;
            // Written before the table is exchanged: if this throws, the texts in use stay as they
            // are.
            WriteFile(localPath / *name, *newTexts);
            WriteFile(localPath / "info.txt", *name);
        }
        alternativeLanguageFile = std::move(*newTexts);
        ReadLanguageFile();
    } catch (const FileError& error) {
        LogWarning("The new texts can't be kept, the old ones stay: {}", error.what());
    }
}

// ---- looking up

std::string LocManTextManager::GetStringForId(std::string_view id) {
    if (id.empty()) {
        LogError("LocManTextManager -> GetStringForId -> id is empty! -> ");
        return "";
    }
    // TextOf reads its column without a check of its own and relies on this one. With no table
    // loaded the header has 0 cells, so the answer is empty.
    if (int(table.header.size()) <= currentLanguageIndex) {
        LogWarning("LocManTextManager -> languageContent is defective! Probably not initialized (EDITOR?)");
        return "";
    }
    std::string text = WithNames(TextOf(id));
    return Trim(text).empty() ? "text missing" : text;
}

std::string LocManTextManager::TextOf(std::string_view id) const {
    std::string trimmed = Trim(id);
    auto row = table.rows.find(trimmed.starts_with('#') ? std::string_view(trimmed).substr(1) : id);
    // GetStringForId turns this empty answer into "text missing".
    if (row == table.rows.end()) return "";
    const std::string& text = row->second[currentLanguageIndex];
    bool hasFallback = fallbackLanguageId < int(table.header.size());
    return Trim(text).empty() && hasFallback ? row->second[fallbackLanguageId] : text;
}

/// Texts speak of the child and of the edition.
std::string LocManTextManager::WithNames(std::string text) const {
    // Most of the work can be skipped without a bracket, since each placeholder begins with one.
    if (text.find('[') == text.npos) return text;
    std::optional<std::string> child = neighbours.childName();
    // Without a child, text 325 stands in for the name. TextOf fetches it without filling in
    // names, so this can't call itself in a circle.
    std::string name = child ? TagsAsWords(*child) : TextOf("325");
    // "Anna" becomes "Annas", while "Jonas" stays as it is.
    text = Replace(text, "[NAME_S]", name.ends_with('s') ? name : name + "s");
    text = Replace(text, "[NAME]", name);
    return Replace(text, "[PRODUKT]", TxGameModuleManager::Name());
}
