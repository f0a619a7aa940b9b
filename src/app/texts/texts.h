#pragma once
#include "app/services.h"
#include <map>
#include <string>
#include <string_view>
#include <vector>

/// Every text that the app shows, by its id, in the language that is set.
class LocManTextManager : public TxSingleton<LocManTextManager> {
public:
    static constexpr ServicePolicy policy{.object = "LocManTextManager"};

    /// In the language that is set, else in English, with the child's name and the product filled in; "text missing"
    /// when there is none. "#325" means the same as "325".
    std::string GetStringForId(std::string_view id);

    int currentLanguageIndex = 2;  // 1 German, 2 English, 3 Finnish, 4 Ukrainian: a column of the table
    int fallbackLanguageId = 2;

    static std::string currentLanguageShortPrefix() { return GetLanguagePrefixForId(instance().currentLanguageIndex); }
    std::string fallbackLanguageShortPrefix() const { return GetLanguagePrefixForId(fallbackLanguageId); }
    static std::string GetLanguagePrefixForId(int index);  // "de", "en", "fi", "ua"
    /// As the table heads the column: the ending of assets in that language.
    std::string GetCurrentLanguagePrefix() const;

    /// Builds the table anew, from a downloaded one if there is any.
    void ReadLanguageFile();
    /// Asks the file server for a newer table of this version of the app.
    Task LoadAndOrDownloadUpdatedLanguage();

private:
    struct Table {
        std::vector<std::string> header;  // heads the ids, then a column for each language
        std::map<std::string, std::vector<std::string>, std::less<>> rows;  // by id
    };

    void Began() override;
    static Table ReadTable(const std::vector<std::string>& lines);
    bool CanReplace(const std::string& newTexts) const;
    std::string TextOf(std::string_view id) const;
    std::string WithNames(std::string text) const;

    Table table;
    std::string alternativeLanguageFile;  // a downloaded table; it is complete

    SCENE_VALUES(LocManTextManager, Component)
};

/// The text of that id.
inline std::string TextOf(std::string_view id) { return LocManTextManager::instance().GetStringForId(id); }
