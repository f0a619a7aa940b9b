/*
 * Holds settings in memory and mirrors them in a JSON file. Getters and setters go through Load,
 * which reads the file at first use and starts over when the folder has changed. Setters only mark
 * the store as changed; Save then writes the whole map. `isRead` tells whether the disk has
 * answered, `isDamaged` whether its answer was unusable.
 */
#include "engine/storage/preferences.h"
#include "engine/data/json.h"
#include "engine/log.h"
#include "engine/storage/files.h"

PreferenceStore& Preferences() {
    static PreferenceStore shared;
    return shared;
}

/// Begins anew when the persistent folder is another one.
void PreferenceStore::Load() {
    auto current = PersistentFolder() / "preferences.json";
    if (file != current) {
        file = current;
        // Unsaved changes are dropped too, so Save has to come before the first use in another
        // folder.
        values.clear();
        changed = isRead = isDamaged = false;
    }
    if (!isRead) Read();
}

/// Tries again at each use as long as the disk fails. What was set meanwhile stays.
void PreferenceStore::Read() {
    try {
        auto text = ReadFile(file);
        // A missing or damaged file counts as read; only a FileError skips this line and lets Load
        // try again.
        isRead = true;
        if (!text) return;
        auto json = ParseJson(*text);
        if (!json.is_object()) throw JsonError("it holds no keys");
        for (auto& [key, value] : json.get_object()) {
            // `emplace` leaves a key alone that was set while the disk failed. The kind follows
            // the JSON: 2.0 becomes a float, 2 an int.
            if (value.is_string()) values.emplace(key, std::string(value.get_string()));
            else if (value.is_double()) values.emplace(key, float(value.get_double()));
            else if (value.is_int64()) values.emplace(key, int(value.get_int64()));
        }
    } catch (const FileError&) {  // told when something is to be saved
    } catch (const std::exception& error) {
        isDamaged = true;
        LogError("The preferences can't be read and start anew: {}", error.what());
    }
}

bool PreferenceStore::CanBeRead() {
    Load();
    return isRead;
}

int PreferenceStore::Int(std::string_view key, int otherwise) { return Value<int>(key, otherwise); }
float PreferenceStore::Float(std::string_view key, float otherwise) { return Value<float>(key, otherwise); }
std::string PreferenceStore::Text(std::string_view key, std::string_view otherwise) {
    return Value<std::string>(key, std::string(otherwise));
}

template <class Type> Type PreferenceStore::Value(std::string_view key, Type otherwise) {
    Load();
    auto found = values.find(key);
    // Kinds aren't converted: a stored int 1, asked for as a float, gives `otherwise`.
    auto* value = found == values.end() ? nullptr : std::get_if<Type>(&found->second);
    return value ? *value : otherwise;
}

void PreferenceStore::Set(std::string_view key, int value) { Put(key, value); }
void PreferenceStore::Set(std::string_view key, float value) { Put(key, value); }
void PreferenceStore::Set(std::string_view key, std::string value) { Put(key, std::move(value)); }

void PreferenceStore::Put(std::string_view key, AnyValue value) {
    Load();
    auto& present = values[std::string(key)];
    changed |= present != value;
    present = std::move(value);
}

bool PreferenceStore::Has(std::string_view key) {
    Load();
    return values.find(key) != values.end();
}

void PreferenceStore::Delete(std::string_view key) {
    Load();
    auto found = values.find(key);
    if (found == values.end()) return;
    values.erase(found);
    changed = true;
}

void PreferenceStore::DeleteAll() {
    Load();
    values.clear();
    // Counting as read keeps a later Read from bringing the old values back.
    changed = isRead = true;  // nothing of the file is wanted any more
}

void PreferenceStore::Save() {
    if (!changed) return;
    // A last try, so that the old values join the new ones before the file is replaced.
    if (!isRead) Read();
    std::string text;
    for (auto& [key, value] : values) {
        text += (text.empty() ? "{\n  " : ",\n  ") + QuotedJson(key) + ": ";
        if (auto* number = std::get_if<float>(&value)) {
            // "2" becomes "2.0", or the next Read would make it an int and Float would no longer
            // find it.
            std::string digits = JsonNumber(*number);
            // A fraction tells a float from a whole number.
            text += digits.find_first_of(".en") == digits.npos ? digits + ".0" : digits;
        } else if (auto* whole = std::get_if<int>(&value)) text += std::to_string(*whole);
        else text += QuotedJson(std::get<std::string>(value));
    }
    text += text.empty() ? "{}\n" : "\n}\n";
    try {
        if (!isRead) throw FileError("the disk doesn't give what they were");
        // If this throws, nothing is written and both flags stay for the next Save. Once it is
        // moved, a failed write doesn't move it again.
        if (isDamaged) SetAside(file);
        isDamaged = false;
        WriteFile(file, text, Readers::OnlyUser);
        changed = false;
    } catch (const std::exception& error) {
        LogError("The preferences could not be saved: {}", error.what());
    }
}
