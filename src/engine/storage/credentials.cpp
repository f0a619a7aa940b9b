#include "engine/storage/credentials.h"
#include "engine/data/json.h"
#include "engine/log.h"
#include "engine/storage/files.h"
#include <memory>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

// Nothing in file or key tells of a folder, a user's name or a machine: both can move.
// A login may be a family's only way to its children: nothing that can't be read is ever written over.

Secret::~Secret() {
    text.resize(text.capacity());
    OPENSSL_cleanse(text.data(), text.size());
}

namespace {

using Entries = std::map<std::string, std::string>;

constexpr size_t keySize = 32, nonceSize = 12, tagSize = 16;

std::filesystem::path EntriesFile() { return PersistentFolder() / "credentials"; }

/// It may not be there yet. A damaged one stays as it is and is passed over.
std::filesystem::path KeyFile() {
    for (std::string name = "credentials.key";; name += ".next") {
        auto file = DesktopSettingsFolder("velmor") / name;
        auto key = ReadFile(file);
        if (!key || key->size() == keySize) return file;
    }
}

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), int(count)) != 1)
        throw FileError("no random numbers for a key");
    return bytes;
}

/// AES-256-GCM, both ways. None when the text was made with another key or was changed.
std::optional<std::string> Cipher(bool encrypt, const std::string& text, const std::string& key,
                                  const std::string& nonce, std::string& tag) {
    auto bytes = [](const std::string& of) { return reinterpret_cast<const unsigned char*>(of.data()); };
    std::string result(text.size(), '\0');
    auto* written = reinterpret_cast<unsigned char*>(result.data());
    int length = 0;
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytes(key), bytes(nonce), encrypt);
    EVP_CipherUpdate(cipher.get(), written, &length, bytes(text), int(text.size()));
    if (!encrypt) EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, tagSize, tag.data());
    if (EVP_CipherFinal_ex(cipher.get(), written + length, &length) != 1) return {};
    if (encrypt) EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, tagSize, tag.data());
    return result;
}

/// None when this user's key doesn't open that file's content.
std::optional<Entries> Open(const std::string& file) {
    if (file.size() < nonceSize + tagSize) return {};
    auto key = ReadFile(KeyFile());
    if (!key) return {};
    std::string tag = file.substr(nonceSize, tagSize);
    auto text = Cipher(false, file.substr(nonceSize + tagSize), *key, file.substr(0, nonceSize), tag);
    return text ? FromJson<Entries>(*text) : std::nullopt;
}

Entries ReadEntries() {
    if (auto file = ReadFile(EntriesFile())) {
        if (auto entries = Open(*file)) return *entries;
        LogWarning("The stored logins can't be opened with this user's key; they are set aside until it is back.");
        SetAside(EntriesFile());
    }
    std::error_code noFolder;
    for (auto& file : std::filesystem::directory_iterator(PersistentFolder(), noFolder)) {
        if (file.path().stem() != "credentials" || !file.path().extension().string().starts_with(".old")) continue;
        if (auto entries = Open(ReadFile(file).value_or(""))) {  // its key is back
            std::filesystem::rename(file, EntriesFile());
            return *entries;
        }
    }
    return {};
}

/// The editions have one key, and the first starts of two may need it in the same moment.
std::string NeedKey() {
    if (auto key = ReadFile(KeyFile())) return *key;
    FileLock lock;
    if (!lock.Take(DesktopSettingsFolder("velmor") / "credentials.lock"))
        throw FileError("another program makes the key just now");
    if (auto key = ReadFile(KeyFile())) return *key;
    std::string key = RandomBytes(keySize);
    WriteFile(KeyFile(), key, Readers::OnlyUser);
    return key;
}

void WriteEntries(const Entries& entries) {
    if (entries.empty()) {
        DeleteFile(EntriesFile());
        return;
    }
    std::string nonce = RandomBytes(nonceSize), tag(tagSize, '\0');
    auto text = Cipher(true, ToJson(entries), NeedKey(), nonce, tag);
    WriteFile(EntriesFile(), nonce + tag + text.value(), Readers::OnlyUser);
}

}  // namespace

std::optional<Secret> Credentials::Load(std::string_view name) {
    try {
        auto entries = ReadEntries();
        auto entry = entries.find(std::string(name));
        return entry == entries.end() ? std::nullopt : std::optional(Secret(entry->second));
    } catch (const std::exception& error) {
        throw Unreadable(std::string("The stored login can't be read now: ") + error.what());
    }
}

bool Credentials::Store(std::string_view name, const Secret& secret) {
    try {
        auto entries = ReadEntries();
        entries[std::string(name)] = secret.Reveal();
        WriteEntries(entries);
        return true;
    } catch (const std::exception& error) {
        LogError("The login could not be stored: {}", error.what());
        return false;
    }
}

void Credentials::Delete(std::string_view name) {
    try {
        auto entries = ReadEntries();
        if (entries.erase(std::string(name))) WriteEntries(entries);
    } catch (const std::exception& error) {
        LogError("The login could not be deleted: {}", error.what());
    }
}
