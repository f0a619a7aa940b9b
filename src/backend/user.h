#pragma once
#include "backend/account_records.h"
#include "engine/scene/component.h"

/// The signed-in account. It ends with the next sign-in, and whatever it still does ends with it.
class User : public Component {
public:
    std::uint64_t id = 0;    // 0 until it is loaded
    AccountSettings accountSettings;
    NotificationSettings notificationSettings;
    SchoolSettings schoolSettings;
    bool acceptedTermsAndPrivacy = false;
    std::vector<std::string> customTerms;    // identifiers in small letters

    TaskOf<bool> Load();

    SCENE_VALUES(User, Component)
};
