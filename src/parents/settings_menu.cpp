/*
 * Fades the settings and their dialogues in and out, and fills or adjusts what they contain. Both
 * directions go through Fade, which decides when a panel is visible and when it can be used.
 * TxSettingsMenuDialogues crosses two such fades, its own and that of the options, so that one
 * takes the other's place. The remaining components set up text, grid spacing and paleness when
 * enabled or frame by frame.
 */
#include "parents/settings_menu.h"
#include "app/settings/build_settings.h"
#include "app/texts/texts.h"
#include "backend/account/user.h"
#include "backend/transport/client.h"
#include "engine/data/text.h"
#include "engine/drawing/screen.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"

COMPONENT(TxSettingsMenu)
COMPONENT(TxSettingsMenuDialogues)
COMPONENT(TxAboutApp)
COMPONENT(AppMenuSettingsGridTweaker)
COMPONENT(AppMenuToggleTextHider)

void TxSettingsMenu::FadeIn() {
    // Fade hides the object at the end of fading out, so it has to be shown before it can fade in.
    object().Show();
    Fade(true);
}
void TxSettingsMenu::FadeOut() { Fade(false); }

void TxSettingsMenu::Fade(bool in) {
    auto& group = Need<CanvasGroup>();
    // Off in both directions and on again only once fully faded in, so a half-visible panel takes
    // no clicks.
    group.interactable = false;
    // Otherwise a fade still running would pull the same group towards the opposite value.
    Tweens::Stop(group);
    Tween(FadeTo(group, in ? 1 : 0), {.time = fadeDuration, .onEnd = [this, in] {
                                          Need<CanvasGroup>().interactable = in;
                                          object().Show(in);
                                          Faded(in);
                                      }});
}

void TxSettingsMenuDialogues::OpenDialogue(int siblingIndex) {
    options->FadeOut();
    // The index is the dialogue's position among the children here; one that matches no child
    // leaves all of them hidden.
    for (Object* dialogue : object().Children()) dialogue->Show(dialogue->Index() == siblingIndex);
    FadeIn();
}

void TxSettingsMenuDialogues::CloseDialogue() {
    options->FadeIn();
    FadeOut();
}

void TxSettingsMenuDialogues::Faded(bool in) {
    Log(in ? "TxSettingsMenuDialogue: Faded in and active" : "TxSettingsMenu: Faded out and disabled");
}

void TxAboutApp::Enabled() {
    User* account = TarnukAPI::Instance().User.Get();
    // Starts from the stored text each time, so the placeholders are there again. Without an
    // account both number and address become a dash; with an empty address only that does.
    Need<Text>().Words(
        Fill(TextOf("about_app"),
             {VelmorSettings::instance()->version().ToString(), account ? std::to_string(account->id) : "–",
              account && !account->notificationSettings.email.empty() ? account->notificationSettings.email : "–"}));
}

void AppMenuSettingsGridTweaker::Enabled() {
    int buttons = int(object().AllBelow<Button>().size());
    // Rounds up: 7 buttons in 3 columns give (7 + 2) / 3 = 3 rows, 6 give 8 / 3 = 2. The layout
    // needs at least one column.
    int rows = (buttons + layout->columns - 1) / layout->columns;
    // 16:9 is about 1.78 and 4:3 about 1.33, so 1.5 parts them. A single row also takes the
    // spacing for three.
    layout->spacing = {Screen::Ratio() > 1.5f ? horizontalFor16to9 : horizontalSpacingFor4to3,
                       rows == 2 ? verticalSpacingFor2Rows : verticalSpacingFor3Rows};
}

// Read before EveryFrame changes the alpha, so that a toggle switched on gets its own opacity
// back.
void AppMenuToggleTextHider::Started() { originalColor = myText->ColourOf(); }

void AppMenuToggleTextHider::EveryFrame() {
    myText->Alpha(parentToggleScript->IsSet() ? originalColor.a : alphaWhenInactive);
}
