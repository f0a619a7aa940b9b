/*
 * Follows the ways into an account: the device's token, a password, a printed code and a link in a
 * mail. A login answers with a token and a secret, but the device goes on signing with its old
 * pair until the test puts the new one in. Which account was reached is then read from GET /user.
 * Each test has its own service, and the mail tests also open its web pages as a browser would.
 */
#include "device.h"
#include <doctest/doctest.h>

TEST_CASE("a device signs in with its token, and with an unknown one gets a new account") {
    RunningService service;
    Device device(service);
    device.SignIn();
    std::string token = device.token;
    json::object again = device.Ask("POST", "/login", {{"product", "Ravolin"}});
    CHECK(again.at("token").as_string() == token);
    // The token is known, so it is kept and no secret is sent again.
    CHECK(again.at("secret") == "");
    json::value first = device.Ask("GET", "/user").at("id");

    // Success and an error id come together here: the login works, but 10002 tells the app that it
    // is in a new account.
    device.token = "lost";
    json::object answer = device.Ask("POST", "/login", {{"product", "Ravolin"}});
    CHECK(answer.at("success") == true);
    CHECK(answer.at("errorId") == json::array{10002});
    // Both must be taken over, or the next request would still be signed for the lost token.
    device.token = answer.at("token").as_string();
    device.secret = answer.at("secret").as_string();
    CHECK(device.Ask("GET", "/user").at("id") != first);

    CHECK(device.Error("POST", "/login", json::object()) == 10003);
    CHECK(device.Error("POST", "/login", {{"product", "Chess"}}) == 10004);
}

// The account is made through the control call, while the device signs in to one of its own first.
// The last check can therefore tell whether the login really led to the other account.
TEST_CASE("password and printed code lead to their account, and only when right") {
    RunningService service;
    json::value wanted = json::parse(
        R"({"email": "Office@school.example", "password": "chalk", "oldLogin": "A1b2", "settings": {"school": true}})");
    json::value made = Control(service, "PUT", "/test/account", wanted);
    Device device(service);
    device.SignIn();
    // The member "token" carries the e-mail address or the old login name. With checkOnly the
    // password is tested, but no token is given out.
    auto login = [&](const char* email, const char* password, bool checkOnly) {
        json::value body = {{"product", "Sipuna"}, {"token", email}, {"password", password}, {"checkOnly", checkOnly}};
        return device.Ask("POST", "/login/password", body);
    };
    CHECK(login("nobody@school.example", "chalk", false).at("errorId") == json::array{10000});
    // The address was stored with a capital O and is found in small letters too; the password must
    // match in case.
    CHECK(login("office@school.example", "Chalk", false).at("errorId") == json::array{10001});
    CHECK(login("office@school.example", "chalk", true).at("token") == "");
    CHECK(login("A1b2", "chalk", true).at("success") == true);
    json::object pair = login("office@school.example", "chalk", false);

    Device::Query code = {
        {"product", "Ravolin"}, {"token", made.at("accessToken").as_string().c_str()}, {"token2", "guessed"}};
    // The access token is right and the second one isn't, so one half of the code opens nothing.
    CHECK(device.Error("GET", "/login/external/qr", {}, code) == 2);
    CHECK(device.Error("GET", "/login/external/carrier-pigeon", {}, code) == 11000);
    Device::Query who = {{"email", "office@school.example"}, {"product", "Ravolin"}};
    CHECK(device.Ask("GET", "/login/email/type", {}, who).at("loginType") == "School");

    device.token = pair.at("token").as_string();
    device.secret = pair.at("secret").as_string();
    CHECK(device.Ask("GET", "/user").at("id") == made.at("id"));
}

TEST_CASE("an e-mail login waits for its link, survives a lost answer and expires") {
    RunningService service;
    Device device(service);
    device.SignIn({{"children", {{{"name", "Mia"}}}}});
    // Gives the request's id, which stands in the mailed link and is also what the app asks with
    // while it waits.
    auto ask = [&] {
        json::object answer =
            device.Ask("POST", "/login/email", {{"product", "Ravolin"}, {"email", "mum@home.example"}});
        return std::string(answer.at("payload").as_string());
    };
    // The first will be confirmed in time, the second is left to expire.
    std::string request = ask(), late = ask();
    CHECK(device.Error("GET", "/login/email", {}, {{"request", request}}) == 13000);

    httplib::Client browser(service.Setting("webHost"));
    CHECK(browser.Get("/mail/" + request)->status == 200);
    json::object pair = device.Ask("GET", "/login/email", {}, {{"request", request}});
    // Asking again gives the same pair, so an app that lost the answer on the way isn't locked
    // out.
    CHECK(device.Ask("GET", "/login/email", {}, {{"request", request}}) == pair);

    // The account that asked had no address: it is now this one's, children and all.
    Device tablet(service);
    tablet.token = pair.at("token").as_string();
    tablet.secret = pair.at("secret").as_string();
    CHECK(tablet.Ask("GET", "/user").at("notification").at("email") == "mum@home.example");
    CHECK(tablet.Ask("GET", "/subuser", {}, {{"product", "Sipuna"}}).at("subusers").as_array().size() == 1);

    // A little over an hour. The device's clock must move along, since the service refuses
    // requests with an old date.
    Control(service, "PUT", "/test/time", {{"ahead", 3700}});
    device.ahead = 3700;
    auto pageOf = [&](const std::string& mail) { return browser.Get("/mail/" + mail + "?lang=en")->body; };
    CHECK(pageOf(late).find("The link has expired") != std::string::npos);
    CHECK(device.Error("GET", "/login/email", {}, {{"request", late}}) == 10006);
    CHECK(device.Error("GET", "/verification/email", {}, {{"request", late}}) == 70001);
    // A link that was confirmed in time keeps its friendly page after the hour.
    CHECK(pageOf(request).find("Thank you!") != std::string::npos);
}

// The mail is requested before the service has heard of any language. The app's tracking event
// brings it, and the link on the mail page must follow the latest one: "ua" leads to the English
// page, "de" to the one without a parameter.
TEST_CASE("a mail's link leads to a page in the language of the app that asked for it") {
    RunningService service;
    Device device(service);
    device.SignIn(json::object());
    std::string request(device.Ask("POST", "/login/email", {{"product", "Ravolin"}, {"email", "mum@home.example"}})
                            .at("payload")
                            .as_string());
    for (std::string language : {"ua", "de"}) {
        CAPTURE(language);
        json::object event = Record(R"({
            "datetimeDevice": "2024-03-05 08:00:00", "datetimeUtc": "2024-03-05 07:00:00", "email": "", "subuserId": 0,
            "appVersion": "", "appGitHash": "", "osType": "", "maxSubuserDay": 0, "eventName": "AppStart",
            "eventValue1": "", "eventValue2": ""})");
        event["userId"] = device.account;
        event["appLanguage"] = language;
        // Tracking takes a key of its own instead of a signature, so the request is put together
        // by hand.
        httplib::Headers key = {{"x-api-key", service.Setting("trackingApiKey")}};
        REQUIRE(device.Send({"POST", "/tracking/prod/UserJourney", json::serialize(event), key})->status == 200);
        // The closing quote belongs to the search: without it the German link would also be found
        // at the start of the English one.
        std::string link = "/mail/" + request + (language == "de" ? "\"" : "?lang=en\"");
        CHECK(httplib::Client(service.Setting("webHost")).Get("/mail/")->body.find(link) != std::string::npos);
    }
}
