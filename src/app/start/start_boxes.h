#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/drawing/text.h"

/// What the box "VersionNumberNotValid" holds: the app is too old.
class VelmorMessageBoxVersionNumberNotValid : public Component {
public:
    static inline std::string versionApp, versionOnline;  // set before the box is shown

    void OnClickGetNewAppVersion();

private:
    void Started() override;

    Ref<Text> txtVersions;

    SCENE_VALUES(VelmorMessageBoxVersionNumberNotValid, Component, txtVersions, OnClickGetNewAppVersion)
};

/// What the box "ServerMaintenance" holds. Nothing can be done but to come back later, so the app ends with its button
/// and also when it is put aside.
class VelmorMessageBoxServerMaintenance : public Component {
public:
    void OnClickReload();

private:
    void Created() override;

    SCENE_VALUES(VelmorMessageBoxServerMaintenance, Component, OnClickReload)
};

/// What the box "DeepLinkPopup" holds: whether the link has signed this device in. It stays while the app goes on to
/// the menu, and above whatever box that opens. The box of a newer link takes its place.
class VelmorMessageBoxDeepLinkPopup : public Component {
public:
    /// Before the device goes over to another account; the box closes if the parents don't want that.
    void AskFirst() { Need<VelmorMessageboxCanvas>().ShowPanel(panelQuestion.Get()); }
    VelmorMessagebox::ResponseType Answer() const { return Need<VelmorMessageboxCanvas>().response; }

private:
    void Created() override;
    void Started() override;
    void EveryFrame() override;
    Task ShowOutcome();

    static inline Ref<VelmorMessageBoxDeepLinkPopup> newest;
    Ref<VelmorMessageboxPanel> panelQuestion, panelSuccess, panelError;
    Ref<Text> successText, errorSentence;

    SCENE_VALUES(VelmorMessageBoxDeepLinkPopup, Component, panelQuestion, panelSuccess, panelError, successText,
                 errorSentence)
};
