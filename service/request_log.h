#pragma once
#include <cstdint>
#include <ctime>
#include <deque>
#include <mutex>
#include <string>
#include <vector>

/// The newest requests that the app sent, for tests and for a look at them.
class RequestLog {
public:
    struct Entry {
        std::int64_t number = 0;  // counts from 1
        std::time_t time = 0;
        std::string method = {}, path = {}, query = {}, device = {}, body = {};
        std::string signature = {};  // "none", "accepted", or why it was refused
        std::int64_t account = 0;
        std::vector<int> errorIds = {};
        int status = 0;  // 0 when no answer was sent, or none yet
    };

    /// Notes a request at its arrival and gives its number.
    std::int64_t Begin(Entry entry);
    void Finish(std::int64_t number, const std::string& signature, std::int64_t account,
                const std::vector<int>& errorIds, int status);

    std::string Json(std::int64_t after) const;
    void Clear();

private:
    static constexpr std::size_t most = 2000;
    mutable std::mutex turn;
    std::int64_t count = 0;
    std::deque<Entry> entries;
};
