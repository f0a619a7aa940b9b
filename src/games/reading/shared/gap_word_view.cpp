/*
 * Builds a word from text boxes and gap boxes, and leads the typing through the gaps. SetTask
 * creates the boxes and focuses the first gap; Enter then moves the focus on or stores the
 * responses and raises Answered. taskInputTexts and solutions run in parallel, with
 * currentInputIndex pointing into both, so they must be filled together. Changes to a gap's text
 * are followed by AdjustLayout, which sets the widths and the shift key.
 */
#include "games/reading/shared/gap_word_view.h"
#include "engine/data/text.h"
#include "engine/interface/layout.h"
#include "engine/tweens/tween.h"
#include "framework/reading/sounds.h"
#include "framework/reading/word_marks.h"
#include <algorithm>

COMPONENT(GapWordView)

using namespace reading;

static Object& FrameOf(const Text& gap) { return *gap.object().Parent()->Child("frame"); }

void GapWordView::Started() {
    PrepareKeyboard(*keyboardScript, QaKeyboardLayout::NoNumbersNoShiftNoToggle, longestGap);
    keyboardScript->onEnterKeyPressed.Add(this, &GapWordView::OnPressCheckmark);
    keyboardScript->onUpdateInput.Add(this, &GapWordView::AdjustLayout);
    panelTask->Hide();
}

void GapWordView::ControlKeyboard(KeyboardMode mode, std::string_view letter) {
    // Hide is the one mode that touches the panel; showing it again is up to SetTaskVisible.
    if (mode == KeyboardMode::Hide) panelTask->Hide();
    reading::ControlKeyboard(*keyboardScript, mode, letter);
}

// ---- the word

void GapWordView::SetTask(const std::string& word) {
    KillTextContainers();
    solutions = GapsOf(word);
    enteredSolutions.clear();
    // "Schlü[ss]e[l]" gives the pieces "Schlü", "[ss]", "e" and "[l]"; the bracket tells which
    // prefab to copy.
    for (const std::string& piece : SplitAtBrackets(word)) {
        bool isGap = piece.starts_with('[');
        Object& box = Copy(isGap ? *taskInputPrefab : *taskTextPrefab, panelInput.Get());
        box.name = isGap ? "Task Input [_]" : "Task Text [" + piece + "]";
        box.Show();
        Text* text = box.GetBelow<Text>(Hidden::Included);
        text->Words(isGap ? "" : piece);
        if (isGap) taskInputTexts.push_back(text);
    }
    // Throws if the word has no gap, so SetTask needs at least one.
    SetInputFocus(0);
    SetInputFrameActive(false);
    ShowEar(false);
    panelInput->Show();
}

void GapWordView::KillTextContainers() {
    // The references go first, so that none is left to a destroyed text.
    taskInputTexts.clear();
    while (!panelInput->Children().empty()) DestroyNow(panelInput->Child(0));
}

void GapWordView::SetInputFrameActive(bool active) {
    for (size_t i = 0; i < taskInputTexts.size(); i++)
        FrameOf(*taskInputTexts[i]).Need<Sprite>().Show(inputTextures.at(active && i == currentInputIndex ? 0 : 1));
}

void GapWordView::ShakeInput() { Tween(PunchScale(*panelInput, {0.3f, 0.3f, 0}), {.time = 0.4f}); }

/// All empty gaps are equally wide: they don't tell how many letters are missing.
void GapWordView::AdjustLayout() {
    constexpr float emptyGap = 220, gapMargins = 90, shortestPanel = 1000, panelMargins = 340;
    for (auto& gap : taskInputTexts) {
        float letters = gap->Natural().x;
        // With a frame, letters 100 wide leave the gap at 220 and letters 150 wide stretch it to
        // 240. Without one the box fits the letters closely, so the word reads as a whole.
        float width = FrameOf(*gap).IsShown() ? std::max(emptyGap, letters + gapMargins) : letters;
        gap->object().Parent()->Need<Rectangle>().Width(width);
    }
    // Follows the loop because the preferred width depends on the boxes that were just resized.
    panelTask->Need<Rectangle>().Width(
        std::max(shortestPanel, panelInput->Need<Layout>().Preferred().x + panelMargins));

    // Between KillTextContainers and the next SetTask there is no current gap to look up.
    if (taskInputTexts.empty()) return;
    const std::string& solution = solutions[currentInputIndex];
    // Shift is on for a solution that begins with a capital, until its first letter is typed.
    keyboardScript->SetShiftMode(taskInputTexts[currentInputIndex]->Words().empty() &&
                                 FirstLower(solution) != solution);
}

// ---- the answer

void GapWordView::SetInputFocus(size_t gap) {
    currentInputIndex = gap;
    keyboardScript->OnAttachInputField(*taskInputTexts.at(gap));
    SetInputFrameActive(true);
    AdjustLayout();
}

/// Whether it goes on to the next gap is decided by the first gap, also in a later one.
void GapWordView::OnPressCheckmark() {
    // For "Schlü[ss]e[l]", "ss" and Enter lead to the second gap, where the next Enter submits.
    // Anything else in the first gap submits at once, with the second still blank.
    if (currentInputIndex + 1 < taskInputTexts.size() && taskInputTexts[0]->Words() == solutions[0]) {
        SetInputFocus(currentInputIndex + 1);
        PlaySharedAudioClip(Clips::shared_sfx_ding);
        return;
    }
    SaveResponses();
    Answered.Raise();
}

// Equal entries are stored once and blank ones skipped, so positions in this list don't correspond
// to gaps.
void GapWordView::SaveResponses() {
    enteredSolutions.clear();
    for (auto& gap : taskInputTexts)
        if (!Trim(gap->Words()).empty() && std::ranges::count(enteredSolutions, gap->Words()) == 0)
            enteredSolutions.push_back(gap->Words());
}

bool GapWordView::AnswerIsCorrect() const {
    // The comparison is exact and in order: an entry with an extra space, or two solutions
    // swapped, is wrong.
    return std::ranges::equal(taskInputTexts, solutions, {}, [](auto& gap) { return gap->Words(); });
}

void GapWordView::ShowSolution(bool removeFrame) {
    // Must precede the loop, which overwrites the entries. A second call for the same word would
    // store the solutions as responses.
    SaveResponses();
    for (size_t i = 0; i < taskInputTexts.size(); i++) {
        Text& gap = *taskInputTexts[i];
        gap.Words(solutions[i]);
        if (!removeFrame) continue;
        FrameOf(gap).Hide();
        gap.ColourOf(blueColor);
    }
    AdjustLayout();
}

// Reverses ShowSolution(false); frames hidden and colours set by ShowSolution(true) stay that way.
void GapWordView::HideSolution() {
    for (auto& gap : taskInputTexts) gap->Words("");
    keyboardScript->OnResetText();
    AdjustLayout();
}

Object& GapWordView::PlayEffect(const Particles& effect, const Object& at) {
    Object& copy = Copy(effect.object(), at.Parent());
    copy.Place(at.Place());
    copy.Show();
    // A particle emitted at the very end still has its lifetime ahead: 1 second of emission and
    // 0.5 of life keep the copy for 1.5.
    DestroyAfter(&copy, effect.Duration() + effect.Lifetime());
    return copy;
}
