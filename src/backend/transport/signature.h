#pragma once
#include "backend/transport/request.h"
#include "engine/data/digest.h"

/// Signs requests, so that the backend knows who sent them and that nobody has changed them.
namespace AwsTarnuk {

using Texts = std::map<std::string, std::string>;

/// The header "x-tarnuk-auth". `headers` are those that are signed along, by their names in lower case.
std::string GetAuthHeader(const DeviceToken& deviceToken, APIRequest::HttpMethod method, const std::string& relativeUrl,
                          const Texts& query, const Texts& headers, const std::string& body);

std::string Signature(std::string_view body);  // its digest in hex
using ::HmacSha256;
std::string GetSignatureKey(std::string_view key, std::string_view dateStamp);

}  // namespace AwsTarnuk
