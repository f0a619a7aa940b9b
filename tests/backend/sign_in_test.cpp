#include "backend_test.h"

TEST_CASE("a new device gets a login, keeps it and signs with it") {
    BackendTest device;
    REQUIRE(device.Wait(device.client().Login()));
    CHECK(device.client().LoggedIn());
    CHECK(device.client().HasStoredDeviceToken());
    REQUIRE(device.Wait(device.client().User->Load()));
    CHECK(device.client().User->id > 0);
    CHECK(device.log == "");

    boost::json::array requests = device.Ask("GET", "/test/requests").as_array();
    std::map<std::string, std::string> signatures;
    for (auto& request : requests) signatures[request.at("path").as_string().c_str()] = request.at("signature").as_string();
    CHECK(signatures == std::map<std::string, std::string>{
                            {"/prod_v5", "none"}, {"/prod_v5/login", "none"}, {"/prod_v5/user", "accepted"}});
}
