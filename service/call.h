#pragma once
#include "service.h"
#include <boost/json.hpp>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

namespace json = boost::json;

struct Answer {
    int status = 200;
    std::string body;
    std::string type = "application/json;charset=utf-8";
};

/// Ends a call that breaks a rule of the wire, with a status other than 200 and the reason in plain words.
struct WrongCall : std::runtime_error {
    WrongCall(int status, const std::string& reason) : std::runtime_error(reason), status(status) {}
    explicit WrongCall(const std::string& reason) : WrongCall(400, reason) {}
    int status;
};

/// Ends a call that the backend refuses: status 200, `success` false and one of its error ids.
struct Refusal : std::runtime_error {
    Refusal(int id, const std::string& reason, std::string members = "{}")
        : std::runtime_error(reason), id(id), members(std::move(members)) {}
    int id;
    std::string members;  // of the answer, beside the envelope's
};

/// One request, and what has been found out about it.
struct Call {
    Service& service;
    std::string method, path;                         // as they came
    std::map<std::string, std::string> query = {};    // without escapes
    std::map<std::string, std::string> headers = {};  // names in lower case
    std::string body = {};

    Store& store = service.store;
    std::vector<std::string> places = {};  // what stands in the address for each "{}" of its route
    std::string signature = "none";        // or "accepted", or why not
    std::int64_t account = 0;              // who signed; 0 when nobody did
    std::string token = {};                // of the device that signed
    std::vector<int> errorIds = {};

    const std::string& Header(const std::string& name) const {
        static const std::string none;
        auto found = headers.find(name);
        return found == headers.end() ? none : found->second;
    }
    const std::string& Query(const std::string& name) const {
        static const std::string none;
        auto found = query.find(name);
        return found == query.end() ? none : found->second;
    }
};

/// Whether `path` has the form of `pattern`, in which "{}" stands for one part. Fills `places`.
bool Matches(std::string_view pattern, std::string_view path, std::vector<std::string>& places);
