#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

/// A file with something that the backend hasn't confirmed yet, or with what a child has changed here, which others may
/// still write over. Its name tells whose it is and since when it waits, so that it can go without being read.
struct WaitingFile {
    int number = 0;  // of a result, in the order in which they were made; 0 or less: the child itself
    std::uint64_t account = 0, child = 0;
    std::string since;  // "2024-03-05", by the backend's clock

    auto operator<=>(const WaitingFile&) const = default;
    bool IsResult() const { return number > 0; }

    /// Of the signed-in account, for this run; nothing is written yet. A child has a second one when its first can't be
    /// read just now, or belongs to another run.
    static WaitingFile ForChild(std::uint64_t child);
    static WaitingFile ForNextResult(std::uint64_t child);
    static std::vector<WaitingFile> All();  // in order, also those of other runs
    /// Whoever wants to go on with a file has to take it. False: another run has it, or has sent it by now.
    bool Take() const;

    static double DaysSince(const std::string& date);
    /// What the backend doesn't want may go then.
    static bool IsOld(const std::string& since) { return DaysSince(since) > 90; }
    bool IsOld() const { return IsOld(since); }
    std::optional<std::string> Read() const;
    bool Write(const std::string& content) const;  // false: it waits in memory
    void Delete() const;
};
