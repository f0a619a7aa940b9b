#pragma once
#include "engine/scene/component.h"

/// Starts the app: checks its version, signs in, loads the account with its children, and goes on to the menu.
///
///     version, what is switched off ─ sign in, every 5 s until it works ─ account ─ children ─ menu
///                                     └────────────────── after 2 s ─────┴──────┘ fails
class TxStartup : public Component {
public:
    /// The file server's "version.json".
    struct CurrentProductVersionData {
        std::string RavolinVersionAndroid, SipunaVersionAndroid;  // the newest of each edition
        bool ServerOffline = false;
    };

    /// From the sign-in on, whatever it has come to.
    static void BeginAnew();

    /// This device has neither a login of its own nor one of a former app.
    static bool IsNewDevice();
    /// Once, with what the device has; a new one gets a new account.
    static TaskOf<bool> TryLogIn();

private:
    void Created() override;

    static Task SignIn();
    static TaskOf<bool> TrySignIn();  // an error that is thrown counts as a failed load
    static Task AskFileServer();
    static Task CheckVersionAndServerReachability();
    static Task CheckServerToggles();
    static Task WaitForLink();
    static Task LogIn();
    static TaskOf<bool> LoadAccount();

    static inline TaskHandle fileServer;  // is asked once a start

    SCENE_VALUES(TxStartup, Component)
};
BOOST_DESCRIBE_STRUCT(TxStartup::CurrentProductVersionData, (),
                      (RavolinVersionAndroid, SipunaVersionAndroid, ServerOffline))
