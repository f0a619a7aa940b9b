/*
 * Plays whole starts of the app against the test service: known families, links that sign in, lost
 * answers, old logins, new versions and interruptions. Accounts, disturbances and files are mostly
 * prepared before Start, and the stored device token decides which account the device belongs to.
 * Run and Until then let the start go on, and the tests look at the scene, the children, the log
 * or the list of requests that the service has kept.
 */
#include "start_test.h"
#include "app/message_boxes/message_box.h"
#include "app/scenes/scene_loader.h"
#include "app/settings/server_toggles.h"
#include "backend/children/subusers.h"
#include "engine/data/text.h"
#include "engine/interface/widgets.h"
#include <set>

/// The last parts of what the app asked for since the last call.
static std::vector<std::string> Asked(StartTest& test) {
    std::vector<std::string> all;
    boost::json::value requests = test.Ask("GET", "/test/requests");
    for (auto& request : requests.as_array()) {
        std::string path(request.at("path").as_string());
        // "/prod_v5/login" becomes "login". A path without a slash would stay whole, because npos
        // + 1 is 0.
        all.push_back(path.substr(path.rfind('/') + 1));
    }
    // The service's list is emptied, so a second call in the same test tells just what came after
    // the first.
    test.Ask("DELETE", "/test/requests");
    return all;
}

/// Tells the first of these that does not come after the one before it.
static std::string FirstOutOfOrder(const std::vector<std::string>& all, const std::vector<std::string>& wanted) {
    // Each search goes on from the last find, so other requests may lie in between. With a, x, b
    // in the list, the wanted a, b give "" and the wanted b, a give "a".
    auto at = all.begin();
    for (auto& each : wanted) {
        at = std::find(at, all.end(), each);
        if (at == all.end()) return each;
    }
    return "";
}

TEST_CASE("a family that comes back: what is asked for, and in which order") {
    StartTest test;
    auto account = test.Ask("PUT", "/test/account",
                            boost::json::parse(R"({"email": "mia@example.org", "children": [{"name": "Mia"}]})"));
    // Stored before Start, the token makes this a device that already belongs to the account;
    // otherwise Mia wouldn't be found.
    Preferences().Set("TarnukAPI_DeviceToken", boost::json::serialize(account.at("deviceToken")));
    test.Start();
    test.Until([&] { return test.IsAtMenu(); });
    test.Run(1);
    CHECK(Scenes::ActiveName() == "TxMainMenu");
    CHECK(test.client().Subusers->Item(0).name == "Mia");

    // Status and signature have to be read before Asked is called, since that one deletes the
    // list.
    boost::json::value requests = test.Ask("GET", "/test/requests");
    for (auto& request : requests.as_array()) {
        bool isBackend = request.at("path").as_string().starts_with("/prod_v5/");
        CHECK(request.at("status") == 200);
        // Requests to the backend must be signed, and those to the file server must go out without
        // a signature.
        CHECK(request.at("signature") == (isBackend ? "accepted" : "none"));
    }
    auto asked = Asked(test);
    // Each file is checked in a run of its own: both must be asked for before the login, but which
    // of the two comes first is left open.
    for (auto file : {"version.json", "servertoggles.json"})
        CHECK(FirstOutOfOrder(
                  asked, {file, "login", "user", "subuser", "tobixmath", "nubbetmath", "dates", "UserJourney"}) == "");

    test.client().Logout();
    test.Run(5);
    CHECK(test.log.find("WATCHDOG -> !TarnukAPI.Instance.LoggedIn") != test.log.npos);
}

TEST_CASE("a link signs in before the device does, or in its place; a wrong one is no hindrance") {
    struct {
        bool isRight, isLate;
    } cases[] = {{true, false}, {true, true}, {false, false}};
    // A late link is tried 0, 1, 2 and 3 frames after the login, to meet the loading of the
    // account at different points. The other cases need one round, so there are 1 + 4 + 1 = 6
    // starts.
    for (auto& each : cases)
        for (int frames = 0; frames < (each.isLate ? 4 : 1); frames++) {
            CAPTURE(each.isRight);
            CAPTURE(frames);
            StartTest test;
            auto own = test.Ask("PUT", "/test/account",
                                boost::json::parse(R"({"email": "a@home.example", "children": [{"name": "Mia"}]})"));
            auto other = test.Ask("PUT", "/test/account", boost::json::parse(R"({"children": [{"name": "Tom"}]})"));
            Preferences().Set("TarnukAPI_DeviceToken", boost::json::serialize(own.at("deviceToken")));
            test.Start();
            if (each.isLate) test.Until([&] { return test.client().LoggedIn(); });  // and loads its own account
            test.Frame(frames);
            App::LinkOpened.Raise("txravolin://mylink?" +
                                  std::string(each.isRight ? other.at("accessToken").as_string() : "wrong"));
            test.Run(3);
            CHECK(Scenes::ActiveName() == "TxMainMenu");
            // A wrong link leaves the device with its own account, so Mia is there as if no link
            // had come.
            CHECK(test.client().Subusers->Item(0).name == (each.isRight ? "Tom" : "Mia"));
            CHECK(std::ranges::count(Asked(test), "login") == 1);  // there might be children without another way back
            CHECK(test.log.find("destroyed") == test.log.npos);
        }
}

namespace {

/// A device with children of its own, and links to the account of somebody else.
struct LinkTest : StartTest {
    // The start is already running when the constructor is done. A test that needs the menu has to
    // wait for it, and one that doesn't can open its link in the middle of the start.
    explicit LinkTest(const std::string& own) {
        account = Ask("PUT", "/test/account", boost::json::parse(own));
        other = Ask("PUT", "/test/account", boost::json::parse(R"({"children": [{"name": "Tom"}]})"));
        Preferences().Set("TarnukAPI_DeviceToken", boost::json::serialize(account.at("deviceToken")));
        Start();
    }
    void OpenLink(const boost::json::value& to) {
        App::LinkOpened.Raise("txravolin://mylink?" + std::string(to.at("accessToken").as_string()));
    }
    std::string Child() { return client().Subusers->Item(0).name; }

    boost::json::value account, other;
};

}  // namespace

TEST_CASE("a link asks before it leaves children whom nobody would find again") {
    for (bool isRunning : {false, true})
        for (bool stays : {false, true}) {
            CAPTURE(isRunning);
            CAPTURE(stays);
            // This account has no email, which is what makes the app ask before it is left.
            LinkTest test(R"({"children": [{"name": "Mia"}]})");
            if (isRunning) {
                test.Until([&] { return test.IsAtMenu(); });
                // A link to the account that is already signed in brings no question, just the
                // message of success.
                test.OpenLink(test.account);  // its own
                test.Run(3);
                CHECK(test.Find<CanvasGroup>("success").Opacity() == 1);
            }
            test.OpenLink(test.other);
            // The box has to exist before its opacity can be looked up, hence the order of the two
            // conditions. Waiting for full opacity means that the button is pressed when the
            // question is completely shown.
            test.Until([&] { return Scenes::Find("question") && test.Find<CanvasGroup>("question").Opacity() == 1; });
            test.Find<Button>(stays ? "stay" : "change account").Click();
            test.Run(3);
            CHECK(Scenes::ActiveName() == "TxMainMenu");
            CHECK(test.Child() == (stays ? "Mia" : "Tom"));
            CHECK(Scenes::Find(stays ? "Mia" : "Tom"));
            // After a change the popup is still there, and after staying it is gone.
            CHECK(bool(Scenes::Find("(VelmorMessageBox) DeepLinkPopup")) != stays);
        }
}

TEST_CASE("a link that has signed in brings its account, whatever answers are lost; a newer link takes its place") {
    // With an email the own account can be found again, so the links below change it without a
    // question.
    LinkTest test(R"({"email": "a@home.example", "children": [{"name": "Mia"}]})");
    test.Until([&] { return test.IsAtMenu(); });
    // Two answers about the children are lost and one request for dates fails. The link itself
    // still signs in, so the new account is known before its children are.
    test.Ask("PUT", "/test/behaviour",
             boost::json::parse(R"([{"path": "/prod_v5/subuser", "answer": "none", "times": 2},
                                    {"path": "*/dates", "answer": 500, "times": 1}])"));
    test.OpenLink(test.other);
    test.Run(1);
    // The old children are gone and the new ones haven't come. An empty list at this point must
    // not be taken for a family without children, which is why the menu is checked next.
    CHECK(test.client().Subusers->Count() == 0);
    CHECK(TxSceneLoader::MainMenu() == "TxMainMenu");  // no family is greeted as new
    test.log.clear();
    test.OpenLink(test.other);
    test.Run(0.1f);
    // Comes 0.1 s after the right link, while that one is still at work. Its box takes the place
    // of the older one, yet Tom's account is loaded to the end.
    App::LinkOpened.Raise("txravolin://mylink?wrong");
    test.Run(10);
    CHECK(Scenes::Find("Tom"));
    CHECK(test.log.find("TRIED TO GET BACK ON TOP") == test.log.npos);
    CHECK(std::ranges::count_if(Scenes::Roots(), [](Object* root) { return root->name.ends_with("DeepLinkPopup"); }) ==
          1);
}

TEST_CASE("a file server that doesn't answer holds a start for five seconds") {
    StartTest test;
    test.Ask("PUT", "/test/behaviour", {{"path", "/files/*"}, {"seconds", 20}});
    test.Start();
    // 4.5 s lie below the limit of five and 4.5 + 2 = 6.5 s above it. The files would need 20 s,
    // so the start has gone on without them.
    test.Run(4.5f);
    CHECK_FALSE(test.IsAtMenu());
    test.Run(2);
    CHECK(test.IsAtMenu());
}

TEST_CASE("an account that can't be loaded begins the start anew, still signed in") {
    StartTest test;
    // The login works and the step after it fails once, so the account has to be loaded a second
    // time.
    test.Ask("PUT", "/test/behaviour", {{"path", "/prod_v5/user"}, {"answer", 500}, {"times", 1}});
    test.Start();
    test.Run(1.9f);
    CHECK_FALSE(test.IsAtMenu());
    test.Run(1);
    CHECK(test.IsAtMenu());
    auto asked = Asked(test);
    CHECK(FirstOutOfOrder(asked, {"version.json", "login", "user", "user", "subuser"}) == "");
    // The new beginning neither checks the version nor signs in again; it takes up the loading of
    // the account.
    for (auto once : {"version.json", "login"}) CHECK(std::ranges::count(asked, once) == 1);
}

TEST_CASE("a start that was interrupted for long just goes on") {
    StartTest test;
    auto account = test.Ask("PUT", "/test/account", boost::json::parse(R"({"children": [{}]})"));
    Preferences().Set("TarnukAPI_DeviceToken", boost::json::serialize(account.at("deviceToken")));
    test.Start();
    std::string way;
    // The listener refers to the local string, so it is removed below before the string goes.
    Scenes::Loaded.Add(nullptr, [&](auto& scene) { way += scene + " "; });
    test.Until([&] { return test.client().LoggedIn(); });
    App::GoAway(2000);
    test.Run(3);
    Scenes::Loaded.RemoveAll(nullptr);
    // No other scene was loaded on the way, neither for the long absence nor for a second
    // beginning.
    CHECK(way == "TxMainMenu ");
}

TEST_CASE("a newer app is offered, and then the start goes on; a closed service ends the app") {
    // The second app's version in the first row doesn't matter to this one. A version of two parts
    // and a file that isn't JSON don't hold up the start, whereas 1.0.1 brings the offer and
    // ServerOffline outweighs a version that fits.
    struct {
        const char *version, *box;
    } cases[] = {
        {R"({"RavolinVersionAndroid": "1.0.0", "SipunaVersionAndroid": "2.0.0"})", "IntroNoSlides"},
        {R"({"RavolinVersionAndroid": "1.10"})", "IntroNoSlides"},
        {"<html>", "IntroNoSlides"},
        {R"({"RavolinVersionAndroid": "1.0.1"})", "VersionNumberNotValid"},
        {R"({"RavolinVersionAndroid": "1.0.0", "ServerOffline": true})", "ServerMaintenance"},
    };
    for (auto& each : cases) {
        CAPTURE(each.version);
        StartTest test;
        std::string shown;
        // Each box overwrites the one before, so the last one shown is compared. The listener
        // refers to a local string and is cleared before that goes.
        VelmorMessagebox::OnShowMessagebox.Add(nullptr, [&](auto& box) { shown = box; });
        WriteFile(test.service.folder / "files/app/versioncheck/version.json", each.version);
        test.Start();
        test.Run(2);
        VelmorMessagebox::OnShowMessagebox.Clear();
        CHECK(shown == each.box);
        CHECK(test.IsAtMenu() == (shown == "IntroNoSlides"));
        if (shown == "ServerMaintenance") {
            App::GoAway(1);
            test.Frame(2);
            CHECK_FALSE(App::Frame());  // it has ended
        }
        if (shown != "VersionNumberNotValid") continue;
        App::LinkOpened.Raise("txravolin://mylink?wrong");
        test.Run(2);
        Object* offer = Scenes::Find("(VelmorMessageBox) VersionNumberNotValid");
        // Counts by name through the projection: the wrong link that came meanwhile must neither
        // add a second offer nor remove this one.
        CHECK(std::ranges::count(Scenes::Roots(), offer->name, &Object::name) == 1);
        test.Find<Button>("update").Click();
        CHECK(test.log.find("Opens market://details?id=app.training.math") != test.log.npos);
        // The start waits behind the offer and comes to the menu once the box is closed, even
        // though the app wasn't updated.
        offer->Need<VelmorMessageboxCanvas>().OnEndMessageBoxInstant();
        test.Until([&] { return test.IsAtMenu(); });
    }
}

TEST_CASE("the file server can switch off in a running app what doesn't work") {
    // A file that can't be read switches the function off, but a readable one that doesn't mention
    // it leaves it on.
    for (auto [file, isOn] :
         {std::pair(R"({"connectionCodeAndroid": false})", false), {"<html>", false}, {"{}", true}}) {
        CAPTURE(file);
        StartTest test;
        WriteFile(test.service.folder / "files/app/servertoggles/servertoggles.json", file);
        test.Start();
        test.Until([&] { return test.IsAtMenu(); });
        CHECK(serverToggles.connectionCodeAndroid == isOn);
    }
}

TEST_CASE("the login of a former app becomes one of this device, unless it is refused") {
    // A stored login is a row of entries that each end with a semicolon, and a broken entry is
    // passed over for the next. An empty answer means that the service replies by itself. Of the
    // prepared answers, just the one with 10000 counts as a refusal; the others leave the old
    // account within reach.
    struct {
        std::string login, answer;  // the backend's first one
        bool isKept = true;
    } cases[] = {
        {"old:secret;", ""},
        {"broken;old:secret;", ""},
        {"old:wrong;", "", false},
        {"old:secret;", R"({"success": false, "errorId": [10000]})", false},
        // Nobody has said no to it.
        {"old:secret;", "500"},
        {"old:secret;", R"({"success": false, "errorId": [4]})"},
        {"old:secret;", R"({"success": false})"},
        {"old:secret;", R"({"success": true, "errorId": [10002], "token": "", "secret": ""})"},
    };
    for (auto& each : cases) {
        CAPTURE(each.login);
        CAPTURE(each.answer);
        StartTest test;
        auto account = test.Ask("PUT", "/test/account", {{"oldLogin", "old"}, {"password", "secret"}});
        // The prepared answer is given once. Where it is no refusal, a later try gets the
        // service's real reply, and so the old account is still reached.
        if (!each.answer.empty())
            test.Ask("PUT", "/test/behaviour",
                     {{"path", "*/login/password"}, {"answer", boost::json::parse(each.answer)}, {"times", 1}});
        Preferences().Set("RavolinLoginToken", each.login);
        test.Start();
        test.Until([&] { return test.IsAtMenu(); });
        CHECK((test.client().User->id == account.at("id")) == each.isKept);
        CHECK(TarnukAPI::HasStoredDeviceToken());
        // The old entry goes when it has been turned into a login of this device. A refused one
        // stays stored, and the device gets an account without it.
        CHECK(Preferences().Has("RavolinLoginToken") != each.isKept);
    }
}

TEST_CASE("a mail whose link was opened meanwhile signs in, unless another link did") {
    for (bool byLink : {false, true}) {
        CAPTURE(byLink);
        StartTest test;
        auto other = test.Ask("PUT", "/test/account", boost::json::parse(R"({"children": [{}]})"));
        REQUIRE(test.Wait(test.client().LoginEmail("mum@home.example")));
        // The stored request stands for the mail that was sent before the start. Opening it here
        // plays the click on its link while the app isn't running.
        test.OpenMail(Preferences().Text("TarnukAPI_EmailMigrationRequest"));
        test.Start();
        if (byLink) App::LinkOpened.Raise("txravolin://mylink?" + std::string(other.at("accessToken").as_string()));
        test.Until([&] { return test.IsAtMenu(); });
        // The other account was made without an email, so an empty one shows that the link has won
        // over the mail.
        CHECK(test.client().User->notificationSettings.email == (byLink ? "" : "mum@home.example"));
        // Both ways sign in by themselves, so the login of the device isn't needed at all.
        CHECK(std::ranges::count(Asked(test), "login") == 0);
    }
}

TEST_CASE("a second start brings nothing twice") {
    StartTest test;
    test.Start();
    test.Until([&] { return test.IsAtMenu(); });
    test.Run(2);
    auto names = [] {
        // A multiset keeps equal names apart by their number; a plain set would hide an object
        // that is there twice.
        std::multiset<std::string> all;
        for (Object* root : Scenes::Roots()) all.insert(root->name);
        return all;
    };
    auto before = names();
    test.log.clear();
    // A start out of a frozen app must set the clock going again, which is checked below.
    Clock::Scale(0);
    test.Start();
    test.Until([&] { return test.IsAtMenu(); });
    test.Run(2);
    CHECK(names() == before);
    CHECK(Clock::Scale() == 1);
    CHECK(test.log.find("TarnukAPI.Instance.Login") == test.log.npos);  // still signed in
}

TEST_CASE("a menu that was replaced by a scene that isn't there comes back") {
    StartTest test;
    // Sends the way to the parents to a scene that no bundle has, so going back has to fail once.
    WriteFile(test.service.folder / "files/app/replaced_scenes/replacedscenes.json",
              R"({"replacedScenes": [{"minVersion": {"major": 0}, "maxVersion": {"major": 9},
                  "sceneToReplace": "ParentalInfoScene", "sceneToUseInstead": "Gone"}]})");
    test.Start();
    test.Until([&] { return test.IsAtMenu(); });
    TxSceneLoader::instance().CancelScenesAndGoBackToMainMenu();
    // Leaves time for the failed transition and the one after it. If the rule were applied to the
    // second one too, it would lead to Gone again and the menu would never come.
    test.Run(8);
    CHECK(test.log.find("SCENE COULD NOT BE LOADED -> Gone") != test.log.npos);
    CHECK(test.IsAtMenu());
}
