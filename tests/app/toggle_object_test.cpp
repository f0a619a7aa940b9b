/*
 * Checks when `TxToggleGameObject` shows or hides its object, depending on game, language and
 * account. The first case loads a small scene for each set of conditions and looks once; the
 * second changes the account while the scene runs. Game, language and user are global state, set
 * before the check that relies on them.
 */
#include "app/settings/build_settings.h"
#include "app/texts/texts.h"
#include "app/widgets/toggle_object.h"
#include "app_test.h"
#include "backend/account/user.h"
#include "backend/transport/client.h"

TEST_CASE("of the conditions that hold the last one decides whether an object is shown") {
    struct {
        const char* settings;
        int language;
        bool isShown;
    } cases[] = {
        {"", 1, true},
        {R"("ravolin": "ForceDisable", "english": "ForceEnable")", 2, true},
        {R"("ravolin": "ForceDisable", "english": "ForceEnable")", 1, false},
        {R"("finish": "ForceDisable", "english": "ForceEnable")", 3, false},
        {R"("sipuna": "ForceDisable")", 1, true},
        {R"("connectionCodeAndroid": "ServerToggle")", 1, true},
        {R"("hasNoEmail": "ForceDisable", "accountUserIsNotDeveloper": "ForceDisable")", 1,
         true},  // nobody is signed in
    };
    AppTest test;
    test.Open();
    TxGameModuleManager::gameModule(VelmorSettings::GameModule::Ravolin);
    for (auto& each : cases) {
        CAPTURE(each.settings);
        // Has to come before `Load`, since the object is checked right after it, without a frame
        // in between. In language 2 both conditions of the second row hold and "english" wins; in
        // language 1 just "ravolin" holds and hides the object.
        LocManTextManager::instance().currentLanguageIndex = each.language;
        test.Load("next", fmt::format(R"({{ "objects": [ {{ "name": "it", "TxToggleGameObject": {{ {} }} }} ] }})",
                                      each.settings));
        CHECK(test.Find("it").IsShown() == each.isShown);
    }
}

TEST_CASE("an object follows the signed-in account, also when it was hidden") {
    AppTest test;
    test.Open();
    test.Load(
        "menu",
        R"({ "objects": [ { "name": "it", "TxToggleGameObject": { "hasNoEmail": "ForceDisable", "checkToggle": "Continously" } } ] })");
    auto& client = TarnukAPI::Instance();
    client.User = &MakeObject("account").Add<User>();
    // With "Continously" the conditions are looked at again while the scene runs, and 1.1 s leaves
    // time for that. The second wait shows that hiding the object doesn't end these checks, or it
    // could not come back.
    test.Run(1.1f);
    CHECK_FALSE(test.Find("it").IsShown());
    client.User->notificationSettings.email = "mia@example.org";
    test.Run(1.1f);
    CHECK(test.Find("it").IsShown());
}
