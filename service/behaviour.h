#pragma once
#include "clock.h"
#include <boost/json.hpp>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

/// How the service misbehaves when a test asks for it. Only the answer suffers: a request that is stored at all is
/// stored at once.
struct Behaviour {
    std::string method;      // empty: every method
    std::string path = "*";  // "*" stands for any characters
    std::string answer;      // empty: the right one; else "none", "garbage", "login page", a status or a JSON object
    bool stored = true;      // whether the request does its work all the same
    double seconds = 0;      // of waiting before the answer
    int skip = 0;            // requests that pass untouched before
    int times = -1;          // requests that it meets; -1: all
    std::time_t until = 0;   // by the service's clock; 0: for ever
};

class Behaviours {
public:
    /// Takes the place of all earlier ones.
    void Set(const boost::json::value& list, std::time_t now);
    /// The first that meets this request, or none. Counts it.
    std::optional<Behaviour> Meet(const std::string& method, const std::string& path, std::time_t now);

private:
    std::mutex turn;
    std::vector<Behaviour> behaviours;
};
