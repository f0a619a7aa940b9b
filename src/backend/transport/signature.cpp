/*
 * Builds the header that shows which device sent a request. The parts of the request become one
 * text, whose digest is joined with the date and signed with a key made from the secret, the day
 * and the backend's scope. The receiver has to arrive at the same texts, so order, separators and
 * escaping must stay as they are.
 */
#include "backend/transport/signature.h"
#include "app/settings/build_settings.h"
#include "engine/data/names.h"
#include "engine/net/url.h"

std::string AwsTarnuk::GetAuthHeader(const DeviceToken& deviceToken, APIRequest::HttpMethod method,
                                     const std::string& relativeUrl, const Texts& query, const Texts& headers,
                                     const std::string& body) {
    std::string pairs, lines, names;
    for (auto& [name, value] : query)
        pairs += (pairs.empty() ? "" : "&") + UrlEscapeForSignature(name) + "=" + UrlEscapeForSignature(value);
    for (auto& [name, value] : headers) {
        lines += name + ":" + value + "\n";
        names += (names.empty() ? "" : ";") + name;
    }
    std::string request = EnumName(method) + "\n" + relativeUrl + "\n" + pairs + "\n" + lines + "\n" + names + "\n" +
                          Signature(body) + "\n";

    const std::string& date = headers.at("x-tx-date");
    std::string day = date.substr(0, 8);
    std::string toSign = date + "\n" + Signature(request) + "\n";
    return "Credential=" + deviceToken.token + "/" + day + ", SignedHeaders=" + names +
           ", Signature=" + Hex(HmacSha256(toSign, GetSignatureKey(deviceToken.secret, day)));
}

std::string AwsTarnuk::Signature(std::string_view body) { return Sha256Hex(body); }

std::string AwsTarnuk::GetSignatureKey(std::string_view key, std::string_view dateStamp) {
    auto* build = VelmorSettings::instance();
    // HmacSha256 takes the text first and the key second: the secret signs the day, and that
    // result signs the scope.
    return HmacSha256(build ? build->backendScope : "", HmacSha256(dateStamp, key));
}
