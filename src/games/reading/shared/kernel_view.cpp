/*
 * Drives the keyboard, the word line and the sliding relative. Started connects the keyboard,
 * whose Enter key raises Confirmed with the text of the input field. SetWord fills prefix, suffix
 * and relative and keeps the word for RevealWord, which later replaces the three fields by the
 * whole word. OnResetTaskView brings everything back to the state before a task, even in the
 * middle of a slide.
 */
#include "games/reading/shared/kernel_view.h"
#include "engine/drawing/sprite.h"
#include "engine/tweens/tween.h"
#include "framework/reading/keyboard_modes.h"
#include "games/reading/shared/word_rows.h"

using namespace reading;

namespace {

constexpr int longestInput = 4;  // letters
constexpr float slideTime = 0.3f;
constexpr float cardRim = 90;  // beside the relative

/// Writes the word so that the middle of its kernel lies on the field's anchor.
void WriteAroundKernel(Text& field, const kernels::WordParts& word) {
    field.Words(HighlightWord(word.prefix, word.stem, word.suffix));
    // These count letters, not the colour tags. For "B[äu]me" first is 1 and last is 2, so the
    // middle lies halfway between the left edge of "ä" and the right edge of "u". If that is at
    // 130, the field moves to -130.
    int first = Length(word.prefix), last = first + std::max(Length(word.stem) - 1, 0);
    float middle = (field.CharacterBox(first).left + field.CharacterBox(last).Right()) / 2;
    field.Need<Rectangle>().Anchored({-middle, 0});
}

}  // namespace

void KernelView::Started() {
    // Read before anything slides: both HideRelative and the reset return to this height.
    relativeStartY = relativeCanvasGroup->object().Place().y;
    PrepareKeyboard(*keyboard, QaKeyboardLayout::NoNumbersNoShiftNoToggle, longestInput);
    keyboard->OnAttachInputField(*inputTextField);
    keyboard->onEnterKeyPressed.Add(this, [this] { Confirmed.Raise(inputTextField->Words()); });
    keyboard->onUpdateInput.Add(this, &KernelView::OnUpdateInput);
}

// ---- the keyboard

void KernelView::ShowKeyboard() {
    if (keyboard->keyboardActive) return;
    keyboard->SetKeyboardVisibility(true, true);
    // A fade still running the other way would pull at the same opacity.
    Tweens::Stop(*wordBoxCanvasGroup);
    Tween(FadeTo(*wordBoxCanvasGroup, 1), {.time = 1});
}

void KernelView::HideKeyboard() {
    if (!keyboard->keyboardActive) return;
    ControlKeyboard(*keyboard, KeyboardMode::Hide);
    Tweens::Stop(*wordBoxCanvasGroup);
    Tween(FadeTo(*wordBoxCanvasGroup, 0), {.time = wordBoxFadeOutTime});
}

void KernelView::ToggleKeyboardInput(bool on) {
    ControlKeyboard(*keyboard, on ? KeyboardMode::Active : KeyboardMode::Blocked);
    inputTextField->object().Parent()->Need<Sprite>().Show(on ? "tx/gfx/ui/input_active" : "tx/gfx/ui/input");
    ShowEar(on);
}

void KernelView::ToggleKeyboardUppercase(bool shift) {
    upperCase = shift;
    keyboard->SetShiftMode(shift);
}

// Shift holds for the first letter only. It goes off once the field has text and comes back when
// that is deleted.
void KernelView::OnUpdateInput() { keyboard->SetShiftMode(upperCase && inputTextField->Words().empty()); }

void KernelView::OnKeyInput(const std::string& letter) {
    ControlKeyboard(*keyboard, KeyboardMode::HighlightLetter, letter);
    inputTextField->Words(inputTextField->Words() + letter);
}

// ---- the word

void KernelView::OnResetTaskView() {
    ToggleFields(false);
    ShowEar(false);
    wordRevealTextField->object().Hide();
    inputTextField->Words("");
    keyboard->OnResetText();

    // A skipped tutorial may have left the relative anywhere.
    Object& relative = relativeCanvasGroup->object();
    // Stopped before the relative is placed, or a running slide would carry it away again.
    Tweens::StopBelow(relative);
    relative.Need<Rectangle>().Anchored({0, relativeStartY});
    relativeCanvasGroup->Opacity(0);
    relativeTextField->Alpha(1);
}

void KernelView::SetWord(const Word& word) {
    activeWord = word;
    prefixTextField->Words(word.word.prefix);
    suffixTextField->Words(word.word.suffix);
    SetRelative(word.relative);
}

void KernelView::RevealWord() {
    ToggleFields(false);
    wordRevealTextField->object().Show();
    WriteAroundKernel(*wordRevealTextField, activeWord.word);
}

void KernelView::SetRelative(const WordParts& relative) {
    WriteAroundKernel(*relativeTextField, relative);
    // The card copies the anchor that WriteAroundKernel has just set, so the order matters. A text
    // 300 wide gets a card of 300 + 2 * 90 = 480.
    relativeCard->Anchored(relativeTextField->Need<Rectangle>().Anchored());
    relativeCard->Width(relativeTextField->Natural().x + 2 * cardRim);
}

Task KernelView::ShowRelative() {
    relativeCanvasGroup->Opacity(1);
    Tween(AnchoredMoveYTo(relativeCanvasGroup->object(), 0).Whole(), {.time = slideTime});
    co_await Seconds(slideTime);
}

Task KernelView::HideRelative() {
    Tween(AnchoredMoveYTo(relativeCanvasGroup->object(), relativeStartY).Whole(), {.time = slideTime});
    // The relative turns invisible only after the slide has had its time.
    co_await Seconds(slideTime);
    relativeCanvasGroup->Opacity(0);
}
