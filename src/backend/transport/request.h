#pragma once
#include "engine/net/http.h"
#include <boost/describe.hpp>
#include <map>

/// A device's login: the token names it, the secret signs its requests and is never sent.
struct DeviceToken {
    std::string token, secret;
};
BOOST_DESCRIBE_STRUCT(DeviceToken, (), (token, secret))

/// One request to the backend before it is sent.
struct APIRequest {
    enum HttpMethod { GET, PUT, POST, DELETE };

    HttpMethod method = GET;
    std::string relativeUrl;  // "/subuser/7/garden"
    std::map<std::string, std::string> query;
    std::string body;                        // JSON
    std::string deviceIdentifier;            // empty: not told
    std::optional<DeviceToken> deviceToken;  // signs it
    bool takesLonger = false;                // ends after 31 s instead of 30, and says so
    bool keepsError = false;                 // leaves the client's error state alone unless it fails itself

    /// "?" and all pairs, in the order of their names; empty without any.
    std::string QueryString() const;
};
BOOST_DESCRIBE_ENUM(APIRequest::HttpMethod, GET, PUT, POST, DELETE)

/// The same, knowing the record that answers it.
template <class Answer> struct RequestFor : APIRequest {};

namespace RequestTarnuk {
/// Ready to be sent: address, headers, signature.
WebRequest CreateWebRequest(const APIRequest& request);
}  // namespace RequestTarnuk
