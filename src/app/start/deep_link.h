#pragma once
#include "app/start/start_boxes.h"

/// Signs this device in with the access token of a link, whether the app was opened by it or is running:
///
///     txravolin://mylink?TOKEN
///
/// A newer link takes the place of one that is still at work.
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
    TaskOf<bool> MayLeaveAccount();
    TaskOf<bool> LoadAccount();

    std::string deeplinkURL;
    bool hasChangedAccount = false;  // and the menu doesn't show it yet
    Ref<VelmorMessageBoxDeepLinkPopup> box;

    SCENE_VALUES(ProcessDeepLinkManager, Component)
};
