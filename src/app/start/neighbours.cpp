/*
 * Fills the table `neighbours` with functions that answer questions about the account and its
 * children from the backend's client. They read its state at each call and keep nothing, so an
 * answer holds for that moment.
 */
#include "app/neighbours.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "story/panels/panel_cutscene.h"

static std::optional<Neighbours::Account> AccountFlags() {
    const auto& user = TarnukAPI::Instance().User;
    // Without a user there are no flags at all, which differs from an account whose flags are all
    // off.
    if (!user) return {};
    const AccountSettings& settings = user->accountSettings;
    return Neighbours::Account{
        .isDeveloper = settings.developer,
        .hasDefaultType = settings.UserAccountType == AccountSettings::UserAccountTypes::Default,
        .isTherapist = settings.therapist,
        .isSchool = settings.school,
        .hasEmail = !user->notificationSettings.email.empty(),
    };
}

static Subusers* Children() {
    // `IfThere` may find no client, so callers have to check for null.
    TarnukAPI* client = TarnukAPI::IfThere();
    return client ? client->Subusers.Get() : nullptr;
}

static std::optional<std::string> ChildName() {
    // The active child comes first, then the first in the list. `ChildIcon` has no such second
    // choice.
    if (Subuser* child = Subusers::ActiveChild()) return child->name;
    if (Children() && Children()->Count() > 0) return Children()->Item(0).name;
    return {};
}

static std::optional<int> ChildIcon() {
    if (Subuser* child = Subusers::ActiveChild()) return child->icon;
    return {};
}

static bool NeedsFirstChild() {
    // `IsLoaded` comes before the count, because a list not yet loaded says nothing about whether
    // there are children.
    return Children() && Children()->IsLoaded() && Children()->Count() == 0 && !TxSchool::userIsSchoolAccount();
}

Neighbours neighbours{
    .account = AccountFlags,
    .childName = ChildName,
    .childIcon = ChildIcon,
    .needsFirstChild = NeedsFirstChild,
    .panelCutscene = [](const std::string& cutscene) { TxPanelCutscene::sceneToSpawn = cutscene; },
};
