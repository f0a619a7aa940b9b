#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/interface/actions.h"
#include "parents/info_pages.h"

/// Opens a page of ours in the browser: in German, otherwise in English.
void OpenWebPage(std::string address);

// What buttons of the menus do by themselves. Each stands beside a `Button`.

///     "TxButtonClickShowMessagebox": { "messagebox": "LanguageSelector" }
class TxButtonClickShowMessagebox : public Component {
private:
    void Created() override;

    VelmorMsgBox::TobixMessageboxes messagebox{};

    SCENE_VALUES(TxButtonClickShowMessagebox, Component, messagebox)
};

/// Leads to the store, to the help pages, to any other address, or into a scene:
///     "TxButtonClickGotoLinkTarget": { "urlPresets": "CustomScene", "linkTarget": "CS_Credits" }
class TxButtonClickGotoLinkTarget : public Component {
public:
    enum PresetUrls { AppStore, RateUs, Kelbrin, CustomUrl, CustomScene };  // Kelbrin: the help pages

private:
    void Created() override;
    void Go();

    PresetUrls urlPresets = AppStore;
    std::string linkTarget;

    SCENE_VALUES(TxButtonClickGotoLinkTarget, Component, urlPresets, linkTarget)
};
BOOST_DESCRIBE_ENUM(TxButtonClickGotoLinkTarget::PresetUrls, AppStore, RateUs, Kelbrin, CustomUrl, CustomScene)

/// The way to the help is closed during the assessment's tests.
class AppMenuInfoButton : public Component {
private:
    void Created() override;
    void SceneLoaded(const std::string& scene);

    SCENE_VALUES(AppMenuInfoButton, Component)
};

/// On a button of a message box: leads to another box, in place of its own or, without `closeSelf`, above it.
class VelmorMessageboxButtonSwitchToBox : public Component {
private:
    void Started() override;

    VelmorMsgBox::TobixMessageboxes boxToOpenOnClick{};
    bool closeSelf = true;
    VelmorMessageBoxInfomenu::InfoSubpages infoPageToSwitchTo = VelmorMessageBoxInfomenu::None;  // a topic of the help

    SCENE_VALUES(VelmorMessageboxButtonSwitchToBox, Component, boxToOpenOnClick, closeSelf, infoPageToSwitchTo)
};

/// Keeps children from what is for grown-ups: it happens only when the button is held for a moment.
///     "HeldButton": { "held": "AppMenu/AppMenu.OnShowMenu" }
class HeldButton : public Component {
private:
    void EveryFrame() override;

    Actions held;
    float heldFor = 0;  // seconds

    SCENE_VALUES(HeldButton, Component, held)
};

/// Shows the terms in the browser.
class TxSettingsMenuOpenAGB : public Component {
public:
    static void OnClickOpenAGB();

private:
    void Started() override;

    SCENE_VALUES(TxSettingsMenuOpenAGB, Component)
};
