/*
 * Checks the test controls of the service and the doors it opens besides the app's own interface.
 * Wishes sent through Control make it fail, wait or shift its clock, and Device then shows what
 * the app would see of that. Plain clients cover the files, events, help requests and web pages.
 * Each case starts its own service, so a wish or a changed clock can't reach another case.
 */
#include "device.h"
#include <doctest/doctest.h>

TEST_CASE("the service misbehaves as a test wishes, and stores what it should") {
    RunningService service;
    Device device(service);
    device.SignIn({{"children", {json::object()}}});
    // What was answered and what was stored are checked apart, because a request can be carried
    // out although its answer gets lost. The last four wishes don't touch the request: they name
    // another method or path, apply zero times, or let the first request pass.
    struct {
        const char* wish;
        int status;  // 0: no answer
        bool stored;
        const char* answer;
    } cases[] = {
        {R"({"answer": 500})", 500, false, ""},
        {R"({"answer": "login page"})", 200, false, "<form>"},
        {R"({"answer": "garbage"})", 200, false, "tru"},
        {R"({"answer": "none"})", 0, false, ""},
        {R"({"answer": "none", "stored": true})", 0, true, ""},
        {R"({"seconds": 0.2})", 200, true, "true"},
        {R"({"method": "GET", "answer": 500})", 200, true, "true"},
        {R"({"path": "/prod_v5/data/*", "answer": 500})", 200, true, "true"},
        {R"({"path": "/prod_v5/*", "answer": 500, "times": 0})", 200, true, "true"},
        {R"({"answer": 500, "skip": 1})", 200, true, "true"},
    };
    // Each case writes its own number, 1 to 10, so a garden left by an earlier case can't be taken
    // for this one's.
    for (int i = 0; auto& c : cases) {
        CAPTURE(c.wish);
        std::string garden = std::to_string(++i);
        Control(service, "PUT", "/test/behaviour", json::parse(c.wish));
        std::string body = json::serialize(json::value{{"gardenData", garden}});
        auto answer = device.Send(device.Sign("POST", "/subuser/1/garden", body));
        CHECK((answer ? answer->status : 0) == c.status);
        // An empty expectation is found in any text, so for the plain 500 just the status counts.
        if (answer) CHECK(answer->body.find(c.answer) != std::string::npos);
        // An empty list withdraws the wish before the garden is read. Otherwise the one that fails
        // GET would hit this reading and make Ask throw.
        Control(service, "PUT", "/test/behaviour", json::array());
        CHECK((device.Ask("GET", "/subuser/1/garden").at("payload") == json::value(garden)) == c.stored);
    }
}

TEST_CASE("a slow answer holds up neither its own writing nor anybody else") {
    RunningService service;
    Device slow(service), other(service);
    slow.SignIn({{"children", {json::object()}}});
    // Both devices act for the same account but have a connection each, so one can read while the
    // other waits for its answer.
    other.token = slow.token;
    other.secret = slow.secret;
    // Limited to POST, so that the readings below aren't delayed themselves.
    Control(service, "PUT", "/test/behaviour", {{"method", "POST"}, {"seconds", 1.5}});
    auto begun = std::chrono::steady_clock::now();
    // The loop after this reads until the tulip appears. That has to happen within 1 s, although
    // the answer to the save takes 1.5 s.
    std::thread saving([&] { slow.Ask("POST", "/subuser/1/garden", {{"gardenData", "tulip"}}); });
    while (other.Ask("GET", "/subuser/1/garden").at("payload") != "tulip") std::this_thread::yield();
    CHECK(std::chrono::steady_clock::now() - begun < std::chrono::seconds(1));
    saving.join();
    // Measured after the join, this proves that the answer really was held back and the early
    // reading wasn't just a fast save.
    CHECK(std::chrono::steady_clock::now() - begun > std::chrono::seconds(1));
}

TEST_CASE("the service lives at the time of a simulated run") {
    RunningService service;
    Device device(service);
    // Key and time are put in after signing; the time isn't part of the signed text. Just the Date
    // header of the answer is read, whatever its status.
    auto timeAt = [&](const char* seconds, const char* key = nullptr) {
        auto request = device.Sign("GET", "", "");
        if (key) request.headers.find("x-api-key")->second = key;
        if (seconds) request.headers.emplace("x-simulated-time", seconds);
        return device.Send(request)->get_header_value("Date");
    };
    CHECK(timeAt("1706694312.75") == "Wed, 31 Jan 2024 09:45:12 GMT");
    // A useless time changes nothing: the clock runs on from the last good one. The last digit of
    // the seconds is left open, so the checks may take some seconds from :12 on.
    for (auto* nonsense : {"nan", "inf", "1e300", "-5", "soon"})
        CHECK(timeAt(nonsense).starts_with("Wed, 31 Jan 2024 09:45:1"));
    // A time more than three years later, which must have no effect when it comes with a wrong
    // key.
    CHECK(timeAt("1806694312", "guessed").starts_with("Wed, 31 Jan 2024 09:45:1"));
    // The lead is added to the simulated time as well: 86400 s make 31 January the 1st of
    // February.
    Control(service, "PUT", "/test/time", {{"ahead", 86400}});
    CHECK(timeAt("1706694312.75") == "Thu, 01 Feb 2024 09:45:12 GMT");
    Control(service, "PUT", "/test/time", {{"now", "2024-05-03 12:00:00"}});
    CHECK(timeAt(nullptr).starts_with("Fri, 03 May 2024 12:00:0"));
}

TEST_CASE("files, events and help requests go to the addresses in the settings") {
    RunningService service;
    Device device(service);
    httplib::SSLClient line("127.0.0.1", std::stoi(service.Setting("backendHost").substr(10)));
    line.set_ca_cert_path(service.Setting("trustedCertificate").c_str());
    CHECK(line.Get("/files/app/onlinecheck/check.txt")->body == service.Setting("onlineCheckWord"));
    CHECK(json::parse(line.Get("/files/app/versioncheck/version.json")->body).at("ServerOffline") == false);
    CHECK(line.Get("/files/app/language_replacements/1.0.0/info.txt")->status == 200);
    CHECK(line.Get("/files/../service.db")->status == 404);

    const char* event = R"({
        "datetimeDevice": "2024-03-05 14:00:00", "datetimeUtc": "2024-03-05 13:00:00", "userId": 1, "email": "",
        "subuserId": 0, "appVersion": "1.0.0", "appGitHash": "", "appLanguage": "de", "osType": "Android",
        "maxSubuserDay": 0, "eventName": "AppStart", "eventValue1": "", "eventValue2": ""})";
    auto send = [&](const std::string& key) {
        auto answer =
            line.Post("/tracking/prod/UserJourney", {{"x-api-key", key}}, event, "application/json;charset=utf-8");
        return answer->status;
    };
    // The two keys aren't interchangeable: the one for the app's interface is refused for events.
    CHECK(send(service.Setting("trackingApiKey")) == 200);
    CHECK(send(service.Setting("backendApiKey")) == 403);

    auto ask = [&](const std::string& token) {
        // The login stays set on the connection, so it is replaced before each request.
        line.set_basic_auth(service.Setting("helpdeskEmail") + "/token", token);
        const char* ticket = R"({"ticket":{"subject":"Systeminfo  1  ","comment":{"body":"…"}}})";
        return line.Post("/api/v2/tickets.json", ticket, "application/json")->status;
    };
    CHECK(ask(service.Setting("helpdeskToken")) == 201);
    CHECK(ask("guessed") == 401);
}

TEST_CASE("a web page whose name was turned to this machine gets nothing") {
    RunningService service;
    // The port keeps its colon, so it can be appended to a name as it is.
    std::string address = service.Setting("webHost"), port = address.substr(address.rfind(':'));
    // The connection goes to the same address each time and just the Host header differs. The
    // right name without its port is refused too.
    for (auto [host, status] : {std::pair("localhost" + port, 200), {"evil.example" + port, 403}, {"localhost", 403}}) {
        CAPTURE(host);
        auto answer = httplib::Client(address).Get("/", {{"Host", host}});
        REQUIRE(answer);
        CHECK(answer->status == status);
    }
}
