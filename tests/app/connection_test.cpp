/*
 * Plays losses of the network, sign-in links and long absences against a test service, and looks
 * at what the app shows for them. `ConnectionTest` sets up the menu, an empty game and the
 * managers; its `Warning` tells a box from a sign. Cases usually break something, call the backend
 * so that the app notices, and then move between menu and game.
 */
#include "../backend/backend_test.h"
#include "app/message_boxes/message_box.h"
#include "app/scenes/scene_loader.h"
#include "app/start/deep_link.h"
#include "app/start/pause_manager.h"
#include "backend/children/subusers.h"
#include "backend/transport/internet_check.h"
#include "engine/assets/assets.h"
#include "engine/drawing/text.h"
#include "engine/storage/files.h"

namespace {

/// The app with its boxes, in the main menu, which is empty here, as are the games.
struct ConnectionTest : BackendTest {
    ConnectionTest() {
        Assets::UseFolder(ProgramFolder() + "content");
        // Empty scenes stand in for the real ones, so what is found later comes from the app's own
        // managers.
        for (auto scene : {"TxMainMenu", "Game_1_ZS1"}) SceneFile::GiveScene(scene, R"({ "objects": [] })");
        Go("TxMainMenu");
        TxInternetCheck::instance();
        TxPauseManager::instance();
        ProcessDeepLinkManager::instance();
    }

    void Go(const std::string& scene) {
        Scenes::Load(scene);
        Frame(2);
    }
    bool CallBackend() { return bool(Wait(client().Call(RequestTarnuk::UserLoad()))); }
    /// Whether a warning can be seen after a while: "box", "sign" or nothing.
    std::string Warning() {
        // Gives a warning time to appear, or an old one time to go, before looking.
        Run(1.5f);
        std::string seen;
        if (Box("InternetConnectionCheck")) seen += "box";
        if (Scenes::Find("no connection(Clone)")) seen += "sign";
        return seen;
    }
    VelmorMessageboxCanvas* Box(const std::string& name) {
        Object* box = Scenes::Find("(VelmorMessageBox) " + name);
        return box ? box->Get<VelmorMessageboxCanvas>() : nullptr;
    }
};

}  // namespace

TEST_CASE("a lost network is told to parents once and to a child by a sign; both go when it is back") {
    ConnectionTest device;
    device.SignIn();
    device.service.Kill();
    CHECK_FALSE(device.CallBackend());
    CHECK(device.Warning() == "box");
    device.Go("Game_1_ZS1");
    CHECK(device.Warning() == "sign");
    device.Go("TxMainMenu");
    CHECK(device.Warning() == "box");
    // Until it is closed the box comes back with the menu. Once closed, the same loss brings no
    // second box, while a game still shows its sign.
    device.Box("InternetConnectionCheck")->OnEndMessageBox();
    CHECK_FALSE(device.CallBackend());
    CHECK(device.Warning() == "");
    device.Go("Game_1_ZS1");
    CHECK(device.Warning() == "sign");
    // No backend call follows here: the warning has to go by itself once the service is back.
    device.service.Start();
    CHECK(device.Warning() == "");

    // Lost again soon after is still the same loss, later it is another one. A game is not disturbed.
    struct {
        float quiet;
        const char* warning;
    } again[] = {{15, ""}, {21, "box"}};
    // Each round starts in the game with the network present. A pause of 15 seconds still belongs
    // to the old loss, one of 21 makes a new one, so the limit lies in between. The sign comes in
    // both rounds, the box only after the longer pause and only in the menu.
    for (auto& c : again) {
        CHECK(device.CallBackend());
        device.Run(c.quiet);
        device.service.Kill();
        CHECK_FALSE(device.CallBackend());
        CHECK(device.Warning() == "sign");
        device.Go("TxMainMenu");
        CHECK(device.Warning() == c.warning);
        device.service.Start();
        CHECK(device.Warning() == "");
        device.Go("Game_1_ZS1");
    }
}

TEST_CASE("only a lost network is told, not whatever else fails") {
    ConnectionTest device;
    device.SignIn();
    // The first two rows spoil the backend's paths alone, so the network itself still counts as
    // present. The third has no path and covers other requests, too.
    struct {
        const char* behaviour;
        const char* warning;
    } cases[] = {
        {R"({"path": "/prod_v5/*", "answer": 500})", ""},
        {R"({"path": "/prod_v5/*", "answer": "none"})", ""},
        {R"({"answer": "login page"})", "box"},  // somebody else's network
    };
    for (auto& c : cases) {
        CAPTURE(c.behaviour);
        device.Ask("PUT", "/test/behaviour", boost::json::parse(c.behaviour));
        CHECK_FALSE(device.CallBackend());
        CHECK(device.Warning() == c.warning);
    }
    // An empty list takes the behaviour back, and the box must go with it.
    device.Ask("PUT", "/test/behaviour", boost::json::array());
    CHECK(device.Warning() == "");

    device.Ask("PUT", "/test/behaviour", {{"seconds", 20}});
    double began = Clock::RealSeconds();
    // The check must give up by itself after about 5 seconds, measured in real time.
    CHECK_FALSE(device.Wait(TxInternetCheck::CheckS3File()));
    CHECK(Clock::RealSeconds() - began < 5.1);
    device.service.Kill();
    TxInternetCheck::StartManualCheck();
    CHECK(device.Warning() == "box");
}

TEST_CASE("a link signs the device in and leads to the menu; a wrong one changes nothing") {
    ConnectionTest device;
    auto made = device.Ask("PUT", "/test/account", boost::json::parse(R"({"children": [{}]})"));
    std::string token = made.at("accessToken").as_string().c_str();
    auto& links = ProcessDeepLinkManager::instance();
    // The link must be noted at once, but is handled later. The two frames after that let the box
    // for the result appear.
    auto open = [&](const std::string& link) {
        App::LinkOpened.Raise(link);
        CHECK(links.deepLinkWasSet());
        device.Until([&] { return !links.deepLinkWasSet(); });
        device.Frame(2);
    };
    for (auto link : {"txravolin://mylink?wrong", "txravolin://mylink/TOKEN", "txravolin://mylink?a?b",
                      "txravolin://TOKEN?x", "TOKEN"}) {
        CAPTURE(link);
        // An old error is planted so that the check below can tell whether handling the link has
        // cleared it.
        device.client().SetError("from before");
        open(link);
        CHECK_FALSE(device.client().Error.HasError(ErrorTarnuk::undefined));  // which the box would tell
        CHECK_FALSE(links.lastLoginWasSuccessfull);
        CHECK_FALSE(device.client().LoggedIn());
        device.Run(0.4f);
        CHECK(device.Find<CanvasGroup>("error").Opacity() == 1);
        device.Box("DeepLinkPopup")->OnEndMessageBoxInstant();
    }
    // Two of the five wrong links get as far as a login request; the others are turned down before
    // it.
    CHECK(device.Requests("/login/external/qr").size() == 2);
    // Neither this token nor the valid one further down may turn up in the log.
    CHECK(device.log.find("TOKEN") == device.log.npos);
    device.Go("Game_1_ZS1");
    // The valid link comes in the middle of a frozen game and has a line break at its end. It must
    // still sign in, lead to the menu and let the clock run again.
    Clock::Scale(0);
    open("txravolin://mylink?" + token + "\n");
    CHECK(links.lastLoginWasSuccessfull);
    CHECK(device.client().User->id == made.at("id"));
    CHECK(device.client().Subusers->Count() == 1);
    device.Run(3);
    CHECK(Scenes::ActiveName() == "TxMainMenu");
    CHECK(Clock::Scale() == 1);
    CHECK(device.Find<CanvasGroup>("success").Opacity() == 1);
    CHECK(device.log.find(token) == std::string::npos);
}

TEST_CASE("who comes back after long while a game is being opened begins at the menu, too") {
    // Tries 17 moments from 0 to 0.96 seconds, each on a fresh device, so that the return falls
    // into different stages of opening the game. 1801 seconds is one more than half an hour.
    for (float moment = 0; moment < 1; moment += 0.06f) {
        CAPTURE(moment);
        ConnectionTest device;
        device.SignIn();
        TxSceneLoader::instance().PopulateScenes({"Game_1_ZS1"});
        TxSceneLoader::instance().SceneEnded();
        device.Run(moment);
        App::GoAway(1801);
        device.Run(5);
        CHECK(Scenes::ActiveName() == TxSceneLoader::MainMenu());
    }
}

TEST_CASE("a machine that sleeps for more than half an hour was away, too") {
    ConnectionTest device;
    device.SignIn();
    device.Go("Game_1_ZS1");
    // The clock jumps here without `App::GoAway`. Exactly 1800 seconds leave the game alone, one
    // more ends it.
    Clock::PassInBackground(1800);
    device.Run(3);
    CHECK(Scenes::ActiveName() == "Game_1_ZS1");
    Clock::PassInBackground(1801);
    device.Until([&] { return device.Box("WaitForProcessToFinish"); });
    CHECK(Scenes::ActiveName() == "TxMainMenu");
}

TEST_CASE("after more than half an hour away, also out of a frozen game, the app begins anew at the menu") {
    ConnectionTest device;
    device.SignIn(R"({"children": [{}]})");
    REQUIRE(device.Wait(device.client().Subusers->Load()));
    device.Go("Game_1_ZS1");
    Clock::Scale(0);
    device.Requests("/user");
    App::GoAway(1800);
    device.Run(3);
    CHECK(Scenes::ActiveName() == "Game_1_ZS1");
    int refreshed = 0;
    // Counts refreshes through a reference to a local variable, so the listener must be taken off
    // before the test ends.
    TarnukAPI::Refreshed.Add(nullptr, [&] { refreshed++; });
    App::GoAway(1801);
    device.Until([&] { return device.Box("WaitForProcessToFinish"); });
    CHECK(Scenes::ActiveName() == "TxMainMenu");
    // The refresh has come to its end when the waiting box is gone, so the counts below are final.
    device.Until([&] { return !device.Box("WaitForProcessToFinish"); });
    TarnukAPI::Refreshed.RemoveAll(nullptr);
    CHECK(refreshed == 1);
    CHECK(device.Requests("/user").size() == 1);
}
