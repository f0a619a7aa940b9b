#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

/// How a device proves who it is. It signs method, path, query, three headers and the body with its secret, which
/// never travels. The header "x-tarnuk-auth" reads
///     Credential=TOKEN/20240131, SignedHeaders=host;x-api-key;x-tx-date, Signature=64 hex digits
struct Credential {
    std::string token;
    std::string day;  // the first 8 characters of "x-tx-date"
    std::string signature;
};
/// None when the header differs from that form in any character.
std::optional<Credential> ReadCredential(std::string_view header);

struct SignedRequest {
    std::string method;
    std::string path;  // below the stage
    std::map<std::string, std::string> query;
    std::string host, apiKey, date;
    std::string body;  // empty for GET and DELETE
};
std::string Sign(const SignedRequest& request, std::string_view secret, std::string_view scope);

/// The part of an address after "?", with its escapes undone.
std::map<std::string, std::string> ReadQuery(std::string_view query);
std::string Unescape(std::string_view text);
