#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/interface/actions.h"

// What buttons of the menus do by themselves. Each stands beside a `Button`.

/// Its object is hidden where the app doesn't hold the box.
///     "TxButtonClickShowMessagebox": { "messagebox": "LanguageSelector" }
class TxButtonClickShowMessagebox : public Component {
private:
    void Created() override;

    VelmorMsgBox::TobixMessageboxes messagebox{};

    SCENE_VALUES(TxButtonClickShowMessagebox, Component, messagebox)
};

/// On a button of a message box: leads to another box, in place of its own or, without `closeSelf`, above it.
class VelmorMessageboxButtonSwitchToBox : public Component {
private:
    void Started() override;

    VelmorMsgBox::TobixMessageboxes boxToOpenOnClick{};
    bool closeSelf = true;

    SCENE_VALUES(VelmorMessageboxButtonSwitchToBox, Component, boxToOpenOnClick, closeSelf)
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

/// Shows the terms in the browser: in German, otherwise in English.
class TxSettingsMenuOpenAGB : public Component {
public:
    void OnClickOpenAGB();

private:
    void Started() override;

    SCENE_VALUES(TxSettingsMenuOpenAGB, Component)
};
