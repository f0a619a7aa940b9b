/*
 * Deletes the account on the backend and then what the device has stored, after a countdown that
 * holds the button back. Panels of the message box show how far it is.
 */
#include "parents/account/delete_account.h"
#include "backend/account/user.h"
#include "backend/transport/client.h"
#include "engine/app.h"
#include "engine/storage/preferences.h"
#include <fmt/core.h>

COMPONENT(VelmorMessageBoxDeleteAccount)

Task VelmorMessageBoxDeleteAccount::CountDown() {
    constexpr int timeToRead = 10;
    buttonDisclaimerWait->interactable = false;
    std::string label = txtButtonDisclaimer->Words();
    // Counts from "(9s)" to "(0s)", a second each, which makes ten seconds.
    for (int left = timeToRead - 1; left >= 0; left--) {
        txtButtonDisclaimer->Words(fmt::format("{} ({}s)", label, left));
        co_await Seconds(1);
    }
    txtButtonDisclaimer->Words(label);
    buttonDisclaimerWait->interactable = true;
}

Task VelmorMessageBoxDeleteAccount::OnClickDelete() {
    auto& box = Need<VelmorMessageboxCanvas>();
    box.ShowPanel(panelBusy.Get());
    // After a failure the preferences stay, so the device still fits the account that remains.
    if (!co_await TarnukAPI::Instance().User->Delete()) co_return box.ShowPanel(panelError.Get());
    Preferences().DeleteAll();
    Preferences().Save();
    box.ShowPanel(panelDeleteSuccess.Get());
}

void VelmorMessageBoxDeleteAccount::OnClickExitApp() { App::Quit(); }
