/*
 * Turns an APIRequest into a WebRequest with address, body and headers. The headers to be signed
 * are gathered first and go to AwsTarnuk::GetAuthHeader with the method, path, query and body.
 * Those added afterwards are sent, but the signature doesn't cover them.
 */
#include "backend/transport/request.h"
#include "app/settings/build_settings.h"
#include "backend/transport/constants.h"
#include "backend/transport/signature.h"
#include "engine/clock.h"
#include "engine/data/numbers.h"
#include "engine/net/url.h"

// Looks the settings up on each call and falls back to empty ones, so that callers need no null
// check.
static const VelmorSettings& Build() {
    static const VelmorSettings none;
    auto* build = VelmorSettings::instance();
    return build ? *build : none;
}

std::string APIRequest::QueryString() const {
    std::string text;
    // The pairs a = 1 and b = 2 give "?a=1&b=2".
    for (auto& [name, value] : query) text += (text.empty() ? "?" : "&") + UrlEscape(name) + "=" + UrlEscape(value);
    return text;
}

std::string TarnukConstants::GetUrl(std::string_view relativeUrl, std::string_view queryString) {
    return "https://" + Build().backendHost + "/prod_v5" + std::string(relativeUrl) + std::string(queryString);
}

WebRequest RequestTarnuk::CreateWebRequest(const APIRequest& request) {
    WebRequest call(EnumName(request.method), TarnukConstants::GetUrl(request.relativeUrl, request.QueryString()));
    // The signature covers "{}" for an empty body, so a POST or PUT has to carry the same text.
    std::string body = request.body.empty() ? "{}" : request.body;  // signed also where none is sent
    if (request.method == APIRequest::POST || request.method == APIRequest::PUT) call.body = body;

    // GetAuthHeader reads "x-tx-date" from this map by exactly that name.
    AwsTarnuk::Texts headers = {{"host", Build().backendHost},
                                {"x-api-key", Build().backendApiKey},
                                {"x-tx-date", TarnukConstants::UtcNow().Text(DatePattern::Signing)}};
    std::string signature;
    if (request.deviceToken)
        signature = AwsTarnuk::GetAuthHeader(*request.deviceToken, request.method, request.relativeUrl, request.query,
                                             headers, body);
    // May go only after signing, because the signature includes it.
    headers.erase("host");  // sent by itself
    call.headers.assign(headers.begin(), headers.end());
    if (!signature.empty()) call.headers.emplace_back("x-tarnuk-auth", signature);
    if (!request.deviceIdentifier.empty())
        call.headers.emplace_back("x-device-identifier", FullUrlEscape(request.deviceIdentifier));
    call.headers.emplace_back("Content-Type", "application/json;charset=utf-8");
    // The local service lives at the time of a simulated run.
    if (Clock::IsSimulated()) call.headers.emplace_back("x-simulated-time", FixedText(Clock::Now(), 3));
    return call;
}
