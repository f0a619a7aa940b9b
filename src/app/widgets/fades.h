#pragma once
#include "engine/interface/canvas.h"
#include "engine/tweens/tween.h"

// What fades by itself or at the press of a button.

/// Fades the `CanvasGroup` beside it. Each fade ends the one before, with what that would have done at its end.
class TxFadeCanvasGroup : public Component {
public:
    void FadeIn();
    void FadeOut() { Fade(0); }
    void FadeOutAndDisable();
    void FadeOutAndKill();

private:
    void Fade(float opacity, std::function<void()> onEnd = {});

    float duration = 0;
    TweenHandle fade;

    SCENE_VALUES(TxFadeCanvasGroup, Component, duration, FadeIn, FadeOut, FadeOutAndDisable, FadeOutAndKill)
};

/// Its picture and its group come out of nothing whenever it is shown.
class TxFadeInOnEnable : public Component {
    void Enabled() override;

    float time = 1, delay = 0;
    float transparency = 1;  // the opacity in the end
    TweenHandle fade;

    SCENE_VALUES(TxFadeInOnEnable, Component, time, delay, transparency)
};

/// Hides groups for as long as they can't be seen. It stands outside of them.
class CanvasDisabler : public Component {
    void Enabled() override { Start(Watch()); }
    Task Watch();

    std::vector<Ref<CanvasGroup>> canvasGroupsToControl;

    SCENE_VALUES(CanvasDisabler, Component, canvasGroupsToControl)
};
