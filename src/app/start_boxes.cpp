/*
 * Gives two of the start's boxes their behaviour: one shows both version numbers and leads to the
 * store, the other ends the app.
 */
#include "app/start_boxes.h"
#include "app/build_settings.h"
#include "app/texts.h"
#include "engine/app.h"
#include "engine/data/text.h"
#include "engine/log.h"

COMPONENT(VelmorMessageBoxVersionNumberNotValid)
COMPONENT(VelmorMessageBoxServerMaintenance)

void VelmorMessageBoxVersionNumberNotValid::Started() {
    std::string info = LocManTextManager::instance().GetStringForId("versionnumber_not_valid_versioninfo");
    // The order counts: first the app's version, then the one online.
    txtVersions->Words(Fill(info, {versionApp, versionOnline}));
}
void VelmorMessageBoxVersionNumberNotValid::OnClickGetNewAppVersion() { App::OpenAddress(VelmorSettings::GetStoreUrl()); }

void VelmorMessageBoxServerMaintenance::Created() {
    // Whichever of the two events comes first ends the app, without the button.
    App::WentToBackground.Add(this, [] { App::Quit(); });
    App::CameBack.Add(this, [] { App::Quit(); });
}
void VelmorMessageBoxServerMaintenance::OnClickReload() {
    Log("<color=#714394><b>VelmorMessageBoxServerMaintenance:</b></color> <color=#FF0000>Quitting App</color>");
    App::Quit();
}
