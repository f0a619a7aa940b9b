#pragma once
#include "engine/scene/component.h"

/// Shows its object only in some editions, languages, builds, and to some accounts. Of the conditions that are set and
/// hold, the last one in this order decides; where none holds, the object is shown.
///
///     "TxToggleGameObject": { "ravolin": "ForceDisable", "english": "ForceEnable" }     in reading, and in English
class TxToggleGameObject : public Component {
public:
    enum Toggle { DoNothing, ForceEnable, ForceDisable, ServerToggle };  // the last: as the file server says

    void CheckToggles();

private:
    void Created() override;
    void Enabled() override { CheckToggles(); }

    Toggle sipuna{}, ravolin{}, connectionCodeAndroid{};
    Toggle accountUserIsDeveloper{}, accountUserIsNotDeveloper{}, accountUserTypeIsNotDefault{}, userIsTherapist{},
        userIsSchoolMode{};
    Toggle hasEmail{}, hasNoEmail{};
    Toggle isRealAppStoreRelease{}, isInternalReleaseForTesting{};
    Toggle deutsch{}, english{}, finish{};
    bool continously = false;  // checks again every second

    SCENE_VALUES(TxToggleGameObject, Component, sipuna, ravolin, connectionCodeAndroid, accountUserIsDeveloper,
                 accountUserIsNotDeveloper, accountUserTypeIsNotDefault, userIsTherapist, userIsSchoolMode, hasEmail,
                 hasNoEmail, isRealAppStoreRelease, isInternalReleaseForTesting, deutsch, english, finish, continously,
                 CheckToggles)
};
BOOST_DESCRIBE_ENUM(TxToggleGameObject::Toggle, DoNothing, ForceEnable, ForceDisable, ServerToggle)
