/*
 * Checks how texts are found by id in a semicolon-separated table, how a first start picks its
 * language, how scene objects get their words, and how a table from the file server replaces the
 * built-in one. The cases fill `test.texts` before `Open` and then ask the manager behind
 * `Texts()`. That manager, `LANG` and `neighbours` are global, so a case sets what it depends on
 * before it checks.
 */
#include "../service/running_service.h"
#include "app/neighbours.h"
#include "app/settings/build_settings.h"
#include "app/texts/text_asset.h"
#include "app/texts/texts.h"
#include "app_test.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"
#include "engine/net/http.h"

static auto& Texts() { return LocManTextManager::instance(); }

TEST_CASE("a text by its id: language, fallback, names, line breaks") {
    AppTest test;
    // A cell holding just a space keeps its column and falls back to English. The empty cell in
    // row 3 is dropped, so the rest moves one column to the left: language 1 gets " one to the
    // left", 3 gets "three", and 4 finds no cell and falls back to the English "two". The second
    // row 1 must not replace the first.
    test.texts = "id;DE;EN;FI;UA\r\n"
                 "/// a comment;x\r\n\r\n"
                 "1;eins;one;yksi;odyn\r\n"
                 "2;zwei; ; ;dva\r\n"
                 "3;; one to the left;two;three\r\n"
                 "4;a\\nb;[NAME_S] [PRODUKT];[NAME]\r\n"
                 "1;later;later;later;later\r\n"
                 "325;Kind;child;lapsi;dytyna\r\n";
    test.Open();
    // Spaces are tolerated around an id with `#`, but not around a bare one. Text 325 stands in
    // for the child's name; language 4 has no cell in row 4, so it gets the English sentence with
    // its own word, "dytynas Ravolin".
    struct {
        int language;
        std::string id, text;
    } cases[] = {
        {1, "1", "eins"},          {2, "1", "one"},
        {3, "1", "yksi"},          {4, "1", "odyn"},
        {1, "#1", "eins"},         {1, " #1 ", "eins"},
        {1, " 1", "text missing"}, {1, "99", "text missing"},
        {3, "2", "text missing"},  // English is blank, too
        {4, "2", "dva"},           {1, "3", " one to the left"},
        {3, "3", "three"},         {4, "3", "two"},
        {1, "4", "a\nb"},          {2, "4", "childs Ravolin"},
        {3, "4", "lapsi"},         {4, "4", "dytynas Ravolin"},
    };
    for (auto& each : cases) {
        CAPTURE(each.language);
        CAPTURE(each.id);
        Texts().currentLanguageIndex = each.language;
        CHECK(Texts().GetStringForId(each.id) == each.text);
    }
    Texts().currentLanguageIndex = 2;
    // `childName` is replaced globally, so the copy is needed to put it back. A name that ends in
    // s gets no second one.
    const Neighbours usual = neighbours;
    for (auto [name, text] : {std::pair("Mia", "Mias Ravolin"), std::pair("Lars", "Lars Ravolin")}) {
        neighbours.childName = [name] { return name; };
        CHECK(Texts().GetStringForId("4") == text);
    }
    neighbours = usual;
    CHECK(Texts().GetCurrentLanguagePrefix() == "EN");
}

TEST_CASE("the first start speaks the device's language and remembers it") {
    std::string before = getenv("LANG") ? getenv("LANG") : "";
    struct {
        const char* device;
        int language;
        // A stored 4 beats the device's "C", while -1 and 5 lie outside the languages 1 to 4 and
        // count as nothing stored.
        std::optional<int> stored = {};
    } cases[] = {{"de_AT.UTF-8", 1}, {"fi_FI", 3}, {"uk_UA", 4},     {"fr_FR", 2},
                 {"C", 2},           {"C", 4, 4},  {"fi_FI", 3, -1}, {"C", 2, 5}};
    for (auto& each : cases) {
        CAPTURE(each.device);
        AppTest test;
        test.Open();
        // The preference and `LANG` change after `Open`, so the checks hold only if the language
        // is settled when the index is read. The choice is stored, too, in place of an invalid
        // one.
        Preferences().Delete("lang");
        if (each.stored) Preferences().Set("lang", *each.stored);
        setenv("LANG", each.device, true);
        CHECK(Texts().currentLanguageIndex == each.language);
        CHECK(Preferences().Int("lang") == each.language);
    }
    setenv("LANG", before.c_str(), true);
}

TEST_CASE("scene texts show the words of their id, also when the language changes") {
    AppTest test;
    test.texts += "1;eins;one\n2;zwei;two\n3;drei;three\n";
    test.Open();
    TxGameModuleManager::gameModule(VelmorSettings::GameModule::Sipuna);
    // In c the id of its own wins over `#1`. The hidden d keeps its raw `#3` until it is shown. A
    // replacer acts only for the current game, here Sipuna, so "math" stays with id 1 and
    // "reading" gets 2.
    test.Load("texts", R"({ "objects": [
        { "name": "a", "Text": { "text": "#1" } }, { "name": "b", "Text": { "text": "as it is" } },
        { "name": "c", "Text": { "text": "#1" }, "LocManTextAsset": { "optionalTextId": "2" } },
        { "name": "d", "active": false, "Text": { "text": "#3" } },
        { "name": "math", "Text": {}, "LocManTextAsset": { "optionalTextId": "1" },
          "LocManTextAssetIdReplacer": { "replacementFor": "Ravolin", "replacementId": "2" } },
        { "name": "reading", "Text": {}, "LocManTextAsset": { "optionalTextId": "1" },
          "LocManTextAssetIdReplacer": { "replacementFor": "Sipuna", "replacementId": "2" } },
        { "name": "list", "Canvas": {}, "children": [ { "name": "e", "DropDown": { "options": ["#1", "x"] }, "LocManTextAsset": {} } ] } ] })");
    auto words = [&] {
        std::string all;
        for (const char* name : {"a", "b", "c", "d"}) all += test.Find<Text>(name).Words() + " ";
        return all;
    };
    CHECK(words() == "eins as it is zwei #3 ");
    CHECK(test.Find<Text>("math").Words() == "eins");
    CHECK(test.Find<Text>("reading").Words() == "zwei");
    CHECK(test.Find<DropDown>("e").options == std::vector<std::string>{"eins", "x"});

    test.Find<Text>("a").Words("#3");  // by somebody's `Started`
    test.Frame(2);
    CHECK(words() == "drei as it is zwei #3 ");

    Texts().currentLanguageIndex = 2;
    // A new language reaches a text when its object is shown again. By now a holds "drei", so it
    // must have remembered id 3 to become "three".
    for (const char* name : {"a", "b", "c", "d"}) {
        test.Find(name).Hide();
        test.Find(name).Show();
    }
    CHECK(words() == "three as it is two three ");
}

TEST_CASE("the file server can replace all texts, which are kept for the next start") {
    RunningService service;
    std::string files = service.folder / "files/app/language_replacements/1.0.0/";
    // Plays one start of the app. The device folder stays the same between starts and carries a
    // downloaded table over. The built-in text is there at once, a replacement only after the
    // request, hence the wait before `check`.
    auto start = [&](auto check) {
        AppTest test;
        test.texts += "1;eins;one\n";
        test.Open();
        SetPersistentFolder(service.folder / "device");
        Preferences().Set("lang", 1);
        VelmorSettings::Use(service.SettingsFile());
        CHECK(Texts().GetStringForId("1") == "eins");
        test.Until([] { return !Http::IsUnderWay(); });
        test.Run(0.5f);
        check(Texts().GetStringForId("1"));
        VelmorSettings::Use("");
    };
    start([](std::string text) { CHECK(text == "eins"); });

    WriteFile(files + "info.txt", "new.csv");
    // Nothing at all, a header alone, no table, too few columns: both the server's and the
    // device's copy are broken, so neither may be used.
    for (auto broken : {"", "id;de;en;fi;ua\r\n", "<html>", "id;de\r\n1;neu\r\n"}) {
        WriteFile(files + "new.csv", broken);
        WriteFile(service.folder / "device/languagefiles/new.csv", broken);
        start([](std::string text) { CHECK(text == "eins"); });
    }
    WriteFile(files + "new.csv", "id;de;en;fi;ua\r\n1;neu;new\r\n");
    start([](std::string text) { CHECK(text == "neu"); });
    CHECK(ReadFile(service.folder / "device/languagefiles/new.csv"));

    // `info.txt` still names the file, so the copy on the device has to serve.
    DeleteFile(files + "new.csv");
    start([](std::string text) { CHECK(text == "neu"); });

    // This file does exist, so "eins" shows that a name with a folder in it is refused, not merely
    // not found.
    WriteFile(files + "below/new.csv", "id;de;en;fi;ua\r\n1;neu;new\r\n");
    for (auto elsewhere : {"../new.csv", "below/new.csv"}) {
        WriteFile(files + "info.txt", elsewhere);
        start([](std::string text) { CHECK(text == "eins"); });
    }
}
