/*
 * Fades canvas groups and pictures by tweens, and hides groups whose opacity has reached 0.
 */
#include "app/widgets/fades.h"
#include "engine/drawing/sprite.h"

COMPONENT(TxFadeCanvasGroup)
COMPONENT(TxFadeInOnEnable)
COMPONENT(CanvasDisabler)

void TxFadeCanvasGroup::Fade(float opacity, std::function<void()> onEnd) {
    // Otherwise two fades would pull at the same opacity.
    fade.Stop();
    fade = Tween(FadeTo(Need<CanvasGroup>(), opacity), {.time = duration, .onEnd = std::move(onEnd)});
}

void TxFadeCanvasGroup::FadeIn() {
    // FadeOutAndDisable leaves the object hidden, so it must be shown before a fade can be seen.
    object().Show();
    Fade(1);
}

void TxFadeCanvasGroup::FadeOutAndDisable() {
    Fade(0, [this] { object().Hide(); });
}

void TxFadeCanvasGroup::FadeOutAndKill() {
    Fade(0, [this] { Destroy(&object()); });
}

void TxFadeInOnEnable::Enabled() {
    fade.Stop();
    std::vector<Change> changes;
    // Each enabling starts from 0 again; transparency is the opacity reached at the end.
    if (auto* picture = Get<Sprite>()) changes.push_back(FadeTo(*picture, transparency).From(0.f));
    if (auto* group = Get<CanvasGroup>()) changes.push_back(FadeTo(*group, transparency).From(0.f));
    if (!changes.empty()) fade = Tween(std::move(changes), {.time = time, .delay = delay});
}

Task CanvasDisabler::Watch() {
    for (;;) {
        // Looks once a frame, at its end, when that frame's changes of opacity are in.
        co_await EndOfFrame();
        for (auto& group : canvasGroupsToControl)
            if (group) group->object().Show(group->Opacity() > 0);
    }
}
