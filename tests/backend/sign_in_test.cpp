/*
 * Signs a simulated device in to a test service and checks which login it uses, keeps or drops. A
 * case prepares accounts and odd answers through /test/ paths, calls the client, and then looks at
 * the requests that reached the service and at what lies in Credentials and Preferences. Restart
 * stands for the next start of the app, so whatever the client still knows after it must have been
 * stored before. The cases ask for client() anew after a restart.
 */
#include "app/settings/device.h"
#include "backend/account/login_token.h"
#include "backend_test.h"
#include "engine/storage/credentials.h"

using Error = ErrorTarnuk;

TEST_CASE("a new device gets a login, signs with it, and has it at the next start") {
    BackendTest device;
    REQUIRE(device.Wait(device.client().Login()));
    CHECK(device.client().LoggedIn());
    REQUIRE(device.Wait(device.client().User->Load()));
    auto account = device.client().User->id;
    CHECK(account > 0);
    CHECK(device.log == "");
    // Index 0 is the unsigned login here and the signed one after the restart, so the list must
    // not still begin with old requests.
    auto first = device.Requests("/login").at(0);
    CHECK(first.at("signature") == "none");
    CHECK(first.at("device").as_string() == ThisDevice::Name() + "(" + ThisDevice::Model() + ")");

    device.Restart();
    // A restart keeps the stored login, but not the state of being signed in; Login has to run
    // again and signs with what was stored.
    CHECK_FALSE(device.client().LoggedIn());
    REQUIRE(device.Wait(device.client().Login()));
    auto again = device.Requests("/login").at(0);
    CHECK(again.at("signature") == "accepted");
    CHECK(again.at("account") == account);

    // The backend has forgotten the device: it gives a new account, which counts from now on.
    REQUIRE(device.Wait(device.client().Login({"lost", "secret"})));
    CHECK(device.client().Error.errorId.empty());
    device.Restart();
    REQUIRE(device.Wait(device.client().Login()));
    REQUIRE(device.Wait(device.client().User->Load()));
    // Loaded after another restart, so a higher id shows both that the account is new and that its
    // login replaced the old one in the store.
    CHECK(device.client().User->id > account);

    device.client().RemoveAccountFromDevice();
    // This is valid JSON with a token but no secret. The account is removed first, as a good login
    // left in the store could hide that this half is taken for one.
    Preferences().Set("TarnukAPI_DeviceToken", R"({"token": "half of it"})");
    device.Restart();
    CHECK_FALSE(device.client().DeviceToken());
}

TEST_CASE("two windows that begin at once on a new device get one account") {
    BackendTest device;
    // The account is made at the service directly; its deviceToken is what the other window will
    // seem to have received.
    auto made = device.Ask("PUT", "/test/account", boost::json::object());
    // What the other window does while this one signs in, and how often this one asks for that.
    auto getsLogin = [&] {
        Credentials::Store("TarnukAPI_DeviceToken", Secret(boost::json::serialize(made.at("deviceToken"))));
    };
    FileLock other;
    size_t logins = 1;
    device.client();  // has read its store, which is empty
    // As long as this lock is held, the login below has to wait: ten frames pass without a
    // request.
    REQUIRE(other.Take(PersistentFolder() / "first_login.lock"));
    App::patience = 0;
    auto login = device.client().Start(device.client().Login());
    device.Frame(10);
    CHECK(device.Requests("/login").empty());
    // doctest runs the case from its top for each subcase, so the lock, the store and logins begin
    // afresh every time.
    SUBCASE("the first one is quicker") {
        getsLogin();
        other.GiveBack();
    }
    // The lock isn't given back here, so waiting for it must come to an end by itself. The slowed
    // answer leaves time to store the other window's login while this one is still asking. Two
    // requests are then expected, and the account must still be the other window's.
    SUBCASE("the first one hangs for a while") {
        device.Ask("PUT", "/test/behaviour", {{"path", "*/login"}, {"seconds", 0.5}, {"times", 1}});
        device.Run(36);
        getsLogin();
        logins = 2;
    }
    App::patience = 2;
    device.Until([&] { return !login.IsRunning(); });
    CHECK(device.Requests("/login").size() == logins);
    REQUIRE(device.Wait(device.client().User->Load()));
    CHECK(device.client().User->id == made.at("id"));
}

TEST_CASE("a login that a former app had left moves to the protected store") {
    BackendTest device;
    auto made = device.Ask("PUT", "/test/account", boost::json::parse(R"({"oldLogin": "A1b2", "password": "old"})"));
    bool isPair = false;
    SUBCASE("name and password") {
        // Semicolons part the entries and a colon parts name and password. The three pieces here
        // give two tokens: "A1b2" with "old", and one whose firstPart is empty.
        Preferences().Set("RavolinLoginToken", "A1b2:old;;damaged");
        // Text that is no device login must not count as a stored one, which is why
        // HasStoredDeviceToken is expected to be false in this subcase.
        Preferences().Set("TarnukAPI_DeviceToken", "junk");
        auto tokens = TxLoginToken::LoadTokensFromPreferences();
        REQUIRE(tokens.size() == 2);
        CHECK(tokens[0].secondPart == "old");
        CHECK(tokens[1].firstPart == "");
    }
    SUBCASE("a device's login") {
        isPair = true;
        Preferences().Set("TarnukAPI_DeviceToken", boost::json::serialize(made.at("deviceToken")));
    }
    CHECK(device.client().HasStoredDeviceToken() == isPair);
    REQUIRE(device.Wait(isPair ? device.client().Login() : device.client().LoginPassword("A1b2", "old")));
    REQUIRE(device.Wait(device.client().User->Load()));
    CHECK(device.client().User->id == made.at("id"));
    // A successful sign-in of either kind leaves a device login in the protected store and clears
    // both old places, the junk included.
    CHECK(Credentials::Load("TarnukAPI_DeviceToken"));
    CHECK_FALSE(Preferences().Has("TarnukAPI_DeviceToken"));
    CHECK_FALSE(Preferences().Has("RavolinLoginToken"));
}

TEST_CASE("a login that can't be protected is still good, and stays where it is") {
    BackendTest device;
    auto made = device.Ask("PUT", "/test/account", boost::json::object());
    // A file inside device/credentials turns that path into a folder, so the store can't write its
    // own file there.
    WriteFile(device.service.folder / "device/credentials/in the way", "");  // of the file for logins
    Preferences().Set("TarnukAPI_DeviceToken", boost::json::serialize(made.at("deviceToken")));
    REQUIRE(device.Wait(device.client().Login()));
    REQUIRE(device.Wait(device.client().User->Load()));
    CHECK(device.client().User->id == made.at("id"));
    // The copy in the preferences is the only lasting one as long as the protected store fails;
    // deleting it would lose the login at the next start. Removing the account must therefore
    // clear this place, too.
    CHECK(Preferences().Has("TarnukAPI_DeviceToken"));
    device.client().RemoveAccountFromDevice();
    CHECK_FALSE(Preferences().Has("TarnukAPI_DeviceToken"));
}

TEST_CASE("a login that the disk doesn't take is stored as soon as it does") {
    // Three chances to store the login later: the next call to the service, going to the
    // background, and the end of the app. Each gets a device of its own.
    for (std::string moment : {"a call", "the background", "the end"}) {
        CAPTURE(moment);
        BackendTest device;
        auto inTheWay = device.service.folder / "config";  // of the folder for the key
        WriteFile(inTheWay, "");
        REQUIRE(device.Wait(device.client().Login()));
        // The login itself succeeds, and its token is held in memory until it can be written.
        CHECK_FALSE(device.client().HasStoredDeviceToken());
        auto token = device.client().DeviceToken()->token;
        DeleteFile(inTheWay);
        if (moment == "a call") device.Wait(device.client().User->Load());
        if (moment == "the background") App::GoAway(1);
        device.Frame(2);
        // For "the end" nothing has happened yet that would store it. Only the restart below does,
        // and the equal token after it proves that it was written in time.
        CHECK(device.client().HasStoredDeviceToken() == (moment != "the end"));
        device.Restart();
        REQUIRE(device.client().DeviceToken());
        CHECK(device.client().DeviceToken()->token == token);
    }
}

TEST_CASE("an answer without a login takes none away") {
    BackendTest device;
    device.SignIn();
    auto token = device.client().DeviceToken()->token;
    // It claims success but has an empty token and secret. Taking it over would replace a working
    // login with nothing.
    auto empty = boost::json::parse(R"({"success": true, "errorId": [10002], "token": "", "secret": ""})");
    // With "times" at 1 just the next login gets this answer; the last one in this case reaches
    // the real behaviour again and succeeds with the kept token.
    device.Ask("PUT", "/test/behaviour", {{"path", "*/login"}, {"answer", empty}, {"times", 1}});
    CHECK_FALSE(device.Wait(device.client().Login()));
    CHECK(device.client().LoggedIn());
    CHECK(device.client().DeviceToken()->token == token);
    CHECK(device.Wait(device.client().Login()));
}

TEST_CASE("no answer that may hold a login is told to the log") {
    BackendTest device;
    for (auto answer : {boost::json::value(201), boost::json::value("garbage")}) {
        device.Ask("PUT", "/test/behaviour", {{"path", "*/login"}, {"answer", answer}});
        CHECK_FALSE(device.Wait(device.client().Login()));
        // Both bodies are valid JSON but no objects, so no login can be read from them. The
        // message only describes the answer, and it is also the single entry in Error.error.
        CHECK(device.client().ErrorRaw.starts_with("an answer of "));
        CHECK(device.client().Error.error == std::vector{device.client().ErrorRaw});
    }
}

TEST_CASE("only the right password or code signs in, and a check changes nothing") {
    BackendTest device;
    auto made =
        device.Ask("PUT", "/test/account",
                   boost::json::parse(
                       R"({"email": "office+1@school.example", "password": "chalk", "settings": {"school": true}})"));
    TarnukAPI& client = device.client();
    CHECK_FALSE(device.Wait(client.CheckPassword("chalk")));  // nobody is signed in
    CHECK(client.HasError);

    CHECK_FALSE(device.Wait(client.LoginPassword("office+1@school.example", "Chalk")));
    CHECK(client.Error.HasError(Error::loginWrongPassword));
    CHECK_FALSE(client.LoggedIn());
    CHECK(device.Wait(client.LoginPassword("office+1@school.example", "chalk")));
    CHECK_FALSE(client.HasError);
    REQUIRE(device.Wait(client.User->Load()));
    CHECK(client.User->accountSettings.school);

    // Token and User are remembered to compare them after the checks. User is compared as an
    // object, so even a fresh copy of the same account would fail.
    auto login = client.DeviceToken();
    auto user = client.User;
    CHECK(device.Wait(client.CheckPassword("chalk")));
    CHECK_FALSE(device.Wait(client.CheckPassword("cheese")));
    CHECK(client.User == user);
    CHECK(client.DeviceToken()->token == login->token);
    CHECK(device.Wait(client.LoginGetAccountType("office+1@school.example")));
    CHECK(client.LastLoginAccountType == LoginTypeResponse::AccountType::School);

    CHECK_FALSE(device.Wait(client.LoginQR("guessed")));
    CHECK(client.User == user);
    CHECK(device.Wait(client.LoginQR(made.at("accessToken").as_string().c_str())));
    CHECK(client.User != user);  // a new sign-in begins anew

    // Escapes are written differently in the address and in what is signed.
    std::string odd = "a/b+c (ä) 'd' ~*|\"%";
    CHECK(device.Wait(client.SetLoginFacebook(odd)));
    CHECK(device.Wait(client.LoginFacebook(odd)));
    // The list holds the requests to this path in their order, so index 1 is the login that
    // follows the one for SetLoginFacebook. An accepted signature shows that both sides signed the
    // same text.
    CHECK(device.Requests("/login/external/facebook").at(1).at("signature") == "accepted");
}

TEST_CASE("a login by e-mail waits for its link, also over a restart, and ends when it is too late") {
    BackendTest device;
    // Without a pending request the client answers by itself, and nothing is sent.
    CHECK_FALSE(device.Wait(device.client().LoginEmailStatus()));
    CHECK(device.client().ErrorRaw == "No pending request");
    CHECK(device.Requests("/login/email").empty());

    REQUIRE(device.Wait(device.client().LoginEmail("mum@home.example")));
    device.Restart();
    CHECK(device.client().UnfinishedEmailMigration() == "mum@home.example");
    CHECK_FALSE(device.Wait(device.client().LoginEmailStatus()));
    // "Not confirmed" is no end: the request stays pending, so that the status can be asked for
    // again.
    CHECK(device.client().Error.HasError(Error::loginEmailNotConfirmed));
    REQUIRE(device.client().HasUnfinishedEmailMigration());

    device.OpenMail(Preferences().Text("TarnukAPI_EmailMigrationRequest"));
    CHECK(device.Wait(device.client().LoginEmailStatus()));
    CHECK(device.client().LoggedIn());
    CHECK_FALSE(device.client().HasUnfinishedEmailMigration());

    // The same for another address of the account, which nobody confirms. After an hour the device's clock is wrong by
    // so much that its next request is refused, and it asks for the time.
    REQUIRE(device.Wait(device.client().User->Load()));
    REQUIRE(device.Wait(device.client().VerifyAndSetEmail("dad@home.example")));
    // 3700 seconds are 100 more than the hour. The first status call fails on the clock alone and
    // must keep the pending request; the second, with the time put right, learns that it has
    // expired and drops it.
    device.Ask("PUT", "/test/time", {{"ahead", 3700}});
    CHECK_FALSE(device.Wait(device.client().VerifyAndSetEmailStatus()));
    CHECK(device.client().HasUnfinishedEmailVerification());
    CHECK_FALSE(device.Wait(device.client().VerifyAndSetEmailStatus()));
    CHECK(device.client().Error.HasError(Error::verificationExpired));
    CHECK_FALSE(device.client().HasUnfinishedEmailVerification());
}
