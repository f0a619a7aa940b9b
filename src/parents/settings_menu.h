#pragma once
#include "engine/interface/canvas.h"

/// A panel that fades in and out; hidden until then, and out of reach until it is there. The settings are one.
class TxSettingsMenu : public Component {
public:
    void FadeIn();
    void FadeOut();

private:
    void Fade(bool in);
    virtual void Faded(bool) {}

    float fadeDuration = 0.25f;

    SCENE_VALUES(TxSettingsMenu, Component, fadeDuration, FadeIn, FadeOut)
};

/// Holds dialogues of the settings, of which one at a time takes their place.
class TxSettingsMenuDialogues : public TxSettingsMenu {
public:
    void OpenDialogue(int siblingIndex);
    void CloseDialogue();

private:
    void Faded(bool in) override;

    Ref<TxSettingsMenu> options;

    SCENE_VALUES(TxSettingsMenuDialogues, TxSettingsMenu, options, OpenDialogue, CloseDialogue)
};

/// Fills version, account and its e-mail address into the text on its object: what one is asked for when one needs
/// help.
class TxAboutApp : public Component {
private:
    void Enabled() override;

    SCENE_VALUES(TxAboutApp, Component)
};
