#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

/// Small settings by key, kept in one file of the persistent folder. No passwords or tokens: see credentials.h.
class PreferenceStore {
public:
    /// Each gives `otherwise` when there is no such key or when it holds another kind of value.
    int Int(std::string_view key, int otherwise = 0);
    float Float(std::string_view key, float otherwise = 0);
    std::string Text(std::string_view key, std::string_view otherwise = "");

    void Set(std::string_view key, int value);
    void Set(std::string_view key, float value);
    void Set(std::string_view key, std::string value);
    void Set(std::string_view key, const char* value) { Set(key, std::string(value)); }

    bool Has(std::string_view key);
    void Delete(std::string_view key);
    void DeleteAll();

    /// False: there are some that the disk doesn't give just now. Until it does, only what was set since then is here.
    bool CanBeRead();

    /// Writes the file if something changed; one that can't be read is never written over. Called by who needs it now,
    /// when the program goes to the background, and at its end.
    void Save();

private:
    using AnyValue = std::variant<int, float, std::string>;
    void Load();
    void Read();
    template <class Type> Type Value(std::string_view key, Type otherwise);
    void Put(std::string_view key, AnyValue value);

    std::map<std::string, AnyValue, std::less<>> values;
    std::filesystem::path file;  // where the values came from
    bool changed = false;
    bool isRead = false, isDamaged = false;  // the file
};

PreferenceStore& Preferences();
