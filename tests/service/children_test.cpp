/*
 * Checks who may change what about a child: the app through a profile save, a school and a parent
 * who share a child, and an account that has reached its limit. Refusals arrive as error ids
 * through Device::Error, where 0 means success. The cases about sharing and limits depend on their
 * order, since each request finds the state that the one before has left.
 */
#include "device.h"
#include <doctest/doctest.h>

/// What the app sends of a child: what it may change, and everything else empty.
static json::object Profile(std::int64_t id) {
    // The game settings are JSON inside a string, and their values are strings again, one of them
    // deliberately broken. They have to come back exactly as sent. Members such as day, garden and
    // pin hold empty values that a save must not take over.
    json::object profile = Record(R"({
        "name": "Mia", "icon": 3, "gender": 1, "gold": 112, "badgeList": [4, 7],
        "gameSettings": "{\"ravolin\":\"{\\\"game1Level\\\":6}\",\"sipuna\":\"broken {\",\"partner\":\"{}\",\"brelt\":\"\"}",
        "tobixStoryData": "{\"storyProgress\":[{\"storyId\":0,\"currentDay\":6,\"finishedCount\":0}]}",
        "developer": 0, "product": "Ravolin", "day": 0, "playedGamesCount": 0, "lastPlayedDate": "", "garden": "",
        "dynamicTrainingScore": 0, "dayStartDynamicTrainingScore": 0, "accumulatedTrainingScore": 0, "pin": "",
        "linkedFromAnotherUser": false, "school": {}, "managedBy": ""})");
    profile["id"] = id;
    return profile;
}

TEST_CASE("a profile save changes what the child did, not what others decide") {
    RunningService service;
    Device device(service);
    device.SignIn(Record(R"({"children": [{
        "name": "M.", "gold": 100, "day": 5, "pin": "1234", "garden": "two tulips",
        "school": {"tobix24m": "2024-03-05 08:00:00"}}]})"));
    std::int64_t id = device.children[0];
    std::string path = "/subuser/" + std::to_string(id);
    // Asks the service anew at each call, so before and after are two separate states.
    auto load = [&] { return device.Ask("GET", path, {}, {{"product", "Ravolin"}}).at("subusers").at(0).as_object(); };
    json::object before = load(), sent = Profile(id);
    CHECK(device.Error("POST", path, sent) == 0);
    json::object after = load();
    // What the child may change is compared with what was sent and then removed from both copies.
    // The rest must equal the state before the save: day stays 5 although 0 was sent, and the pin
    // stays although an empty one was sent.
    for (auto name : {"name", "icon", "gender", "gold", "badgeList", "gameSettings", "tobixStoryData"}) {
        CAPTURE(name);
        CHECK(after.at(name) == sent.at(name));
        before.erase(name);
        after.erase(name);
    }
    CHECK(after == before);
    CHECK(after.at("garden") == "two tulips");
    CHECK(after.at("school").at("tobix24m") == "2024-03-05 08:00:00");

    // The garden has a path of its own; an empty garden in a profile save leaves it alone.
    CHECK(device.Error("POST", path + "/garden", {{"gardenData", "three tulips"}}) == 0);
    CHECK(device.Ask("GET", path + "/garden").at("payload") == "three tulips");
    CHECK(load().at("garden") == "three tulips");
}

TEST_CASE("a profile that lacks something is refused by the id of what it lacks") {
    RunningService service;
    Device device(service);
    device.SignIn({{"children", {json::object()}}});
    // Each row takes one member out of an otherwise complete profile. 40010 isn't among them, as
    // it is the answer to one child too many.
    struct {
        const char* member;
        int error;
    } cases[] = {
        {"name", 40001},      {"icon", 40002},         {"gender", 40003},
        {"day", 40004},       {"gold", 40005},         {"playedGamesCount", 40006},
        {"badgeList", 40007}, {"gameSettings", 40008}, {"developer", 40009},
        {"id", 40011},
    };
    for (auto& c : cases) {
        CAPTURE(c.member);
        json::object profile = Profile(1);
        profile.erase(c.member);
        CHECK(device.Error("POST", "/subuser/1", profile) == c.error);
    }
    json::object profile = Profile(1);
    profile["gold"] = "112";
    // A wrong type isn't reported by an error id: the request itself fails, Ask throws, and the
    // message names the member.
    CHECK_THROWS_WITH(device.Ask("POST", "/subuser/1", profile), doctest::Contains("gold isn't a whole number"));
    // The account has just the child 1, so the id 2 is refused although the profile is complete.
    CHECK(device.Error("POST", "/subuser/2", Profile(2)) == 40012);
    CHECK(device.Error("POST", "/subuser/1/garden", json::object()) == 40013);
}

TEST_CASE("nobody reaches another account's child, but parents join their child's school") {
    RunningService service;
    Device school(service), home(service), stranger(service);
    school.SignIn({{"settings", {{"school", true}}}});
    json::value ali = json::parse(R"({"name": "Ali", "icon": 2, "gender": 1, "product": "Ravolin"})");
    std::int64_t child = school.Ask("POST", "/subuser/create", ali).at("subusers").at(0).at("id").as_int64();
    // The parents' own Ali has 30 gold, by which the shared child is recognised after the
    // connection.
    home.SignIn({{"children", {{{"name", "Ali"}, {"gold", 30}}}}});
    stranger.SignIn();
    std::string path = "/subuser/" + std::to_string(child);
    CHECK(home.Error("GET", path, {}, {{"product", "Ravolin"}}) == 40012);
    CHECK(home.Error("DELETE", path) == 40012);
    CHECK(home.Error("GET", "/data/" + std::to_string(child) + "/ravolin") == 50001);

    // The school's account is read from the side to get the code that the parents would be given.
    json::value kept = Control(service, "GET", "/test/account/" + std::to_string(school.account));
    // old is the id of the child to be replaced, as a string, or empty if there is none.
    auto connect = [&](Device& device, json::value code, std::string old) {
        return device.Error("POST", "/subuser/connect",
                            {{"connectCode", code}, {"product", "Ravolin"}, {"oldSubuser", old}});
    };
    json::value code = kept.at("children").at(0).at("connectCode");
    CHECK(connect(home, "", "") == 41000);
    CHECK(connect(home, "guessed1", "") == 41001);
    // The child to be replaced must be the parents' own; here it is the school's, so the right
    // code is refused.
    CHECK(connect(home, code, std::to_string(child)) == 42000);
    CHECK(connect(home, code, std::to_string(home.children[0])) == 0);
    CHECK(connect(home, code, "") == 0);  // once more after a lost answer
    // Has to follow the parents' success: the code now belongs to their account, which may repeat
    // it, while another account gets 41002.
    CHECK(connect(stranger, code, "") == 41002);

    json::object seen = home.Ask("GET", "/subuser", {}, {{"product", "Ravolin"}});
    // One child is left of two: it has the school's id and the 30 gold of the parents' Ali.
    REQUIRE(seen.at("subusers").as_array().size() == 1);
    CHECK(seen.at("subusers").at(0).at("id") == child);
    CHECK(seen.at("subusers").at(0).at("gold") == 30);
    CHECK(seen.at("subusers").at(0).at("linkedFromAnotherUser") == true);
    CHECK(seen.at("subusers").at(0).at("managedBy") == "School");

    CHECK(home.Error("DELETE", path) == 0);  // only leaves
    // After the parents' deletion the school still has the child. The same request gave the
    // parents 40012 before they were connected.
    CHECK(school.Ask("GET", "/subuser", {}, {{"product", "Ravolin"}}).at("subusers").as_array().size() == 1);
    CHECK(school.Error("DELETE", path) == 0);
    CHECK(school.Error("DELETE", path) == 0);  // once more after a lost answer
}

TEST_CASE("an account holds as many children of its own as it may") {
    RunningService service;
    Device device(service);
    device.SignIn({{"settings", {{"maxSubuserCount", 1}}}});
    // A school with a code chosen by the test, made without a device because nothing is asked in
    // its name.
    Control(service, "PUT", "/test/account",
            Record(R"({"settings": {"school": true}, "children": [{"connectCode": "class2b"}]})"));
    REQUIRE(device.Error("POST", "/subuser/connect",
                         {{"connectCode", "class2b"}, {"product", "Sipuna"}, {"oldSubuser", ""}}) == 0);
    json::object child = {{"name", "Оля"}, {"icon", 0}, {"gender", 0}, {"product", "Sipuna"}};
    // The limit is 1 and the connected child is already there, so this success shows that it
    // doesn't count. The next one is the second of the account's own and is refused.
    CHECK(device.Ask("POST", "/subuser/create", child).at("subusers").at(0).at("name") == "Оля");
    CHECK(device.Error("POST", "/subuser/create", child) == 40010);
    child["name"] = "";
    // The account is full, yet the empty name is what gets reported, so the name is checked before
    // the limit.
    CHECK(device.Error("POST", "/subuser/create", child) == 40001);
}
