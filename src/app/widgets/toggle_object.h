#pragma once
#include "engine/scene/component.h"

/// Shows its object only in some editions, languages, builds, and to some accounts. Of the conditions that are set and
/// hold, the last one in this order decides; where none holds, the object is shown. Any setting of
/// `connectionCodeAndroid` leaves it to the file server.
///
///     "TxToggleGameObject": { "ravolin": "ForceDisable", "english": "ForceEnable" }     in reading, and in English
class TxToggleGameObject : public Component {
public:
    enum Toggle { DoNothing, ForceEnable, ForceDisable, ServerToggle };  // the last hides
    enum Activation { JustAtStart, Continously, AtStartAndOnEnable };    // the second: also while it is hidden

    void CheckToggles();

private:
    void Created() override;
    void Enabled() override { CheckToggles(); }

    Toggle sipuna{}, ravolin{}, connectionCodeAndroid{}, android{};
    Toggle ios{}, connectionCodeIos{}, amazon{}, editorOverride{};  // never hold: the app is one for Android
    Toggle accountUserIsDeveloper{}, accountUserIsNotDeveloper{}, accountUserTypeIsNotDefault{}, userIsTherapist{},
        userIsSchoolMode{};
    Toggle hasEmail{}, hasNoEmail{};
    Toggle isRealAppStoreRelease{}, isInternalReleaseForTesting{};
    Toggle deutsch{}, english{}, finish{};  // hold only while the object is active
    Activation checkToggle = JustAtStart;

    SCENE_VALUES(TxToggleGameObject, Component, sipuna, ravolin, connectionCodeAndroid, android, ios, connectionCodeIos,
                 amazon, editorOverride, accountUserIsDeveloper, accountUserIsNotDeveloper, accountUserTypeIsNotDefault,
                 userIsTherapist, userIsSchoolMode, hasEmail, hasNoEmail, isRealAppStoreRelease,
                 isInternalReleaseForTesting, deutsch, english, finish, checkToggle, CheckToggles)
};
BOOST_DESCRIBE_ENUM(TxToggleGameObject::Toggle, DoNothing, ForceEnable, ForceDisable, ServerToggle)
BOOST_DESCRIBE_ENUM(TxToggleGameObject::Activation, JustAtStart, Continously, AtStartAndOnEnable)
