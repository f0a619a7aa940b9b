/*
 * Runs one word of the wall: it shows the first part, takes the runes for its slots and reveals
 * the whole word. `Place` does the main work: it claims the selection, flies the held rune in, has
 * the view judge it, and then either fixes it or hands over to the solution.
 */
#include "engine/data/text.h"
#include "engine/interface/widgets.h"
#include "engine/tweens/tween.h"
#include "games/reading/runes/runes_view.h"

COMPONENT(m4g18ClickableObjectTop)

void WordSlot::Created() {
    Middle().Parent()->Need<Button>().clicked.Add(this, [this] { OnClickMiddle(false); });
    Right().Parent()->Need<Button>().clicked.Add(this, [this] { OnClickRight(false); });
}

void WordSlot::Initialize(const TaskItem& item, int idOfTheWord) {
    wordId = idOfTheWord;
    currentItem = item;
    textLeft->Words(Trim(item.syllables.at(0)));
    textReveal->Words(item.word);
    middlePartWasSet = item.wordPrefix.empty();
    Middle().Parent()->Show(!middlePartWasSet);
    canvasNonRevealStuff->interactable = true;
    object().Show();
    Tween(FadeTo(*canvasNonRevealStuff, 1), {.time = 1});
}

void WordSlot::Reset() {
    object().Hide();  // that ends a placement
    // Fades still running would overwrite the alpha values set below.
    Tweens::StopBelow(object());
    wordId = -1;
    middlePartWasSet = rightPartWasSet = false;
    SetGlow(*imageGlowMiddle, false);
    SetGlow(*imageGlowRight, false);
    imageMiddle->Alpha(1);
    imageRight->Alpha(1);
    textReveal->Alpha(0);
    particleEffect->Hide();
}

void WordSlot::ShowReveal(bool wasCorrect) {
    ui->PlaySfx(m4g18UI::WordReveal, 0.7f);
    canvasNonRevealStuff->interactable = false;
    particleEffect->Show();
    Tween({FadeTo(*canvasNonRevealStuff, 0), FadeTo(*textReveal, wasCorrect ? 1 : 0.5f).From(0)}, {.time = 1});
}

void WordSlot::SetGlow(Sprite& glow, bool on) {
    glow.object().Show(on);
    // Fades in from 0, where switching off has left it.
    if (on) Tween(FadeTo(glow, 1), {.time = 1});
    else glow.Alpha(0);
}

void WordSlot::FadeAway(Sprite& image, Sprite& glow, float delay) {
    Tween({FadeTo(image, 0), FadeTo(glow, 0)}, {.time = 0.5f, .delay = delay});
}

Task WordSlot::Place(bool isMiddle, bool autoFinish) {
    m4g18UI::Selection& selection = ui->selection;
    if (selection.clickedTopItem && selection.clickedTopItem.Get() != this) co_return;  // one word after the other
    Ref<Rune> rune = selection.Held(isMiddle);
    // A tap on a slot without a fitting rune in hand changes nothing, not even the chosen word.
    if (!rune) co_return;

    Ref<Object> slot = isMiddle ? &Middle() : &Right();
    // Comes back on at the end for a right rune only; after a wrong one it is still off when the
    // solution starts.
    ui->InputEnabled(false);
    SetGlow(isMiddle ? *imageGlowMiddle : *imageGlowRight, true);
    selection.clickedTopItem = this;
    if (!autoFinish) selection.lastClickedResponse.push_back(FirstPart());
    rune->MoveToAnchoredGameobject(*slot);
    co_await Seconds(1);

    if (!(isMiddle ? ui->IsLeftWordPartCorrect() : ui->IsRightWordPartCorrect())) {
        rune->Shake();
        co_await Seconds(2);
        rune->MoveBackToBottom();
        // `clickedTopItem` stays set, as the solution reads from it which word to complete.
        ui->ShowSolution();
        co_return;
    }

    if (isMiddle && !rightPartWasSet) SetGlow(*imageGlowRight, true);
    rune->SetToAnchoredGameobject(*slot);
    co_await Seconds(1);
    if (isMiddle) {
        // Set only once the rune has landed: `WordIsFinished` builds on it, and the word would
        // otherwise count as done in mid-flight.
        middlePartWasSet = true;
        FadeAway(*imageMiddle, *imageGlowMiddle, 1);
    } else {
        rightPartWasSet = true;
        if (!middlePartWasSet) SetGlow(*imageGlowMiddle, true);
        if (!currentItem.wordPrefix.empty()) FadeAway(*imageRight, *imageGlowRight, 2);
    }
    selection.waitingToSet = false;
    ui->InputEnabled(true);
}
