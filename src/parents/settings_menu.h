#pragma once
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"
#include "engine/interface/layout.h"
#include "engine/interface/widgets.h"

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

/// Spreads the buttons of a grid over its sheet: two rows lie further apart than more, and columns by the screen's
/// shape.
class AppMenuSettingsGridTweaker : public Component {
private:
    void Enabled() override;

    Ref<Layout> layout;
    float horizontalSpacingFor4to3 = 40, horizontalFor16to9 = 40;
    float verticalSpacingFor2Rows = 36, verticalSpacingFor3Rows = 36;  // the second also for more

    SCENE_VALUES(AppMenuSettingsGridTweaker, Component, layout, horizontalSpacingFor4to3, horizontalFor16to9,
                 verticalSpacingFor2Rows, verticalSpacingFor3Rows)
};

/// Makes the words of a toggle paler while it is off.
class AppMenuToggleTextHider : public Component {
private:
    void Started() override;
    void EveryFrame() override;

    Ref<Toggle> parentToggleScript;
    Ref<Text> myText;
    float alphaWhenInactive = 0.6f;
    Colour originalColor;

    SCENE_VALUES(AppMenuToggleTextHider, Component, parentToggleScript, myText, alphaWhenInactive)
};
