#include "app/widgets/toggle_object.h"
#include "app/settings/build_settings.h"
#include "app/settings/server_toggles.h"
#include "app/texts/texts.h"
#include "backend/account/user.h"
#include "backend/transport/client.h"

COMPONENT(TxToggleGameObject)

namespace {

bool IsEdition(VelmorSettings::GameModule edition) { return TxGameModuleManager::gameModule() == edition; }
bool IsInternal() { return VelmorSettings::instance() && VelmorSettings::instance()->isDebugBuild; }
bool Speaks(int language) { return LocManTextManager::instance().currentLanguageIndex == language; }

/// Nobody is no developer, and not "no developer" either.
bool Account(bool (*fits)(const User& user)) {
    auto& user = TarnukAPI::Instance().User;
    return user && fits(*user);
}

}  // namespace

void TxToggleGameObject::Created() {
    if (continously) Repeat(1, 1, [this] { CheckToggles(); });
}

void TxToggleGameObject::CheckToggles() {
    using Edition = VelmorSettings::GameModule;
    const struct {
        Toggle setting;
        bool holds;
    } conditions[] = {
        {sipuna, IsEdition(Edition::Sipuna)},
        {ravolin, IsEdition(Edition::Ravolin)},
        {connectionCodeAndroid, true},
        {accountUserIsDeveloper, Account([](auto& user) { return user.accountSettings.developer; })},
        {accountUserIsNotDeveloper, Account([](auto& user) { return !user.accountSettings.developer; })},
        {accountUserTypeIsNotDefault, Account([](auto& user) {
             return user.accountSettings.UserAccountType != AccountSettings::UserAccountTypes::Default;
         })},
        {userIsTherapist, Account([](auto& user) { return user.accountSettings.therapist; })},
        {userIsSchoolMode, Account([](auto& user) { return user.accountSettings.school; })},
        {hasEmail, Account([](auto& user) { return !user.notificationSettings.email.empty(); })},
        {hasNoEmail, Account([](auto& user) { return user.notificationSettings.email.empty(); })},
        {isRealAppStoreRelease, !IsInternal()},
        {isInternalReleaseForTesting, IsInternal()},
        {deutsch, Speaks(1)},
        {english, Speaks(2)},
        {finish, Speaks(3)},
    };
    bool shown = true;
    for (auto& [setting, holds] : conditions)
        if (setting != DoNothing && holds)
            shown = setting == ServerToggle ? serverToggles.connectionCodeAndroid : setting == ForceEnable;
    object().Show(shown);
}
