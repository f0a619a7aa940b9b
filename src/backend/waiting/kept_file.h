#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

/// Files with what must not be lost. What the disk doesn't take waits in memory in their place, as long as the app
/// runs.
namespace KeptFile {

bool Write(const std::filesystem::path& path, const std::string& content);  // false, and a line in the log: in memory
void WriteToMemory(const std::filesystem::path& path, const std::string& content);
std::optional<std::string>
Read(const std::filesystem::path& path);           // none, and a line in the log: it can't be read now
bool IsAbsent(const std::filesystem::path& path);  // for sure
void Delete(const std::filesystem::path& path);
std::vector<std::filesystem::path> AllIn(const std::filesystem::path& folder);

}  // namespace KeptFile
