#pragma once
#include "app/services.h"

/// Signs this device in with the access token of a link, whether the app was opened by it or is running:
///
///     txravolin://mylink?TOKEN
class ProcessDeepLinkManager : public TxSingleton<ProcessDeepLinkManager> {
public:
    static constexpr ServicePolicy policy{.object = "ProcessDeepLinkManager", .second = ServicePolicy::ItGoes};

    void OnDeepLinkActivated(const std::string& link);
    /// A link is at work: nobody else signs in meanwhile.
    bool deepLinkWasSet() const { return !deeplinkURL.empty(); }

    bool currentlyTryingDeepLinkLogin = false;
    bool lastLoginWasSuccessfull = false;

private:
    void Began() override;
    void Started() override;
    Task TryToSignIn();
    TaskOf<bool> SignIn(std::string link);

    std::string deeplinkURL;

    SCENE_VALUES(ProcessDeepLinkManager, Component)
};
