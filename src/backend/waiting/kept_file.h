#pragma once
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

/// Files with what must not be lost, each one JSON object. What the disk doesn't take waits in memory in their place,
/// as long as the app runs, and is written as soon as the disk takes it. A digest at the end tells a damaged file.
namespace KeptFile {

bool Write(const std::filesystem::path& path, const std::string& content);  // false, and a line in the log: in memory
void WriteAgain();  // what waits in memory; each `Write` does it, too
std::optional<std::string>
Read(const std::filesystem::path& path);           // none, and a line in the log: it can't be read now
bool IsAbsent(const std::filesystem::path& path);  // for sure
void Delete(const std::filesystem::path& path);    // one that can't be removed counts as absent in this run
std::vector<std::filesystem::path> AllIn(const std::filesystem::path& folder);

/// Several runs of the app may work on the same folder. What one of them has to send is its own until it ends: it takes
/// a file before it writes it, or sends what a former run has left. What lies only in its memory is its own in any
/// case; on a read-only disk whoever asks gets what lies there. False: another run has it.
bool Take(const std::filesystem::path& path);
bool AreForAll();  // the disk is read-only
/// Takes the first that isn't there yet of those that `path` names from `number` on, and gives its number.
int TakeNew(int number, int step, const std::function<std::filesystem::path(int)>& path);

}  // namespace KeptFile
