/*
 * Checks how the app and the service agree on an account when saves are refused, time out, lose
 * their answer or meet changes from another device. The tests sign in to a test service and tell
 * it through "/test/behaviour" how to answer the next requests. A Load after a save shows what was
 * really stored, which can differ from what the app believed. The last tests cover accepted terms
 * and what is left on the device after an account is deleted.
 */
#include "backend_test.h"

TEST_CASE("a change of the account is saved, or taken back") {
    BackendTest device;
    device.SignIn(R"({"email": "mum@home.example"})");
    // Gives the address to a second account, so that saving it is refused as a duplicate.
    device.Ask("PUT", "/test/account", boost::json::parse(R"({"email": "taken@home.example"})"));
    User& user = *device.client().User;
    auto save = [&](const char* email) {
        user.notificationSettings.email = email;
        return device.Wait(user.SaveAndWaitForSaveToFinish());
    };
    CHECK(save("dad@home.example"));
    CHECK_FALSE(save("taken@home.example"));
    CHECK(device.client().Error.HasError(ErrorTarnuk::userDuplicateEmail));
    CHECK(user.notificationSettings.email == "dad@home.example");
    // This refusal, given once, carries no account data, so the app has to know by itself what to
    // go back to.
    device.Ask("PUT", "/test/behaviour", boost::json::parse(R"({"method": "POST", "path": "/prod_v5/user", "times": 1,
        "answer": {"success": false, "errorId": [30002]}})"));
    CHECK_FALSE(save("taken@home.example"));
    CHECK(user.notificationSettings.email == "dad@home.example");  // though the answer lacks it
    REQUIRE(device.Wait(device.client().VerifyAndSetEmail("nan@home.example")));
    // Opening the mail changes the address at the service, while the app still holds the old one.
    // It learns the new one from the refused save that follows.
    device.OpenMail(Preferences().Text("TarnukAPI_EmailVerification"));
    CHECK_FALSE(save("taken@home.example"));
    CHECK(user.notificationSettings.email == "nan@home.example");  // the one that the backend has by now

    // Called for its effect alone: the count of 1 below holds only if earlier requests have left
    // the list.
    device.Requests("/user");
    device.Ask("PUT", "/test/behaviour", {{"path", "/prod_v5/user"}, {"seconds", 3}, {"stored", false}});
    CHECK_FALSE(save("gran@home.example"));
    CHECK(device.client().Error.error == std::vector<std::string>{"Timed out!"});
    CHECK(user.notificationSettings.email == "nan@home.example");
    device.Ask("PUT", "/test/behaviour", boost::json::array());
    // Longer than the 3 s for which the answer was held back, so a late answer or a second attempt
    // would show.
    device.Run(5);
    CHECK(device.Requests("/user").size() == 1);  // and not sent later
    REQUIRE(device.Wait(user.Load()));
    CHECK(user.notificationSettings.email == "nan@home.example");
}

TEST_CASE("what one answer lacked of the account isn't emptied by the next save") {
    BackendTest device;
    device.SignIn(R"({"email": "mum@home.example"})");
    User* user = device.client().User.Get();
    user->accountSettings.accountOwnerName = "Maier";
    user->notificationSettings.bccEmails = {"teacher@school.example"};
    REQUIRE(device.Wait(user->SaveAndWaitForSaveToFinish()));
    auto pair = *device.client().DeviceToken();
    REQUIRE(device.Wait(device.client().Login(pair)));
    // Fetched again, because the login may have put another user in place of the one pointed to.
    user = device.client().User.Get();
    device.Ask("PUT", "/test/behaviour", boost::json::parse(R"({"method": "GET", "path": "/prod_v5/user", "times": 1,
        "answer": {"success": true, "id": 1, "account": {}, "notification": {"email": "mum@home.example"}}})"));
    REQUIRE(device.Wait(user->Load()));
    REQUIRE(user->notificationSettings.bccEmails.empty());
    // The loaded answer had no addresses, so this blank entry comes from a field that was empty
    // all along. It mustn't count as a change, or it would wipe the teacher's address, which the
    // service still has.
    user->notificationSettings.bccEmails = {""};  // as an empty field gives it
    user->notificationSettings.news = false;
    REQUIRE(device.Wait(user->SaveAndWaitForSaveToFinish()));
    REQUIRE(device.Wait(user->Load()));
    CHECK(user->accountSettings.accountOwnerName == "Maier");
    CHECK(user->notificationSettings.bccEmails == std::vector<std::string>{"teacher@school.example"});
    CHECK_FALSE(user->notificationSettings.news);

    // The answer to one save is lost: what is set back then goes out all the same.
    device.Ask("PUT", "/test/behaviour",
               boost::json::parse(
                   R"({"method": "POST", "path": "/prod_v5/user", "times": 1, "answer": "none", "stored": true})"));
    user->notificationSettings.training = false;
    REQUIRE_FALSE(device.Wait(user->SaveAndWaitForSaveToFinish()));
    // The service has stored false, but the app never heard of it and still has true as the last
    // confirmed value. Comparing with that alone would find no change and send nothing.
    user->notificationSettings.training = true;
    REQUIRE(device.Wait(user->SaveAndWaitForSaveToFinish()));
    // An answer that was asked for before a change takes nothing back.
    user->notificationSettings.email = "dad@home.example";
    // Started without waiting, so that the load below overlaps with it.
    auto saving = device.client().Start(user->SaveAndWaitForSaveToFinish());
    REQUIRE(device.Wait(user->Load()));
    device.Until([&] { return !saving.IsRunning(); });
    REQUIRE(device.Wait(user->Load()));
    CHECK(user->notificationSettings.training);
    CHECK(user->notificationSettings.email == "dad@home.example");

    // The same blank entry as before, but this time the teacher's address was loaded first, so it
    // is a real removal and must be sent.
    user->notificationSettings.bccEmails = {""};  // now they were seen, and taken out
    REQUIRE(device.Wait(user->SaveAndWaitForSaveToFinish()));
    REQUIRE(device.Wait(user->Load()));
    CHECK(user->notificationSettings.bccEmails == std::vector<std::string>{""});
}

TEST_CASE("a save sends what was changed here; all else stays as another device has left it") {
    BackendTest device;
    device.SignIn(R"({"email": "mum@home.example"})");
    User& user = *device.client().User;
    auto& mails = user.notificationSettings;
    mails.bccEmails = {"teacher@school.example"};
    REQUIRE(device.Wait(user.SaveAndWaitForSaveToFinish()));
    // Sends a request directly, past the user's own save, so the app doesn't learn of the change
    // as it would from a save of its own.
    auto saveElsewhere = [&](const char* email, const char* telephone) {
        UserSaveRequest other{user.accountSettings, mails};
        other.notificationSettings.email = email;
        other.accountSettings.telephone = telephone;
        REQUIRE(device.Wait(device.client().Call(RequestTarnuk::UserSave(other))));
    };
    saveElsewhere("dad@home.example", "12");
    mails.bccEmails = {""};  // as an empty field gives it
    REQUIRE(device.Wait(user.SaveAndWaitForSaveToFinish()));
    // No load came in between: the answer to the save has brought the other device's address.
    CHECK(mails.email == "dad@home.example");

    // The answer to a save is lost; what the parents then see is what they had before.
    saveElsewhere("dad@home.example", "");
    device.Ask("PUT", "/test/behaviour",
               {{"method", "POST"}, {"path", "/prod_v5/user"}, {"times", 1}, {"answer", "none"}, {"stored", true}});
    mails.email = "gran@home.example";
    REQUIRE_FALSE(device.Wait(user.SaveAndWaitForSaveToFinish()));
    CHECK(mails.email == "dad@home.example");
    user.accountSettings.Gender = AccountSettings::GenderTypes::Female;
    REQUIRE(device.Wait(user.SaveAndWaitForSaveToFinish()));

    REQUIRE(device.Wait(user.Load()));
    // The service had stored gran's address although the save seemed to fail. The next save
    // changes only the gender here, yet it must also put back dad's address, which the parents
    // see.
    CHECK(mails.email == "dad@home.example");
    CHECK(mails.bccEmails == std::vector<std::string>{""});
    CHECK(user.accountSettings.telephone.empty());
    CHECK(user.accountSettings.Gender == AccountSettings::GenderTypes::Female);
}

TEST_CASE("terms are accepted once") {
    BackendTest device;
    device.SignIn();
    User& user = *device.client().User;
    // Clears the list, so that the requests of signing in aren't counted.
    device.Ask("DELETE", "/test/requests");
    // The second round differs only in capitals and must send nothing.
    for (auto term : {"BCC disclaimer", "bcc disclaimer"}) {
        CHECK(device.Wait(user.AcceptTermsAndPrivacy()));
        CHECK(device.Wait(user.AcceptCustomTerms(term)));
    }
    CHECK(device.Ask("GET", "/test/requests").as_array().size() == 2);  // one of each kind
    REQUIRE(device.Wait(user.Load()));
    CHECK(user.acceptedTermsAndPrivacy);
    CHECK(user.HasAcceptedCustomTerms("Bcc Disclaimer"));
}

TEST_CASE("a deleted account leaves no login behind, nor one that waits for its mail") {
    BackendTest device;
    device.SignIn();
    // Leaves a login waiting for its mail, so that deleting has that to clear away besides the
    // device token.
    REQUIRE(device.Wait(device.client().LoginEmail("mum@home.example")));
    REQUIRE(device.Wait(device.client().User->Delete()));
    CHECK_FALSE(device.client().LoggedIn());
    CHECK_FALSE(TarnukAPI::HasStoredDeviceToken());
    CHECK_FALSE(TarnukAPI::HasUnfinishedEmailMigration());
}
