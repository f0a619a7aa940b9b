#include "engine/storage/credentials.h"
#include "engine/data/digest.h"
#include "engine/data/json.h"
#include "engine/log.h"
#include "engine/storage/files.h"
#include <condition_variable>
#include <cstdlib>
#include <functional>
#include <libsecret/secret.h>
#include <memory>
#include <mutex>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <thread>

// Two places, and a rule that keeps them in step: what the file says about a login is newer than what the secret
// service says. The file has an entry only for logins that changed while no service answered; an entry without a text
// means that the login was deleted then. A login that the service got leaves a mark in the folder, so that a silent
// service isn't taken for an empty one.
//
// A login may be a family's only way to its children: nothing that can't be read is ever written over.

Secret::~Secret() {
    text.resize(text.capacity());
    OPENSSL_cleanse(text.data(), text.size());
}

// ---- the secret service of the desktop

namespace {

const SecretSchema schema = {"velmor.login",
                             SECRET_SCHEMA_NONE,
                             {{"folder", SECRET_SCHEMA_ATTRIBUTE_STRING},
                              {"name", SECRET_SCHEMA_ATTRIBUTE_STRING},
                              {nullptr, SECRET_SCHEMA_ATTRIBUTE_STRING}},
                             0,
                             nullptr,
                             nullptr,
                             nullptr,
                             nullptr,
                             nullptr,
                             nullptr,
                             nullptr};

constexpr std::chrono::milliseconds usualPatience{500}, patienceForOwnLogin{3000};

/// False from the moment at which the service was missing or slow: only a login that it has is waited for again.
bool serviceAnswers = true;

bool HasSessionBus() {
    const char* address = std::getenv("DBUS_SESSION_BUS_ADDRESS");
    if (address && *address) return true;
    const char* folder = std::getenv("XDG_RUNTIME_DIR");
    return folder && std::filesystem::exists(std::filesystem::path(folder) / "bus");
}

struct Question {
    std::string folder, name;
    std::optional<std::string> secret;  // to store
    std::function<bool(Question&, SecretService*, GHashTable*, GCancellable*)> ask;

    std::optional<std::string> found;

    std::mutex mutex;
    std::condition_variable answered;
    std::optional<bool> answer;  // false: the service is missing, locked, or refused
};

/// Runs on a thread of its own, since the bus may leave every call without an answer.
void Ask(std::shared_ptr<Question> question, GCancellable* cancellable) {
    SecretService* service = secret_service_get_sync(SECRET_SERVICE_OPEN_SESSION, cancellable, nullptr);
    bool answer = false;
    if (service) {
        GHashTable* attributes = secret_attributes_build(&schema, "folder", question->folder.c_str(), "name",
                                                         question->name.c_str(), nullptr);
        answer = question->ask(*question, service, attributes, cancellable);
        g_hash_table_unref(attributes);
        g_object_unref(service);
    }
    g_object_unref(cancellable);
    std::lock_guard lock(question->mutex);
    question->answer = answer;
    question->answered.notify_one();
}

std::filesystem::path ServiceMark(std::string_view name) {
    return PersistentFolder() / (std::string(name) + ".in_keyring");
}

/// False when no service did it in time.
bool AskService(std::shared_ptr<Question> question, std::string_view name, bool hasLogin = false) {
    auto patience = hasLogin ? patienceForOwnLogin : usualPatience;
    serviceAnswers = (serviceAnswers || hasLogin) && HasSessionBus();
    if (!serviceAnswers) return false;
    question->folder = PersistentFolder().string();
    question->name = name;
    GCancellable* cancellable = g_cancellable_new();
    std::thread(Ask, question, G_CANCELLABLE(g_object_ref(cancellable))).detach();
    std::unique_lock lock(question->mutex);
    question->answered.wait_for(lock, patience, [&] { return question->answer.has_value(); });
    serviceAnswers = question->answer.value_or(false);
    if (!serviceAnswers) g_cancellable_cancel(cancellable);
    g_object_unref(cancellable);
    return serviceAnswers;
}

/// True when the user's keyring is open; nobody is asked for its password in the middle of a game.
bool IsOpen(SecretService* service, GCancellable* cancellable) {
    SecretCollection* keyring = secret_collection_for_alias_sync(service, SECRET_COLLECTION_DEFAULT,
                                                                 SECRET_COLLECTION_NONE, cancellable, nullptr);
    bool isOpen = keyring && !secret_collection_get_locked(keyring);
    g_clear_object(&keyring);
    return isOpen;
}

bool Find(Question& question, SecretService* service, GHashTable* attributes, GCancellable* cancellable) {
    if (!IsOpen(service, cancellable)) return false;
    GError* error = nullptr;
    SecretValue* value = secret_service_lookup_sync(service, &schema, attributes, cancellable, &error);
    if (value) {
        question.found = secret_value_get_text(value);
        secret_value_unref(value);
    }
    bool answered = !error;
    g_clear_error(&error);
    return answered;
}

bool Keep(Question& question, SecretService* service, GHashTable* attributes, GCancellable* cancellable) {
    if (!IsOpen(service, cancellable)) return false;
    SecretValue* value =
        secret_value_new(question.secret->data(), static_cast<gssize>(question.secret->size()), "text/plain");
    bool stored = secret_service_store_sync(service, &schema, attributes, SECRET_COLLECTION_DEFAULT,
                                            "Login of the training app", value, cancellable, nullptr);
    secret_value_unref(value);
    return stored;
}

bool Forget(Question&, SecretService* service, GHashTable* attributes, GCancellable* cancellable) {
    if (!IsOpen(service, cancellable)) return false;
    GError* error = nullptr;
    secret_service_clear_sync(service, &schema, attributes, cancellable, &error);
    bool answered = !error;
    g_clear_error(&error);
    return answered;
}

// ---- the encrypted file

using Entries = std::map<std::string, std::optional<std::string>>;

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

/// None when there is no such file, or this user's key doesn't open it.
std::optional<Entries> Open(const std::filesystem::path& path) {
    auto file = ReadFile(path);
    if (!file || file->size() < nonceSize + tagSize) return {};
    auto key = ReadFile(KeyFile());
    if (!key) return {};
    std::string tag = file->substr(nonceSize, tagSize);
    auto text = Cipher(false, file->substr(nonceSize + tagSize), *key, file->substr(0, nonceSize), tag);
    return text ? FromJson<Entries>(*text) : std::nullopt;
}

void SetEntriesFileAside() {
    if (!std::filesystem::exists(EntriesFile())) return;
    LogWarning("The stored logins can't be opened with this user's key; they are set aside until it is back.");
    SetAside(EntriesFile());
}

Entries ReadEntries() {
    if (auto entries = Open(EntriesFile())) return *entries;
    SetEntriesFileAside();
    std::error_code noFolder;
    for (auto& file : std::filesystem::directory_iterator(PersistentFolder(), noFolder)) {
        if (file.path().stem() != "credentials" || !file.path().extension().string().starts_with(".old")) continue;
        if (auto entries = Open(file)) {  // its key is back
            std::filesystem::rename(file, EntriesFile());
            return *entries;
        }
    }
    return {};
}

void WriteEntries(const Entries& entries) {
    if (entries.empty()) {
        DeleteFile(EntriesFile());
        return;
    }
    auto key = ReadFile(KeyFile());
    if (!key) {
        key = RandomBytes(keySize);
        WriteFile(KeyFile(), *key, Readers::OnlyUser);
    }
    std::string nonce = RandomBytes(nonceSize), tag(tagSize, '\0');
    auto text = Cipher(true, ToJson(entries), *key, nonce, tag);
    WriteFile(EntriesFile(), nonce + tag + text.value(), Readers::OnlyUser);
}

/// Changes the file's entry of a login; "no entry" leaves the word to the secret service.
void SetEntry(std::string_view name, std::optional<std::optional<std::string>> entry) {
    auto entries = ReadEntries();
    auto before = entries;
    if (entry) entries[std::string(name)] = *entry;
    else entries.erase(std::string(name));
    if (entries != before) WriteEntries(entries);
}

std::optional<Secret> LoadFromService(std::string_view name) {
    auto question = std::make_shared<Question>();
    question->ask = Find;
    bool hasLogin = std::filesystem::exists(ServiceMark(name));
    if (!AskService(question, name, hasLogin)) {
        if (hasLogin) throw std::runtime_error("the keyring is locked or doesn't answer");
        return {};
    }
    if (!question->found) return {};
    return Secret(*question->found);
}

}  // namespace

std::optional<Secret> Credentials::Load(std::string_view name) {
    try {
        auto entries = ReadEntries();
        auto entry = entries.find(std::string(name));
        if (entry == entries.end()) return LoadFromService(name);
        if (!entry->second) return {};
        return Secret(*entry->second);
    } catch (const std::exception& error) {
        throw Unreadable(std::string("The stored login can't be read now: ") + error.what());
    }
}

bool Credentials::Store(std::string_view name, const Secret& secret) {
    auto question = std::make_shared<Question>();
    question->secret = secret.Reveal();
    question->ask = Keep;
    bool isKept = AskService(question, name);
    try {
        if (isKept) {
            WriteFile(ServiceMark(name), "", Readers::OnlyUser);
            SetEntry(name, {});
        } else SetEntry(name, std::optional(secret.Reveal()));
        return true;
    } catch (const std::exception& error) {
        LogError("The login could not be stored: {}", error.what());
        return false;
    }
}

void Credentials::Delete(std::string_view name) {
    auto question = std::make_shared<Question>();
    question->ask = Forget;
    bool isForgotten = AskService(question, name);
    DeleteFile(ServiceMark(name));
    try {
        if (isForgotten) SetEntry(name, {});
        else SetEntry(name, std::optional<std::string>());
    } catch (const std::exception& error) {
        LogError("The login could not be deleted: {}", error.what());
    }
}
