#pragma once
#include "engine/scene/component.h"

/// Starts the app: checks its version, signs in, loads the account with its children, and goes on to the menu.
///
///     version ─ what is switched off ─ sign in, every 5 s until it works ─ account ─ children ─ menu
///                                      └───────── after 2 s, from the very start ──┴──────┘ fails
class TxStartup : public Component {
public:
    /// The file server's "version.json".
    struct CurrentProductVersionData {
        std::string RavolinVersionAndroid, SipunaVersionAndroid;  // the newest of each edition
        bool ServerOffline = false;
    };

    /// From the first step on, whatever it has come to.
    static void BeginAnew();

private:
    void Created() override;

    static Task SignIn();
    static TaskOf<bool> TrySignIn();  // an error that is thrown counts as a failed load
    static Task CheckVersionAndServerReachability();
    static Task CheckServerToggles();
    static Task WaitForLink();
    static Task LogIn();
    static TaskOf<bool> TryLogIn();  // as a new account only where there is no login, old or new
    static TaskOf<bool> LoadAccount();

    SCENE_VALUES(TxStartup, Component)
};
BOOST_DESCRIBE_STRUCT(TxStartup::CurrentProductVersionData, (),
                      (RavolinVersionAndroid, SipunaVersionAndroid, ServerOffline))
