/*
 * Keeps files usable while the disk refuses to work. Content that can't be written waits in
 * `unwritten`, and files that can't be removed are noted in `unremoved`; IsAbsent and AllIn heed
 * both, and Read prefers the waiting content. On disk each written file carries a digest, which
 * Read checks and takes off again. Take and TakeNew claim file names through a lock file, so that
 * several runs don't use the same one.
 */
#include "backend/waiting/kept_file.h"
#include "engine/data/digest.h"
#include "engine/log.h"
#include "engine/storage/files.h"
#include <map>
#include <random>
#include <set>

// Holds content as the caller gave it; the digest is added at each attempt to write.
static std::map<std::filesystem::path, std::string> unwritten;
static std::set<std::filesystem::path> unremoved;

// The digest is a member of the object, behind all others. Files of former versions have none.

static std::string SealOf(std::string_view content) { return ",\"digest\":\"" + Sha256Hex(content) + "\"}"; }

// {"a":1} becomes {"a":1,"digest":"..."}, where the digest covers {"a":1 without the closing
// brace. The content must therefore be an object with at least one member.
static std::string Sealed(const std::string& content) {
    std::string open = content.substr(0, content.rfind('}'));
    return open + SealOf(open);
}

static std::optional<std::string> Unsealed(std::string content) {
    // A SHA-256 digest in hex has 64 characters whatever its text, so every seal is equally long.
    static const size_t length = SealOf("").size();
    if (content.size() < length || !content.substr(content.size() - length).starts_with(",\"digest\":")) return content;
    std::string open = content.substr(0, content.size() - length);
    if (content != open + SealOf(open)) return {};
    return open + "}";
}

bool KeptFile::Write(const std::filesystem::path& path, const std::string& content) {
    // A new write overrides a removal that is still outstanding; otherwise AllIn would leave the
    // file out.
    unremoved.erase(path);
    unwritten[path] = content;
    // Tries everything that waits, not just this file. Whatever is still in the map afterwards has
    // failed.
    WriteAgain();
    return !unwritten.contains(path);
}

void KeptFile::WriteAgain() {
    std::string failure;
    // Success drops an entry and failure keeps it, and one failure doesn't stop the others from
    // being tried.
    std::erase_if(unwritten, [&](auto& file) {
        try {
            WriteFile(file.first, Sealed(file.second), Readers::OnlyUser);
            return true;
        } catch (const FileError& error) {
            failure = error.what();
            return false;
        }
    });
    if (!failure.empty()) LogError("{} files wait in memory: {}", unwritten.size(), failure);
}

std::optional<std::string> KeptFile::Read(const std::filesystem::path& path) {
    // Waiting content is newer than what the disk holds.
    if (auto kept = unwritten.find(path); kept != unwritten.end()) return kept->second;
    try {
        auto content = ReadFile(path);
        if (content && !(content = Unsealed(std::move(*content)))) LogError("{} is damaged", path.string());
        return content;
    } catch (const FileError& error) {
        LogError(error.what());
        return {};
    }
}

bool KeptFile::IsAbsent(const std::filesystem::path& path) {
    std::error_code unknown;
    // Only a clear "not found" counts as gone. If the status can't be told, the file is taken to
    // be there.
    bool isOnDisk = std::filesystem::status(path, unknown).type() != std::filesystem::file_type::not_found;
    return (!isOnDisk || unremoved.contains(path)) && !unwritten.contains(path);
}

void KeptFile::Delete(const std::filesystem::path& path) {
    unwritten.erase(path);
    DeleteFile(path);
    // Still there after the attempt, so it is noted and treated as absent from now on.
    if (!IsAbsent(path)) unremoved.insert(path);
}

static OwnedNames& Names() {
    static std::optional<OwnedNames> ours;
    std::filesystem::path file = PersistentFolder() / "waiting.lock";
    // Made anew when the persistent folder has changed, since the lock belongs to one folder.
    if (!ours || ours->File() != file) ours.emplace(file);
    return *ours;
}

bool KeptFile::Take(const std::filesystem::path& path) {
    return unwritten.contains(path) || Names().Take(path.filename().string()) || Names().AreForAll();
}

bool KeptFile::AreForAll() { return Names().AreForAll(); }

int KeptFile::TakeNew(int number, int step, const std::function<std::filesystem::path(int)>& path) {
    constexpr int most = 1000, far = 1 << 24;
    // Starting at 5 with step -1, it tries 5, 4, 3 and so on.
    for (int i = 0; i < most; i++, number += step) {
        // Before it is taken, another run may have written it and ended.
        if (IsAbsent(path(number)) && Names().Take(path(number).filename().string()) && IsAbsent(path(number)))
            return number;
    }
    // The disk tells nothing now: one that no other run takes.
    return number + step * int(std::random_device()() % far);
}

std::vector<std::filesystem::path> KeptFile::AllIn(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    std::error_code none;
    // A folder that can't be opened gives no entries here instead of an exception.
    for (auto& entry : std::filesystem::directory_iterator(folder, none))
        if (!unremoved.contains(entry.path())) files.push_back(entry.path());
    for (auto& [path, content] : unwritten)
        if (path.parent_path() == folder) files.push_back(path);
    return files;
}
