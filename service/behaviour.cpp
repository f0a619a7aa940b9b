/*
 * Turns a test's JSON wishes into rules for misbehaving and picks the rule that a request meets.
 * Set reads the whole list before it takes the lock, so a wish that throws leaves the earlier
 * rules in force. Meet walks the rules in their order and counts skip and times down in place,
 * under the same lock.
 */
#include "behaviour.h"
#include <fnmatch.h>

namespace json = boost::json;

static Behaviour Read(const json::object& wish, std::time_t now) {
    Behaviour behaviour;
    for (auto& [name, value] : wish) {
        if (name == "method") behaviour.method = value.as_string();
        else if (name == "path") behaviour.path = value.as_string();
        else if (name == "answer")
            behaviour.answer = value.is_string() ? std::string(value.as_string()) : json::serialize(value);
        else if (name == "stored") behaviour.stored = value.as_bool();
        else if (name == "seconds") behaviour.seconds = value.to_number<double>();
        else if (name == "skip") behaviour.skip = value.to_number<int>();
        else if (name == "times") behaviour.times = value.to_number<int>();
        else if (name == "lasts") behaviour.until = now + value.to_number<std::time_t>();
        else throw std::runtime_error("a behaviour has no " + std::string(name));
    }
    // Decided after the loop because members come in any order. A wish for a wrong answer alone
    // gives stored = false; one that only waits keeps it true.
    if (!wish.contains("stored")) behaviour.stored = behaviour.answer.empty();
    return behaviour;
}

void Behaviours::Set(const json::value& list, std::time_t now) {
    std::vector<Behaviour> wanted;
    if (list.is_object()) wanted.push_back(Read(list.get_object(), now));
    else
        for (auto& wish : list.as_array()) wanted.push_back(Read(wish.as_object(), now));
    std::lock_guard lock(turn);
    behaviours = std::move(wanted);
}

std::optional<Behaviour> Behaviours::Meet(const std::string& method, const std::string& path, std::time_t now) {
    std::lock_guard lock(turn);
    for (auto& behaviour : behaviours) {
        if (!behaviour.method.empty() && behaviour.method != method) continue;
        if (fnmatch(behaviour.path.c_str(), path.c_str(), 0) != 0) continue;
        if (behaviour.times == 0 || (behaviour.until && now >= behaviour.until)) continue;
        // A skipped request ends the search, so later rules don't see it. With skip 2 and times 1,
        // two requests pass, the third is met and the fourth goes on to later rules.
        if (behaviour.skip > 0) {
            behaviour.skip--;
            return {};
        }
        if (behaviour.times > 0) behaviour.times--;
        return behaviour;
    }
    return {};
}
