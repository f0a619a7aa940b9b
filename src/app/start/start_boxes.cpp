/*
 * Runs the boxes for an outdated version, for maintenance and for a sign-in by link. The first
 * leads to the store. The maintenance box ends the app, by its button as well as when the app goes
 * to the background or returns. The link popup waits for `ProcessDeepLinkManager`, shows the
 * outcome and stays above the other boxes; a newer popup closes the one before.
 */
#include "app/start/start_boxes.h"
#include "app/settings/build_settings.h"
#include "app/start/deep_link.h"
#include "app/texts/texts.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/app.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "parents/account/account_steps.h"

COMPONENT(VelmorMessageBoxVersionNumberNotValid)
COMPONENT(VelmorMessageBoxServerMaintenance)
COMPONENT(VelmorMessageBoxDeepLinkPopup)

void VelmorMessageBoxVersionNumberNotValid::Started() {
    std::string info = TextOf("versionnumber_not_valid_versioninfo");
    txtVersions->Words(Fill(info, {versionApp, versionOnline}));
}
void VelmorMessageBoxVersionNumberNotValid::OnClickGetNewAppVersion() {
    App::OpenAddress(VelmorSettings::GetStoreUrl());
}

void VelmorMessageBoxServerMaintenance::Created() {
    App::WentToBackground.Add(this, [] { App::Quit(); });
    App::CameBack.Add(this, [] { App::Quit(); });
}
void VelmorMessageBoxServerMaintenance::OnClickReload() {
    Log("<color=#714394><b>VelmorMessageBoxServerMaintenance:</b></color> <color=#FF0000>Quitting App</color>");
    App::Quit();
}

void VelmorMessageBoxDeepLinkPopup::Created() {
    // `newest` changes first, so the former box stops competing for the top in `EveryFrame`.
    Ref former = std::exchange(newest, this);
    if (!former) return;
    // Otherwise its `ShowOutcome` could still open a panel while it closes.
    former->StopTasks();
    former->Need<VelmorMessageboxCanvas>().OnEndMessageBox();
}

void VelmorMessageBoxDeepLinkPopup::Started() {
    object().KeepAcrossScenes();
    Start(ShowOutcome());
}

void VelmorMessageBoxDeepLinkPopup::EveryFrame() {
    if (newest != this) return;
    int highest = 0;
    for (auto& box : VelmorMessagebox::activeMessageboxes)
        if (box) highest = std::max(highest, box->MyCanvas().Order());
    // Being level is enough. With an order of 10 and another box at 20 it moves to 25 and then
    // rests until one gets above that.
    if (Need<Canvas>().Order() >= highest) return;
    Log("TRIED TO GET BACK ON TOP");
    Need<Canvas>().Order(highest + 5);
}

Task VelmorMessageBoxDeepLinkPopup::ShowOutcome() {
    // The manager sets this flag before it shows the box, so the wait can't end too early. It
    // covers loading as well, so the school check below sees the new account.
    auto& links = ProcessDeepLinkManager::instance();
    while (links.currentlyTryingDeepLinkLogin) co_await NextFrame();
    if (Answer() == VelmorMessagebox::Cancel) co_return;  // it closes
    successText->Words(TextOf(TxSchool::userIsSchoolAccount() ? "box_link_school" : "box_link_success"));
    // Tells a missing answer from a refused link. Both sentences are filled, and the result picks
    // the panel.
    errorSentence->Words(TextOf(account::HadNoAnswer() ? "box_connection" : "box_link_error"));
    Need<VelmorMessageboxCanvas>().ShowPanel(links.lastLoginWasSuccessfull ? panelSuccess.Get() : panelError.Get());
}
