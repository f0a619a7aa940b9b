#pragma once
#include "../engine/scene_test.h"
#include "../service/running_service.h"
#include "app/settings/build_settings.h"
#include "backend/account/user.h"
#include "backend/transport/client.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include <thread>

/// A device without any data, and a service of its own:
///
///     BackendTest device;
///     CHECK(device.Wait(device.client().Login()));
///     CHECK(device.Requests("/login").size() == 1);
struct BackendTest : SceneTest {
    explicit BackendTest(const std::string& edition = "math") {
        setenv("XDG_CONFIG_HOME", (service.folder / "config").c_str(), true);
        SetPersistentFolder(service.folder / "device");
        App::patience = 2;  // for slow answers
        VelmorSettings::Use(service.SettingsFile(edition));
    }
    ~BackendTest() override {
        App::End();  // with its settings still there
        TarnukConstants::timeOffset = {};
        App::patience = 10;
        VelmorSettings::Use("");
    }

    TarnukAPI& client() { return TarnukAPI::Instance(); }

    /// The app is closed and started again.
    void Restart() {
        App::End();
        Load("again", R"({ "objects": [] })");
    }

    /// Lets the task run to its end on the client and gives what it returned.
    template <class T> T Wait(TaskOf<T> task) {
        auto result = std::make_shared<std::optional<T>>();
        client().Start(Keep(std::move(task), result));
        Until([&] { return result->has_value(); });
        return std::move(**result);
    }

    /// What the service makes of this: see "For tests and trials" in its README.
    boost::json::value Ask(const std::string& method, const std::string& path, const boost::json::value& body = {}) {
        WebRequest request(method, service.Setting("webHost") + path);
        if (!body.is_null()) request.body = boost::json::serialize(body);
        request.Send();
        Until([&] {
            // The clock of a test without patience would run past the answer.
            if (App::patience == 0) std::this_thread::sleep_for(std::chrono::milliseconds(2));
            return request.IsDone();
        });
        REQUIRE_MESSAGE(request.Status() == 200, request.Failure(), request.Text());
        return boost::json::parse(request.Text());
    }
    /// Makes an account there, and lets this device sign in to it.
    boost::json::value SignIn(const std::string& account = "{}") {
        boost::json::value made = Ask("PUT", "/test/account", boost::json::parse(account));
        auto& pair = made.at("deviceToken");
        REQUIRE(Wait(client().Login({pair.at("token").as_string().c_str(), pair.at("secret").as_string().c_str()})));
        REQUIRE(Wait(client().User->Load()));
        return made;
    }
    /// One of an account's children, as the service has it now.
    boost::json::value Stored(const boost::json::value& account, int child) {
        boost::json::value all = Ask("GET", "/test/account/" + std::to_string(account.at("id").as_int64()));
        return all.at("children").at(child);
    }
    /// Somebody opens the link in a mail that the service would have sent.
    void OpenMail(const std::string& request) {
        WebRequest link("GET", service.Setting("webHost") + "/mail/" + request);
        link.Send();
        Until([&] { return link.IsDone(); });
        REQUIRE(link.Status() == 200);
    }
    /// What the service got from the app at addresses that end so, oldest first; it forgets all others, too.
    std::vector<boost::json::value> Requests(const std::string& path) {
        std::vector<boost::json::value> those;
        boost::json::value all = Ask("GET", "/test/requests");
        for (auto& request : all.as_array())
            if (request.at("path").as_string().ends_with(path)) those.push_back(request);
        Ask("DELETE", "/test/requests");
        return those;
    }

    RunningService service;

private:
    template <class T> static Task Keep(TaskOf<T> task, std::shared_ptr<std::optional<T>> result) {
        *result = co_await task;
    }
};
