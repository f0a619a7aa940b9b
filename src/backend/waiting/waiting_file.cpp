/*
 * Turns what identifies a waiting file into its name and back, so that its owner and age are known
 * without reading it; the contents go through `KeptFile`. New files get their number by taking a
 * free name: results count up from 1, a child's own files down from 0. Whoever goes on with one
 * from `All` has to `Take` it before reading.
 */
#include "backend/waiting/waiting_file.h"
#include "backend/account/user.h"
#include "backend/transport/client.h"
#include "backend/waiting/kept_file.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/storage/files.h"
#include <fmt/format.h>

static std::filesystem::path Folder() { return PersistentFolder() / "waiting"; }

static std::filesystem::path Path(const WaitingFile& file) {
    return Folder() / fmt::format("{}_{}_{}_{}", file.account, file.child, file.since, file.number);
}

static std::optional<WaitingFile> FromName(const std::string& name) {
    // "7_12_2024-03-05_3" is result 3 of child 12 in account 7. Resizing to four lets shorter
    // names be indexed, too.
    std::vector<std::string> parts = Split(name, '_');
    parts.resize(4);
    auto account = ReadUnsigned64(parts[0]), child = ReadUnsigned64(parts[1]);
    auto number = ReadInt(parts[3]);
    if (!account || !child || !number) return {};
    return WaitingFile{*number, *account, *child, parts[2]};
}

std::vector<WaitingFile> WaitingFile::All() {
    std::vector<WaitingFile> files;
    for (auto& path : KeptFile::AllIn(Folder()))
        if (auto file = FromName(path.filename())) files.push_back(*file);
        else if (KeptFile::IsAbsent(Folder() / path.stem()) && KeptFile::Take(path.stem()))
            KeptFile::Delete(path);  // a killed run was writing it
    // `unique` drops only neighbours, so sorting comes first. The number counts before all else,
    // which puts the results last, in their order.
    std::ranges::sort(files);
    files.erase(std::unique(files.begin(), files.end()), files.end());
    return files;
}

// The second question comes after taking: another run may have sent and deleted the file just
// before.
bool WaitingFile::Take() const { return KeptFile::Take(Path(*this)) && !KeptFile::IsAbsent(Path(*this)); }

static WaitingFile NewFile(std::uint64_t child, int number, int step) {
    auto& user = TarnukAPI::Instance().User;
    WaitingFile file{number, user ? user->id : 0, child, TarnukConstants::UtcNow().Text(DatePattern::Date)};
    file.number = KeptFile::TakeNew(number, step, [file](int each) mutable { return file.number = each, Path(file); });
    return file;
}

WaitingFile WaitingFile::ForChild(std::uint64_t child) { return NewFile(child, 0, -1); }

WaitingFile WaitingFile::ForNextResult(std::uint64_t child) {
    auto all = All();
    // If the last number is 7, the search begins at 8; with only children's files, at 0 or below,
    // it begins at 1.
    return NewFile(child, all.empty() ? 1 : std::max(0, all.back().number) + 1, 1);
}

// Negative when the date lies ahead of the backend's clock.
double WaitingFile::DaysSince(const std::string& date) {
    return InDays(TarnukConstants::UtcNow() - DateTime::Read(date, DatePattern::Date).value_or(DateTime()));
}

std::optional<std::string> WaitingFile::Read() const { return KeptFile::Read(Path(*this)); }
bool WaitingFile::Write(const std::string& content) const { return KeptFile::Write(Path(*this), content); }
void WaitingFile::Delete() const { KeptFile::Delete(Path(*this)); }
