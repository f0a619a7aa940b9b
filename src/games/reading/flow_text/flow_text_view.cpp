/*
 * Carries out what the game asks of the sledge scene, mode by mode: the text panel, the ride past
 * the screens, the sledge, the hand cursor and the sounds. Started sets the starting state and
 * ties the OK button to the words: panelText reports whether any word is selected, and
 * ControlPanel switches the button by it. Movements are tweens that outlast the call that starts
 * them, so the modes that place the panel or the screens first stop or complete a running one.
 */
#include "games/reading/flow_text/flow_text_view.h"
#include "app/utility.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g15_ui)

static constexpr int screenMove = 1;  // the id of its tween
static constexpr float panelBelow = -500, panelInSight = 437;

void m4g15_ui::Started() {
    panelText->SelectionChanged.Add(this, [this](bool any) {
        PlaySfx(Interaction);
        ControlPanel(any ? PanelMode::InputActive : PanelMode::InputInactive);
    });
    ControlScreen(ScreenMode::Reset);
    ControlPanel(PanelMode::InitialPosition);
    HappyElves();
}

void m4g15_ui::PlaySfx(Sfx sfx, float volume, bool oneShot) {
    if (oneShot) {
        TxUtility::PlayClipSafe(audioClips.at(sfx), volume);
    } else {
        sfxSourceTension->clip = audioClips.at(sfx);
        sfxSourceTension->Play();
    }
}

// ---- the panel

void m4g15_ui::ControlPanel(PanelMode mode) {
    switch (mode) {
    case PanelMode::InitialPosition:
        // A slide still running would go on moving the panel after it has been placed below the
        // screen.
        Tweens::Stop(*panelInput);
        panelInput->Hide();
        panelInput->Place({0, panelBelow});
        panelIsOnScreen = false;
        return ShowOkButton(false, false);
    case PanelMode::OffScreen:
        Tween(AnchoredMoveYTo(*panelInput, panelBelow),
              {.time = 0.5f, .ease = Ease::BackIn, .onEnd = [this] { ControlPanel(PanelMode::InitialPosition); }});
        // The flag is read and cleared in one step, so the swoosh sounds only if the panel was in
        // sight, not when it is sent away twice.
        if (std::exchange(panelIsOnScreen, false)) PlaySfx(Swoosh);
        return ShowOkButton(false, false);
    case PanelMode::OnScreen:
        // A slide out that is still running is finished first. Show has to come after it, because
        // the end of that slide hides the panel.
        Tweens::Complete(*panelInput);
        panelInput->Show();
        Tween(AnchoredMoveYTo(*panelInput, panelInSight), {.time = 0.5f, .ease = Ease::BackOut});
        if (!std::exchange(panelIsOnScreen, true)) PlaySfx(Swoosh);
        return;
    case PanelMode::InputInactive: return ShowOkButton(false, false);
    // Among the panel modes only this one makes the canvas interactable again after Lock; OnScreen
    // leaves it as it was.
    case PanelMode::InputActive: inputCanvas->interactable = true; return ShowOkButton(true, true);
    case PanelMode::InputFakeActive: return ShowOkButton(false, true);
    case PanelMode::Lock: inputCanvas->interactable = false; return;
    }
}

// Function and look are set apart, so that InputFakeActive can show a bright button that takes no
// tap.
void m4g15_ui::ShowOkButton(bool works, bool looksActive) {
    okButton->interactable = works;
    OkButton().Child(0)->Need<Sprite>().ColourOf(looksActive ? activeColor : inactiveColor);
}

void m4g15_ui::SetPanelText(const std::string& text, const std::string& correctText,
                            const std::string& textContentWithMarkup) {
    panelText->SetText(text, correctText);
    textWithMarkupBackground->Words(textContentWithMarkup);
    // A new text starts with the bubble hidden. Passing false leaves the words as they are, while
    // true would also put them right through ShowFeedback.
    ShowTextWithMarkup(false);
}

void m4g15_ui::ShowTextWithMarkup(bool active) {
    textWithMarkupBackground->object().Parent()->Show(active);
    if (active) panelText->ShowFeedback();
}

void m4g15_ui::ShowExample() {
    SetPanelText("Er ruft: „{hallo}, kleiner {hund}!“", "Er ruft: „Hallo, [kleiner Hund!“]",
                 "Er ruft: „Hallo, <color=#398190>kleiner Hund</color>!“");
    ControlPanel(PanelMode::OnScreen);
}

// ---- the ride

void m4g15_ui::ControlScreen(ScreenMode mode) {
    // MoveScreens moves by a distance, not to a place, so a ride under way has to reach its end
    // first. With screens 1000 wide, a step broken off at -400 and followed by another would stop
    // at -1400, between two screens.
    if (mode != ScreenMode::None) Tweens::Complete(screenMove);
    switch (mode) {
    case ScreenMode::None: return;
    case ScreenMode::Next: playerAnimation->Trigger("positiveFeedback"); return MoveScreens(1, 1);
    case ScreenMode::NextNext: return MoveScreens(2, 0.65f);
    case ScreenMode::Reset: ShuffleScreens(); return scrollingScreens->Place({});
    // The party is the last screen: with six screens of width 1000 the row is placed at -5000.
    case ScreenMode::Reward: return scrollingScreens->Place({-ScreenWidth() * (gameScreens.size() - 1), 0});
    }
}

void m4g15_ui::MoveScreens(int count, float seconds) {
    Tween(AnchoredMoveBy(*scrollingScreens, {-count * ScreenWidth(), 0}),
          {.time = seconds, .ease = Ease::QuadInOut, .id = screenMove});
}

/// Start and party stay at the ends.
void m4g15_ui::ShuffleScreens() {
    int count = int(gameScreens.size());
    gameScreens.front()->object().ToBack();
    // Only the order among the siblings changes; gameScreens keeps its own. Index 0 is never
    // drawn, so the start stays first, but count - 1 can be, which pushes the party from the end.
    // That is why the party is moved there after the loop. The signed count lets the loop run zero
    // times when there are fewer than four screens.
    for (int i = 1; i <= count - 3; i++) gameScreens[i]->object().Index(Random().Inclusive(1, count - 1));
    gameScreens.back()->object().ToFront();
}

void m4g15_ui::ControlPlayer(PlayerMode mode, bool forceLaugh) {
    constexpr float outOfSight = 1800;
    switch (mode) {
    case PlayerMode::Positive:
        if (Random().Float() > 0.5f || forceLaugh) PlaySfx(Happy, 0.2f);
        [[fallthrough]];
    case PlayerMode::Smile: return playerAnimation->Trigger("happy");
    case PlayerMode::Negative: playerAnimation->Trigger("negativeFeedback"); return PlaySfx(Sad, 0.2f);
    case PlayerMode::ToParty:
        playerAnimation->Trigger("positiveFeedback");
        // The steps run one after the other: the sledge leaves to the right, jumps unseen to the
        // left side at its old height, and drives in to the middle. The dance sound waits for its
        // arrival.
        Sequence({{AnchoredMoveXTo(*playerContainer, outOfSight), {.time = 1, .delay = 1}},
                  [this] {
                      playerContainer->Place({-outOfSight, playerContainer->Place().y});
                  },
                  {AnchoredMoveXTo(*playerContainer, 0), {.time = 1, .delay = 1}},
                  [this] { PlaySfx(Dance); }});
        return;
    }
}

void m4g15_ui::HappyElves() {
    for (auto& elf : rewardElves) {
        // With an angle of 10 an elf turns to -10, 0, 10 and 0, one second each. Ending upright
        // lets the next round join without a jerk, and the random angles keep the elves from all
        // swinging alike.
        float angle = Random().Inclusive(5, 14);
        std::vector<Leg> legs;
        for (float to : {-angle, 0.0f, angle, 0.0f}) legs.emplace_back(TurnTo(*elf, to), TweenOptions{.time = 1});
        Sequence(std::move(legs), {.loops = -1});
    }
}

// The flag speaks of the scene, not of the black sheet: visible means that the sheet goes to 0.
void m4g15_ui::Fade(bool visible) { Tween(FadeTo(*blackFadeout, visible ? 0 : 1), {.time = fadeTime}); }

void m4g15_ui::Crossfade() {
    Sequence({{FadeTo(*blackFadeout, 1), {.time = fadeTime}}, {FadeTo(*blackFadeout, 0), {.time = fadeTime}}});
}

void m4g15_ui::ControlCursor(CursorMode mode, const std::string& targetWord) {
    TutorialHandCursor& cursor = *TutorialHandCursor::instance;
    switch (mode) {
    case CursorMode::PointAtPlayer: return cursor.MoveToTransformAndStartClickLoop(*buttonPlayerStartPosition, 1);
    case CursorMode::ClickLoop: return cursor.ClickAnimation(true, true);
    case CursorMode::ClickOnce: return cursor.ClickAnimation(true);
    case CursorMode::Hide: return cursor.HideCursorToBottomOfScreen();
    case CursorMode::MoveToWord:
        // The word is looked up as it is seen at the moment, so its capital counts. If it isn't
        // found, the hand stays where it is.
        if (Object* word = panelText->GetWordTransformn(targetWord)) cursor.MoveToTransform(*word, 1);
        return;
    case CursorMode::MoveToOkButton: Log(OkButton().name); return cursor.MoveToTransform(*OkButton().Child(0), 1);
    }
}
