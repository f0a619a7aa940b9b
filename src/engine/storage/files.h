#pragma once
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

/// A file that is there but can't be read, or can't be written. The text names the file and the reason.
class FileError : public std::runtime_error {
    using runtime_error::runtime_error;
};

/// The folder that this program lies in, "/" included; its content lies beside it.
std::string ProgramFolder();
/// The folder for everything that outlives a run. Each edition has one of its own.
const std::filesystem::path& PersistentFolder();
void SetPersistentFolder(std::filesystem::path folder);
/// Where the desktop wants a program's data and its settings: `name` below $XDG_DATA_HOME or ~/.local/share, below
/// $XDG_CONFIG_HOME or ~/.config.
std::filesystem::path DesktopDataFolder(const std::filesystem::path& name);
std::filesystem::path DesktopSettingsFolder(const std::filesystem::path& name);

/// The whole content; none when there is no such file. Throws FileError when it is there but can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& file);

enum class Readers { Everyone, OnlyUser };
/// Writes a file whole or not at all: after a power cut it holds the old or the new content, never a part.
/// Makes the folder if needed. Throws FileError.
void WriteFile(const std::filesystem::path& file, std::string_view content, Readers readers = Readers::Everyone);

/// For a file that is of no use now but may hold what can't be replaced: it goes on as "NAME.old1" or, where there are
/// such ones, the next number. Throws FileError.
void SetAside(const std::filesystem::path& file);

/// True when there was one.
bool DeleteFile(const std::filesystem::path& file);

/// What only one program at a time can have. It gives it back at its end, however that comes.
class FileLock {
public:
    FileLock() = default;
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;
    ~FileLock() { GiveBack(); }

    /// False: another program has it, and didn't give it back within that time. Where the disk takes no file for it, or
    /// knows no locks, everybody gets it.
    bool Take(const std::filesystem::path& file, double seconds = 0);
    void GiveBack();

private:
    int number = -1;
};

/// Names of which each belongs to one run of a program at a time, for as long as that has this object. All runs share a
/// file for them.
class OwnedNames {
public:
    explicit OwnedNames(std::filesystem::path file) : file(std::move(file)) {}
    OwnedNames(const OwnedNames&) = delete;
    OwnedNames& operator=(const OwnedNames&) = delete;
    ~OwnedNames();

    /// False: another run has it, or the shared file can't be opened now. A disk that knows no such locks gives it to
    /// everybody.
    bool Take(std::string_view name);
    /// Nobody can write there, so no run can open the shared file: whoever asks may have a name.
    bool AreForAll() const { return isReadOnly; }
    const std::filesystem::path& File() const { return file; }

private:
    std::filesystem::path file;
    int number = -1;
    bool isReadOnly = false;  // when the file was to be opened last
};
