#include "backend/waiting/waiting_file.h"
#include "backend/account/user.h"
#include "backend/transport/client.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/storage/files.h"
#include <fmt/format.h>
#include <map>

/// What the disk didn't take waits here in place of its file, as long as the app runs.
static std::map<std::filesystem::path, std::string> unwritten;

static std::filesystem::path Folder() { return PersistentFolder() / "waiting"; }

static std::filesystem::path Path(const WaitingFile& file) {
    return Folder() / fmt::format("{}_{}_{}_{}", file.account, file.child, file.since, file.number);
}

static std::optional<WaitingFile> FromName(const std::string& name) {
    std::vector<std::string> parts = Split(name, '_');
    parts.resize(4);
    auto account = ReadUnsigned64(parts[0]), child = ReadUnsigned64(parts[1]);
    auto number = ReadInt(parts[3]);
    if (!account || !child || !number) return {};
    return WaitingFile{*number, *account, *child, parts[2]};
}

std::vector<WaitingFile> WaitingFile::All() {
    std::vector<WaitingFile> files;
    std::error_code none;
    for (auto& entry : std::filesystem::directory_iterator(Folder(), none))
        if (auto file = FromName(entry.path().filename())) files.push_back(*file);
        else DeleteFile(entry.path());  // a killed run was writing it
    for (auto& [path, content] : unwritten)
        if (path.parent_path() == Folder()) files.push_back(*FromName(path.filename()));
    std::ranges::sort(files);
    files.erase(std::unique(files.begin(), files.end()), files.end());
    return files;
}

WaitingFile WaitingFile::ForChild(std::uint64_t child) {
    auto& user = TarnukAPI::Instance().User;
    return {0, user ? user->id : 0, child, TarnukConstants::UtcNow().Text(DatePattern::Date)};
}

WaitingFile WaitingFile::ForNextResult(std::uint64_t child) {
    WaitingFile file = ForChild(child);
    auto all = All();
    file.number = all.empty() ? 1 : all.back().number + 1;
    return file;
}

double WaitingFile::DaysSince(const std::string& date) {
    return InDays(TarnukConstants::UtcNow() - DateTime::Read(date, DatePattern::Date).value_or(DateTime()));
}

std::optional<std::string> WaitingFile::Read() const {
    if (auto kept = unwritten.find(Path(*this)); kept != unwritten.end()) return kept->second;
    try {
        return ReadFile(Path(*this));
    } catch (const FileError& error) {
        LogError(error.what());
        return {};
    }
}

void WaitingFile::Write(const std::string& content) const {
    try {
        WriteFile(Path(*this), content, Readers::OnlyUser);
        unwritten.erase(Path(*this));
    } catch (const FileError& error) {
        LogError(error.what());
        unwritten[Path(*this)] = content;
    }
}

void WaitingFile::Delete() const {
    unwritten.erase(Path(*this));
    DeleteFile(Path(*this));
}
