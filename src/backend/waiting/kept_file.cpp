#include "backend/waiting/kept_file.h"
#include "engine/log.h"
#include "engine/storage/files.h"
#include <map>

static std::map<std::filesystem::path, std::string> unwritten;

bool KeptFile::Write(const std::filesystem::path& path, const std::string& content) {
    try {
        WriteFile(path, content, Readers::OnlyUser);
        unwritten.erase(path);
        return true;
    } catch (const FileError& error) {
        LogError(error.what());
        WriteToMemory(path, content);
        return false;
    }
}

void KeptFile::WriteToMemory(const std::filesystem::path& path, const std::string& content) {
    unwritten[path] = content;
}

std::optional<std::string> KeptFile::Read(const std::filesystem::path& path) {
    if (auto kept = unwritten.find(path); kept != unwritten.end()) return kept->second;
    try {
        return ReadFile(path);
    } catch (const FileError& error) {
        LogError(error.what());
        return {};
    }
}

bool KeptFile::IsAbsent(const std::filesystem::path& path) {
    std::error_code unknown;
    bool isOnDisk = std::filesystem::status(path, unknown).type() != std::filesystem::file_type::not_found;
    return !isOnDisk && !unwritten.contains(path);
}

void KeptFile::Delete(const std::filesystem::path& path) {
    unwritten.erase(path);
    DeleteFile(path);
}

std::vector<std::filesystem::path> KeptFile::AllIn(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    std::error_code none;
    for (auto& entry : std::filesystem::directory_iterator(folder, none)) files.push_back(entry.path());
    for (auto& [path, content] : unwritten)
        if (path.parent_path() == folder) files.push_back(path);
    return files;
}
