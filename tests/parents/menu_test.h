/*
 * Creates an account from a family's JSON, stores its device token and starts the app, returning
 * only once the menu is reached. A derived test can therefore click right after construction.
 */
#pragma once
#include "../app/start_test.h"
#include "backend/children/subusers.h"
#include "engine/interface/widgets.h"

/// A family that has opened the app and is in its main menu.
struct MenuTest : StartTest {
    explicit MenuTest(const std::string& family, const std::string& edition = "math") : StartTest(edition) {
        account = Ask("PUT", "/test/account", boost::json::parse(family));
        // The token must be stored before Open, so that the starting app finds it.
        Preferences().Set("TarnukAPI_DeviceToken", boost::json::serialize(account.at("deviceToken")));
        Open();
    }

    void OpenAgain() {
        Restart();
        UseContent();
        Open();
    }
    void Open() {
        Start();
        Until([&] { return IsAtMenu(); });
        Run(1);
    }
    void Click(const std::string& button) {
        Find<Button>(button).Click();
        Run(1);
    }
    Subuser& Child(int index = 0) { return client().Subusers->Item(index); }

    boost::json::value account;
};
