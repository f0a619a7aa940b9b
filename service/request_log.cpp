#include "request_log.h"
#include "clock.h"
#include <boost/json.hpp>

namespace json = boost::json;

std::int64_t RequestLog::Begin(Entry entry) {
    std::lock_guard lock(turn);
    entry.number = ++count;
    entries.push_back(std::move(entry));
    if (entries.size() > most) entries.pop_front();
    return count;
}

void RequestLog::Finish(std::int64_t number, const std::string& signature, std::int64_t account,
                        const std::vector<int>& errorIds, int status) {
    std::lock_guard lock(turn);
    if (entries.empty() || number < entries.front().number) return;
    Entry& entry = entries[number - entries.front().number];
    entry.signature = signature;
    entry.account = account;
    entry.errorIds = errorIds;
    entry.status = status;
}

std::string RequestLog::Json(std::int64_t after) const {
    std::lock_guard lock(turn);
    json::array list;
    for (auto& entry : entries)
        if (entry.number > after)
            list.push_back({{"number", entry.number},
                            {"time", DateText(entry.time)},
                            {"method", entry.method},
                            {"path", entry.path},
                            {"query", entry.query},
                            {"device", entry.device},
                            {"body", entry.body},
                            {"signature", entry.signature},
                            {"account", entry.account},
                            {"errorId", json::value_from(entry.errorIds)},
                            {"status", entry.status}});
    return json::serialize(list);
}

void RequestLog::Clear() {
    std::lock_guard lock(turn);
    entries.clear();
}
