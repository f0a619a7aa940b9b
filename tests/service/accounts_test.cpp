/*
 * Checks what the owner of an account can change, and how a past given at creation shows up in a
 * child's records. Device speaks to the service as the app does, while Control creates and
 * inspects accounts from the side. The first case is one chain: its saves build on the address
 * that the step before has left, and the deletion comes last because it ends the device's access.
 */
#include "device.h"
#include <doctest/doctest.h>

TEST_CASE("an account's owner changes the address, not the kind of account; deleting leaves nothing") {
    RunningService service;
    // A second account holds this address. The save below tries it with a capital T, so the
    // refusal also shows that case makes no difference.
    Control(service, "PUT", "/test/account", {{"email", "taken@home.example"}});
    Device device(service);
    device.SignIn({{"email", "old@home.example"}, {"children", {{{"name", "Mia"}}}}});
    json::object user = device.Ask("GET", "/user");
    json::object account = user.at("account").as_object(), notification = user.at("notification").as_object();
    // These two are sent together with a permitted change of the company. The save is expected to
    // succeed and take the company, but to leave these at false and 5.
    account["developer"] = true;
    account["maxSubuserCount"] = 99;
    account["company"] = "Häkel & Co";
    notification["emailLanguage"] = "DE";
    // Reads account and notification by reference, so a call sends all edits made so far and
    // varies just the address and the wish for verification.
    auto save = [&](const char* email, bool verify) {
        notification["email"] = email;
        json::value body = {
            {"accountSettings", account}, {"notificationSettings", notification}, {"verifyEmail", verify}};
        return device.Ask("POST", "/user", body);
    };
    json::object refused = save("Taken@home.example", false);
    CHECK(refused.at("errorId") == json::array{30002});
    CHECK(refused.at("payload") == "old@home.example");
    // A refused address must hold back the other settings of the same request too, such as the
    // company.
    CHECK(device.Ask("GET", "/user").at("account") == user.at("account"));

    CHECK(save("new@home.example", false).at("payload") == "new@home.example");
    json::object saved = device.Ask("GET", "/user").at("account").as_object();
    CHECK(saved.at("company") == "Häkel & Co");
    CHECK(saved.at("developer") == false);
    CHECK(saved.at("maxSubuserCount") == 5);

    // With verification the old address stays until the mail's link is opened.
    json::object asked = save("third@home.example", true);
    CHECK(asked.at("payload") == "new@home.example");
    // The second payload is the id of the request. The mail's page is opened with it first; then
    // the device passes the same id in its query, after which the third address is in force.
    std::string request(asked.at("payload2").as_string());
    httplib::Client(service.Setting("webHost")).Get("/mail/" + request);
    CHECK(device.Error("GET", "/verification/email", {}, {{"request", request}}) == 0);
    CHECK(device.Ask("GET", "/user").at("notification").at("email") == "third@home.example");

    CHECK(device.Error("POST", "/user/accept", {{"device", "Tab - AB-100"}}) == 0);
    // Accepted twice, yet the list below must hold the term once.
    for (int i = 0; i < 2; i++)
        device.Error("POST", "/user/accept/custom", {{"device", "Tab"}, {"termIdentifier", "bcc disclaimer"}});
    user = device.Ask("GET", "/user");
    CHECK(user.at("acceptedTermsAndPrivacy") == true);
    CHECK(user.at("customTerms") == json::array{"bcc disclaimer"});

    CHECK(device.Error("DELETE", "/user") == 0);
    // Error throws on any status but 200, so the old token still gets a regular answer here, with
    // error id 3. Control throws instead, as the account can't be found.
    CHECK(device.Error("GET", "/user") == 3);
    CHECK_THROWS(Control(service, "GET", "/test/account/" + std::to_string(device.account)));
}

TEST_CASE("a child's past counts like games that were played, the oldest first") {
    RunningService service;
    Device device(service);
    // The numbers work as days back, which gives the order 10, 9, 2, 1: an assessment, two ravolin
    // games, the coin hunt with two more games, and the other assessment. The four ravolin games
    // are the ones counted as played.
    json::value past = json::parse(R"({"coinHunts": [2], "days": [2, 9], "assessments": [10, 1]})");
    device.SignIn({{"children", {{{"name", "Mia"}, {"past", past}}}}});
    json::object child = Control(service, "GET", "/test/account/1", {}).at("children").at(0).as_object();
    CHECK(child.at("playedGamesCount") == 4);

    json::array results = child.at("summaries").as_array();
    std::ranges::sort(results, {}, [](auto& result) { return result.at("id").as_int64(); });
    std::string kinds, latest;
    for (auto& result : results) {
        kinds += std::string(result.at("kind").as_string()) + " ";
        std::string began(result.at("summary").at("startDate").as_string());
        // Sorted by id, the start dates must strictly rise. exchange returns the previous date and
        // keeps this one; the first is compared with an empty string and passes.
        CHECK(began > std::exchange(latest, began));
    }
    CHECK(kinds == "tobixmath ravolin ravolin nubbetmath ravolin ravolin tobixmath ");
    CHECK(child.at("playedDates").as_array().back().at("day") == 2);
    // The check value is the MD5 of "1-1".
    std::string report = "/pdf/en/TobixM24F/Mia%20-%20TOBIX-Test%201%20-%202024-03-06.pdf?q=1&v=";
    auto answer = httplib::Client(service.Setting("webHost")).Get(report + "ea66c06c1e1c05fa9f1aa39d98dc5bc1");
    CHECK(answer->body.find("What was measured") != std::string::npos);
}
