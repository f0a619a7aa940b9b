/*
 * Turns an endpoint's method, path and flags, together with a record that is already written as
 * JSON, into the APIRequest that is sent later. A GET takes the record apart into query pairs,
 * while other methods carry it as their body.
 */
#include "backend/transport/endpoints.h"
#include "app/settings/device.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include <fmt/format.h>

std::string RunningProduct() { return EnumName(TarnukAPI::Instance().Product); }

/// A record's members as the pairs of a query.
static std::map<std::string, std::string> QueryOf(const std::string& record) {
    std::map<std::string, std::string> query;
    // A call without a record brings empty text, which couldn't be parsed as JSON.
    if (record.empty()) return query;
    boost::json::value members = ParseJson(record);
    for (auto& [name, value] : members.as_object()) query[name] = TextIn(value).value_or("");
    return query;
}

APIRequest MakeRequest(APIRequest::HttpMethod method, std::string_view path, int ways, std::string record,
                       std::initializer_list<std::string> places) {
    APIRequest request;
    request.method = method;
    request.relativeUrl = path;
    // Fills the numbered places in turn: "/data/{0}/{1}" with "7" and "dates" becomes
    // "/data/7/dates". A path without places passes through unchanged.
    for (size_t i = 0; i < places.size(); i++)
        request.relativeUrl = Replace(request.relativeUrl, fmt::format("{{{}}}", i), places.begin()[i]);
    if (method == APIRequest::GET) request.query = QueryOf(record);
    else request.body = std::move(record);
    if (ways & RequestTarnuk::Signed) request.deviceToken = TarnukAPI::Instance().DeviceToken();
    if (ways & RequestTarnuk::NamesDevice)
        request.deviceIdentifier = fmt::format("{}({})", ThisDevice::Name(), ThisDevice::Model());
    request.takesLonger = ways & RequestTarnuk::TakesLonger;
    request.keepsError = ways & RequestTarnuk::KeepsError;
    return request;
}
