/*
 * Checks how requests are signed, first by a fixed result, then against a running service. The
 * device signs a request properly, the test changes one thing, and the answer must name the right
 * refusal. Wrong keys and dates end with status 403, while a missing or wrong signature comes as
 * an error id in a normal answer.
 */
#include "device.h"
#include "signing.h"
#include <doctest/doctest.h>

TEST_CASE("the signature is the one that a third program makes") {
    SignedRequest request;
    request.method = "GET";
    request.path = "/login/external/qr";
    // Small hex digits, a plus, an escaped apostrophe, a bare star and names out of alphabetical
    // order: programs easily differ in how they encode these.
    request.query = ReadQuery("token=a%2fb+c%c3%a4%27*&product=Ravolin");
    request.host = "app.example:8443";
    request.apiKey = "key";
    request.date = "20240131T094512Z";
    CHECK(Sign(request, "s3cr3t", "learning-app/signed") ==
          "eee03800dd7a15181a17b918621e960c9dedc19df9f71fdaa8e7fd34a8ba41e0");
}

TEST_CASE("what differs from the signed request in anything is refused") {
    RunningService service;
    Device device(service);
    device.SignIn({{"children", {json::object()}}});
    // Headers may hold a name twice, so the old value has to go first. An empty value just removes
    // the header.
    auto setHeader = [](Device::Request& request, const char* name, const std::string& value) {
        request.headers.erase(name);
        if (!value.empty()) request.headers.emplace(name, value);
    };
    // The text must occur in the header, otherwise replace throws.
    auto replaceIn = [&](Device::Request& request, const std::string& what, const std::string& with) {
        std::string header = request.headers.find("x-tarnuk-auth")->second;
        setHeader(request, "x-tarnuk-auth", header.replace(header.find(what), what.size(), with));
    };
    struct {
        const char* spoiled;
        std::function<void(Device::Request&)> spoil;
        int status, error;
    } cases[] = {
        {"nothing", [](auto&) {}, 200, 0},
        {"API key", [&](auto& request) { setHeader(request, "x-api-key", "guessed"); }, 403, 0},
        {"no date", [&](auto& request) { setHeader(request, "x-tx-date", ""); }, 403, 0},
        {"an old date", [&](auto& request) { setHeader(request, "x-tx-date", "20240131T094512Z"); }, 403, 0},
        {"not signed", [&](auto& request) { setHeader(request, "x-tarnuk-auth", ""); }, 200, 1},
        {"body", [](auto& request) { request.body = R"({"gardenData":"theirs"})"; }, 200, 2},
        {"path", [](auto& request) { request.address = "/prod_v5/subuser/2/garden"; }, 200, 2},
        {"query", [](auto& request) { request.address += "?all=1"; }, 200, 2},
        {"a blank less", [&](auto& request) { replaceIn(request, ", Signature", ",Signature"); }, 200, 2},
        {"a header less", [&](auto& request) { replaceIn(request, "x-api-key;", ""); }, 200, 2},
        {"unknown token", [&](auto& request) { replaceIn(request, device.token, "nobody"); }, 200, 3},
    };
    for (auto& c : cases) {
        CAPTURE(c.spoiled);
        // Signed afresh for each case, so the spoiled part is the sole difference.
        auto request = device.Sign("POST", "/subuser/1/garden", R"({"gardenData":"ours"})");
        c.spoil(request);
        auto answer = device.Send(request);
        REQUIRE(answer);
        CHECK(answer->status == c.status);
        // An error of 0 stands for an empty list. Refusals with 403 aren't parsed.
        if (c.status == 200)
            CHECK(json::parse(answer->body).at("errorId") == (c.error ? json::array{c.error} : json::array{}));
    }
    // The spoiled body said "theirs": it was refused and also not stored.
    CHECK(device.Ask("GET", "/subuser/1/garden").at("payload") == "ours");

    json::value log = Control(service, "GET", "/test/requests");
    CHECK(log.at(0).at("signature") == "accepted");
    CHECK(log.at(4).at("signature") == "none");
    CHECK(log.at(5).at("signature") == "the signature is wrong");
}

TEST_CASE("a device with a wrong clock learns the time before it signs") {
    RunningService service;
    Device device(service);
    // A year behind, so signing in fails on the date.
    device.ahead = -365 * 24 * 3600;
    CHECK_THROWS(device.SignIn());
    // Even this badly dated request gets an answer, and its Date header is all that the device
    // needs to set its clock.
    auto answer = device.Send(device.Sign("GET", "", ""));
    REQUIRE(answer);
    std::tm date{};
    REQUIRE(strptime(answer->get_header_value("Date").c_str(), "%a, %d %b %Y %H:%M:%S GMT", &date));
    // The header is in GMT, hence timegm: mktime would read it as local time.
    CHECK(std::abs(timegm(&date) - std::time(nullptr)) < 5);
}
