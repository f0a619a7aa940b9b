#pragma once
#include "running_service.h"
#include <httplib.h>
#include <map>

namespace json = boost::json;

/// A record as it stands on the wire.
inline json::object Record(const char* text) { return json::parse(text).as_object(); }

/// Speaks to the service as the app does, over the wire, with code of its own.
class Device {
public:
    explicit Device(const RunningService& service);

    using Query = std::map<std::string, std::string>;
    /// The answer's record. Throws when there is none.
    json::object Ask(const std::string& method, const std::string& path, const json::value& body = {},
                     const Query& query = {});
    /// The same, giving only the first error id, or 0.
    int Error(const std::string& method, const std::string& path, const json::value& body = {},
              const Query& query = {});

    /// Signs in as a new device; the account gives its children's ids, if it was made with some.
    void SignIn();
    void SignIn(const json::value& account);
    std::vector<std::int64_t> children;
    std::int64_t account = 0;

    /// A request before it is sent, for tests that spoil it.
    struct Request {
        std::string method, address, body;
        httplib::Headers headers;
    };
    Request Sign(const std::string& method, const std::string& path, const std::string& body,
                 const Query& query = {}) const;
    httplib::Result Send(const Request& request);

    std::string token, secret;  // empty: not signed
    std::time_t ahead = 0;      // of the device's clock

private:
    const RunningService& service;
    std::string host, apiKey, scope;
    httplib::SSLClient line;
};

/// What tests ask for beside the app's wire.
json::value Control(const RunningService& service, const std::string& method, const std::string& path,
                    const json::value& body = {});
