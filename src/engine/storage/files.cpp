#include "engine/storage/files.h"
#include "engine/data/digest.h"
#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

namespace {

std::filesystem::path persistentFolder;

[[noreturn]] void Fail(const char* what, const std::filesystem::path& file) {
    std::string reason = std::strerror(errno);
    throw FileError(std::string(what) + " " + file.string() + ": " + reason);
}

/// An open file that is closed with its scope.
struct OpenFile {
    int number;
    ~OpenFile() {
        if (number >= 0) ::close(number);
    }
};

/// What a failed write leaves behind.
struct RemovedAtEnd {
    const std::filesystem::path& file;
    ~RemovedAtEnd() { ::unlink(file.c_str()); }
};

/// What lies there is a family's own.
void ClosePersistentFolderToOthers() { ::chmod(persistentFolder.c_str(), 0700); }

}  // namespace

std::string ProgramFolder() {
    std::unique_ptr<char, void (*)(void*)> folder(SDL_GetBasePath(), SDL_free);
    return folder ? folder.get() : "./";
}

const std::filesystem::path& PersistentFolder() {
    if (persistentFolder.empty()) persistentFolder = DesktopDataFolder("velmor");
    return persistentFolder;
}

void SetPersistentFolder(std::filesystem::path folder) {
    persistentFolder = std::filesystem::absolute(folder);
    ClosePersistentFolderToOthers();
}

static std::filesystem::path DesktopFolder(const char* variable, const char* belowHome) {
    const char* folder = std::getenv(variable);
    if (folder && *folder == '/') return folder;
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home && *home ? home : "/tmp") / belowHome;
}
std::filesystem::path DesktopDataFolder(const std::filesystem::path& name) {
    return DesktopFolder("XDG_DATA_HOME", ".local/share") / name;
}
std::filesystem::path DesktopSettingsFolder(const std::filesystem::path& name) {
    return DesktopFolder("XDG_CONFIG_HOME", ".config") / name;
}

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    OpenFile file{::open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    if (file.number < 0 && (errno == ENOENT || errno == ENOTDIR)) return {};
    if (file.number < 0) Fail("can't open", path);
    std::string content;
    char part[65536];
    for (;;) {
        ssize_t length = ::read(file.number, part, sizeof part);
        if (length == 0) return content;
        if (length > 0) content.append(part, size_t(length));
        else if (errno != EINTR) Fail("can't read", path);
    }
}

/// What goes wrong shows when a file in it is opened.
static void MakeFolder(const std::filesystem::path& folder) {
    std::error_code problem;
    if (std::filesystem::create_directories(folder, problem)) ClosePersistentFolderToOthers();
}

/// Ends the name of a file that isn't finished yet. The number of the run follows: several may write one file at once.
constexpr std::string_view unfinishedEnding = ".new";

/// What runs that were killed have left of that file.
static void RemoveRests(const std::filesystem::path& folder, const std::filesystem::path& path) {
    const std::string begin = path.filename().string().append(unfinishedEnding);
    std::error_code problem;
    for (std::filesystem::directory_iterator each(folder, problem), end; !problem && each != end;
         each.increment(problem)) {
        std::string name = each->path().filename();
        if (!name.starts_with(begin)) continue;
        pid_t run = std::atoi(name.c_str() + begin.size());
        if (run == 0 || (::kill(run, 0) != 0 && errno == ESRCH)) ::unlink(each->path().c_str());
    }
}

void WriteFile(const std::filesystem::path& path, std::string_view content, Readers readers) {
    auto folder = path.has_parent_path() ? path.parent_path() : std::filesystem::path(".");
    MakeFolder(folder);
    RemoveRests(folder, path);
    auto unfinished = path;
    unfinished += std::string(unfinishedEnding) + std::to_string(::getpid());
    ::unlink(unfinished.c_str());  // an old one might have wider rights
    RemovedAtEnd rest{unfinished};
    {
        OpenFile file{::open(unfinished.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC,
                             readers == Readers::OnlyUser ? 0600 : 0666)};
        if (file.number < 0) Fail("can't make", unfinished);
        while (!content.empty()) {
            ssize_t length = ::write(file.number, content.data(), content.size());
            if (length >= 0) content.remove_prefix(size_t(length));
            else if (errno != EINTR) Fail("can't write", unfinished);
        }
        if (::fsync(file.number) != 0) Fail("can't flush", unfinished);
    }
    if (::rename(unfinished.c_str(), path.c_str()) != 0) Fail("can't replace", path);
    OpenFile directory{::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
    if (directory.number >= 0) ::fsync(directory.number);  // the new name lasts too
}

void SetAside(const std::filesystem::path& file) {
    std::filesystem::path aside;
    int number = 1;
    do aside = file.string() + ".old" + std::to_string(number++);
    while (std::filesystem::exists(aside));
    if (::rename(file.c_str(), aside.c_str()) != 0) Fail("can't set aside", file);
}

bool DeleteFile(const std::filesystem::path& path) {
    std::error_code problem;
    return std::filesystem::remove(path, problem);
}

bool FileLock::Take(const std::filesystem::path& file, double seconds) {
    using namespace std::chrono;
    if (number < 0) {
        MakeFolder(file.parent_path());
        number = ::open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    }
    auto end = steady_clock::now() + duration<double>(seconds);
    while (::flock(number, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        if (steady_clock::now() >= end) return false;
        std::this_thread::sleep_for(10ms);
    }
    return true;
}

void FileLock::GiveBack() {
    if (number >= 0) ::close(number);
    number = -1;
}

OwnedNames::~OwnedNames() {
    if (number >= 0) ::close(number);
}

/// Each name has a byte of its own, far behind the file's end.
static off_t PlaceOf(std::string_view name) { return off_t(std::stoull(Sha256Hex(name).substr(0, 15), nullptr, 16)); }

bool OwnedNames::Take(std::string_view name) {
    if (number < 0) {
        MakeFolder(file.parent_path());
        number = ::open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
        // A disk that has failed may still call itself writable.
        isReadOnly = number < 0 && (errno == EROFS || errno == EACCES || errno == EPERM);
        if (number < 0) return false;
        ::fchmod(number, 0666);  // the administrator may have been the first
    }
    // It belongs to the open file, not to the process: it stays when something else opens and closes the same one.
    struct flock place {};
    place.l_type = F_WRLCK;
    place.l_start = PlaceOf(name);
    place.l_len = 1;
    return ::fcntl(number, F_OFD_SETLK, &place) == 0 || (errno != EAGAIN && errno != EACCES);
}
