/*
 * Decides whether an object is shown by running through a table of settings, each paired with
 * whether its condition holds now. The check runs whenever the object is enabled, and also on a
 * timer if that was set up at creation. Edition, account, build and language are read afresh each
 * time.
 */
#include "app/widgets/toggle_object.h"
#include "app/neighbours.h"
#include "app/settings/build_settings.h"
#include "app/settings/server_toggles.h"
#include "app/texts/texts.h"

COMPONENT(TxToggleGameObject)

namespace {

bool IsEdition(VelmorSettings::GameModule edition) { return TxGameModuleManager::gameModule() == edition; }
bool Speaks(int language) { return LocManTextManager::instance().currentLanguageIndex == language; }

}  // namespace

void TxToggleGameObject::Created() {
    // A hidden object gets no further call from Enabled until it is shown again; the timer still
    // reaches it.
    if (checkToggle == Continously || editorOverride != DoNothing) Repeat(1, 1, [this] { CheckToggles(); });
}

void TxToggleGameObject::CheckToggles() {
    using Edition = VelmorSettings::GameModule;
    auto account = neighbours.account();  // nobody is no developer, and not "no developer" either
    bool isActive = object().IsActive();
    // The order of the rows is the priority, so moving one changes results. The connection code's
    // own setting only switches its row on; the server's flag gives the direction, so ForceEnable
    // with the flag off still hides.
    const struct {
        Toggle setting;
        bool holds;
    } conditions[] = {
        {sipuna, IsEdition(Edition::Sipuna)},
        {ravolin, IsEdition(Edition::Ravolin)},
        {serverToggles.connectionCodeAndroid ? ForceEnable : ForceDisable, connectionCodeAndroid != DoNothing},
        {android, true},
        {accountUserIsDeveloper, account && account->isDeveloper},
        {accountUserIsNotDeveloper, account && !account->isDeveloper},
        {accountUserTypeIsNotDefault, account && !account->hasDefaultType},
        {userIsTherapist, account && account->isTherapist},
        {userIsSchoolMode, account && account->isSchool},
        {hasEmail, account && account->hasEmail},
        {hasNoEmail, account && !account->hasEmail},
        {isRealAppStoreRelease, !VelmorSettings::IsDebugBuild()},
        {isInternalReleaseForTesting, VelmorSettings::IsDebugBuild()},
        {deutsch, isActive && Speaks(1)},
        {english, isActive && Speaks(2)},
        {finish, isActive && Speaks(3)},
    };
    bool shown = true;
    // No early exit, as later rows overrule: android on ForceDisable and hasEmail on ForceEnable
    // show the object only to accounts with an address.
    for (auto& [setting, holds] : conditions)
        if (setting != DoNothing && holds) shown = setting == ForceEnable;
    object().Show(shown);
}
