#include "../backend/backend_test.h"
#include "app/message_box.h"
#include "app/scene_loader.h"
#include "app/start_boxes.h"
#include "engine/assets/assets.h"

namespace {

/// The whole app from its first scene on, with the content that was made beside the tests.
struct StartTest : BackendTest {
    StartTest() {
        Assets::UseFolder(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content");
        REQUIRE_MESSAGE(SceneFile::HasScene("TxStartup"), "the content was not made");
    }

    void Start() {
        Scenes::Load("TxStartup");
        Frame();
    }
    bool IsInMenu() { return Scenes::ActiveName() == "ParentalInfoScene" || Scenes::ActiveName() == "TxMainMenu"; }
    /// The last parts of what was asked for since the last call, in this order.
    std::string Asked() {
        std::string all;
        boost::json::value requests = Ask("GET", "/test/requests");
        for (auto& request : requests.as_array()) {
            std::string path(request.at("path").as_string());
            all += path.substr(path.rfind('/') + 1) + " ";
        }
        Ask("DELETE", "/test/requests");
        return all;
    }
    void SetFile(const std::string& name, const std::string& text) { WriteFile(service.folder / "files/app" / name, text); }
};

} // namespace

TEST_CASE("without the service the start waits, and goes on by itself when it is back") {
    StartTest test;
    test.service.Kill();
    test.Start();
    test.Run(12);
    CHECK(Scenes::ActiveName() == "TxStartup");
    test.service.Start();
    test.Until([&] { return test.IsInMenu(); });
}

TEST_CASE("an account that can't be loaded begins the start anew, still signed in") {
    StartTest test;
    test.Ask("PUT", "/test/behaviour", {{"path", "/prod_v5/user"}, {"answer", 500}, {"times", 1}});
    test.Start();
    test.Until([&] { return test.IsInMenu(); });
    std::string asked = test.Asked();
    CAPTURE(asked);
    size_t failed = asked.find("login user "), again = asked.find("version.json servertoggles.json user ");
    CHECK(failed != asked.npos);
    CHECK(again != asked.npos);
    CHECK(failed < again);
}

TEST_CASE("a newer app is offered, and then the start goes on; a closed service ends the app") {
    struct { const char *version, *box; } cases[] = {
        {R"({"RavolinVersionAndroid": "1.0.0", "SipunaVersionAndroid": "2.0.0"})", ""},
        {R"({"RavolinVersionAndroid": "1.10"})", ""},
        {"<html>", ""},
        {R"({"RavolinVersionAndroid": "1.0.1"})", "VersionNumberNotValid"},
        {R"({"RavolinVersionAndroid": "1.0.0", "ServerOffline": true})", "ServerMaintenance"},
    };
    for (auto& each : cases) {
        CAPTURE(each.version);
        StartTest test;
        std::string shown;
        VelmorMessagebox::OnShowMessagebox.Add(nullptr, [&](auto& box) { shown = box; });
        test.SetFile("versioncheck/version.json", each.version);
        test.Start();
        test.Run(2);
        VelmorMessagebox::OnShowMessagebox.Clear();
        CHECK(shown == each.box);
        CHECK(test.IsInMenu() == shown.empty());
        if (shown != "VersionNumberNotValid") continue;
        VelmorMessagebox::lastSpawnedMessageboxGameobject->OnEndMessageBoxInstant();
        test.Until([&] { return test.IsInMenu(); });
    }
}

TEST_CASE("the login of a former app becomes one of this device") {
    StartTest test;
    test.Ask("PUT", "/test/account", {{"oldLogin", "old"}, {"password", "secret"}});
    Preferences().Set("RavolinLoginToken", "old:secret;");
    test.Start();
    test.Until([&] { return test.IsInMenu(); });
    CHECK(test.Asked().find("password user ") != std::string::npos);
    CHECK(TarnukAPI::HasStoredDeviceToken());
    CHECK_FALSE(Preferences().Has("RavolinLoginToken"));
}

TEST_CASE("a second start brings nothing twice") {
    StartTest test;
    test.Start();
    test.Until([&] { return test.IsInMenu(); });
    test.Run(2);
    auto names = [] {
        std::string all;
        for (Object* root : Scenes::Roots()) all += root->name + ", ";
        return all;
    };
    std::string before = names();
    test.log.clear();
    test.Start();
    test.Until([&] { return test.IsInMenu(); });
    test.Run(2);
    CHECK(names() == before);
    CHECK(test.log.find("TarnukAPI.Instance.Login") == test.log.npos);    // still signed in
}
