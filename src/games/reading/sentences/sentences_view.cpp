/*
 * Moves the monitor, the answer field and the scenery of the sentence game. Typing reaches
 * AdjustLayout through the keyboard's update event, and Enter reaches the game through
 * OnPressCheckmark and Answered. ControlKeyboard keeps panel, input frame and keyboard in step, so
 * mode changes should go through it. The animations run on after the calls that start them; the
 * reward sequence alone waits, with fixed pauses.
 */
#include "games/reading/sentences/sentences_view.h"
#include "app/utility.h"
#include "engine/tweens/tween.h"
#include "framework/reading/sounds.h"

COMPONENT(m4g13_ui)

using namespace reading;

void m4g13_ui::Started() {
    constexpr int longestAnswer = 25;
    PrepareKeyboard(*keyboardScript, QaKeyboardLayout::StandardWithoutNumber, longestAnswer);
    keyboardScript->onEnterKeyPressed.Add(this, &m4g13_ui::OnPressCheckmark);
    keyboardScript->onUpdateInput.Add(this, &m4g13_ui::AdjustLayout);
    ControlKeyboard(KeyboardMode::Hide);
    Tweens::ReplaceBelow(*monitor);
}

std::shared_ptr<const SoundClip> m4g13_ui::PlaySfx(Sfx sfx) {
    // audioClips has no entry for Instruction, so the index is shifted: Sonar is 0, Reveal 1 and
    // SpaceTravel 2.
    return TxUtility::PlayClipSafe(sfx == Instruction ? AdditionalClip("_instruction") : audioClips.at(sfx - Sonar));
}

// ---- the monitor

void m4g13_ui::ControlMonitor(MonitorMode mode) {
    switch (mode) {
    case MonitorMode::Zoom:
        // Set as the movement starts, so it tells where the monitor is heading and not that it has
        // arrived.
        monitorZoomed = true;
        Tween({ScaleTo(*monitor, 2), AnchoredMoveYTo(*monitor, -250)}, {.time = 1.2f, .ease = Ease::SineInOut});
        return;
    case MonitorMode::Unzoom:
        monitorZoomed = false;
        Tween(ScaleTo(*monitor, 1), {.time = 1.2f, .ease = Ease::SineInOut});
        Tween(AnchoredMoveYTo(*monitor, 0), {.time = 1.3f, .ease = Ease::SineInOut});
        return;
    case MonitorMode::TurnOn: Tween(ScaleYTo(*monitorLight, 1), {.time = 0.5f, .ease = Ease::BackOut}); return;
    case MonitorMode::TurnOff: Tween(ScaleYTo(*monitorLight, 0), {.time = 0.3f}); return;
    }
}

void m4g13_ui::ControlCursor(CursorMode mode) {
    constexpr int belowTheWords = -60;
    Ref<TutorialHandCursor> cursor = TutorialHandCursor::instance;
    switch (mode) {
    case CursorMode::PointAtMonitorAndClickLoop: return cursor->MoveToTransformAndStartClickLoop(*monitorLight, 1);
    case CursorMode::PointAtMonitor: return cursor->MoveToTransform(*monitorLight, 1, 0, belowTheWords);
    case CursorMode::ClickLoop: return cursor->ClickAnimation(true, true);
    case CursorMode::ClickOnce: return cursor->ClickAnimation(true);
    case CursorMode::Hide: return cursor->HideCursorToBottomOfScreen();
    }
}

// ---- the answer

void m4g13_ui::SetTask(const std::string& sentence, bool clearInput) {
    ShowTextOnMonitor(sentence);
    if (clearInput) taskInput->Words("");
    keyboardScript->OnAttachInputField(*taskInput);
    AdjustLayout();
}

void m4g13_ui::ControlKeyboard(KeyboardMode mode, std::string_view letter) {
    using enum KeyboardMode;
    reading::ControlKeyboard(*keyboardScript, mode, letter);
    // Other modes leave the panel as it is; Blocked, for example, keeps the answer in view.
    if (mode == Show || mode == Hide) panelTask->Show(mode == Show);
    if (mode == Blocked || mode == Hide) SetInputFrameActive(false);
    if (mode == Active || mode == HighlightLetter) SetInputFrameActive(true);
    if (mode == HighlightLetter) {
        // Appends to what is there: "ha" with the letter "t" becomes "hat". The width is then
        // adjusted by hand for the new text.
        taskInput->Words(GetAnswerText() + std::string(letter));
        AdjustLayout();
    }
}

void m4g13_ui::OnPressCheckmark() {
    // Blocks the keys before the listeners hear of the answer, so the text they read is the one
    // that was entered.
    ControlKeyboard(KeyboardMode::Blocked);
    Answered.Raise();
}

void m4g13_ui::AdjustLayout() {
    constexpr float emptyField = 760, margins = 120;
    // Text 600 wide needs 720 and leaves the field at 760; text 700 wide stretches it to 820.
    inputImage->Need<Rectangle>().Width(std::max(emptyField, taskInput->Natural().x + margins));
    // Once a letter stands in the field, shift is left alone, so a capital can be followed by
    // small letters.
    if (GetAnswerText().empty() && automaticShift) keyboardScript->SetShiftMode(*automaticShift);
}

// ---- outside

void m4g13_ui::StarTravel() {
    PlaySfx(SpaceTravel);
    pilot->Play("spell");
    pilot->Queue("idle");
    universe->StarTravel(3);
}

void m4g13_ui::SonarEffect() {
    PlaySfx(Sonar);
    Object& ring = Copy(*sonarTargetPrefab, universe->PlanetScene());
    ring.Show();
    Tween(ScaleTo(ring, 1).From(0), {.time = 1});
    // The fade outlasts the growth by 0.8 seconds, so its end is the point at which the copy can
    // be destroyed.
    Tween(FadeTo(ring.Need<Sprite>(), 0), {.time = 1.8f, .onEnd = [&ring] { Destroy(&ring); }});
}

Task m4g13_ui::ShowReward() {
    ControlKeyboard(KeyboardMode::Hide);
    co_await Seconds(1.5f);
    ShowTextOnMonitor("");
    constexpr float belowView = -1600;
    Tween(AnchoredMoveYTo(*monitor, belowView), {.time = 1.2f, .ease = Ease::SineIn});
    // Returns while the creature is still shrinking, so the applause accompanies its exit.
    co_await SpaceCreatures();
    PlaySharedAudioClip(Clips::shared_sfx_rewardapplause);
    co_await Seconds(2.5f);
    StarTravel();
    co_await Seconds(4);
}

/// Ends when the creature begins to leave.
Task m4g13_ui::SpaceCreatures() {
    Ref<Object> creature = unusedRewardCreatures.Take(rewardCreatures);
    creature->Show();
    Tween(ScaleTo(*creature, 2).From(0),
          {.time = 1.5f, .delay = 0.1f, .ease = Ease::BackOut, .onStart = [this] { PlaySfx(Reveal); }});
    co_await Seconds(3.5f);
    // The creature is captured by value because this coroutine ends before the 1.5 seconds are
    // over.
    Tween(ScaleTo(*creature, 0), {.time = 1.5f, .ease = Ease::BackIn, .onEnd = [creature] { creature->Hide(); }});
}
