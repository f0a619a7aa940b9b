/*
 * Slides a sheet between its saved place and x = 0 while its canvas group fades. Both directions
 * stop running tweens first, so a reversal goes on from where the sheet is.
 */
#include "parents/sliding_gate.h"
#include "engine/tweens/tween.h"

COMPONENT(SlidingGate)

static constexpr float slideTime = 1, fadeTime = 0.5f;

void SlidingGate::Created() {
    // Must be read before the first slide, as SlideOut returns here.
    outOfView = gateTransform->Place().x;
    Need<CanvasGroup>().Opacity(0);
    Block(false);
}

void SlidingGate::Block(bool blocks) {
    auto& group = Need<CanvasGroup>();
    group.interactable = group.takesPresses = blocks;
    gateTransform->Show(blocks);
}

void SlidingGate::SlideIn() {
    Tweens::StopBelow(object());
    Block(true);
    Tween(AnchoredMoveXTo(*gateTransform, 0), {.time = slideTime});
    Tween(FadeTo(Need<CanvasGroup>(), 1), {.time = fadeTime});
}

void SlidingGate::SlideOut(std::function<void()> whenGone) {
    auto gone = [this, whenGone] {
        Block(false);
        if (whenGone) whenGone();
    };
    Tweens::StopBelow(object());
    Need<CanvasGroup>().interactable = false;  // one answer is enough
    Tween(AnchoredMoveXTo(*gateTransform, outOfView), {.time = slideTime});
    // The fade waits 0.5 s and lasts 0.5 s, ending with the 1 s slide; then gone hides the sheet.
    Tween(FadeTo(Need<CanvasGroup>(), 0), {.time = fadeTime, .delay = slideTime - fadeTime, .onEnd = gone});
}
