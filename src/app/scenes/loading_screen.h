#pragma once
#include "engine/drawing/text.h"
#include "engine/interface/canvas.h"
#include "engine/tweens/tween.h"

/// What is seen between two scenes. It stays below the scene loader all the time; only its canvas comes and goes.
class TxLoadingScreen : public Component {
public:
    /// Fades in, stays until the next scene stands, and fades out.
    void Show();
    void SetProgessBarProgress(float zeroToOne);
    float SetLoadingBarSize(float progress) const { return minBarWidth + (maxBarWidth - minBarWidth) * progress; }

private:
    void Created() override;
    void SceneLoaded(const std::string& scene);
    Task ShowUntilLoaded();

    Ref<CanvasGroup> canvasGroup;
    Ref<Rectangle> loadingBar;  // as wide as the progress
    Ref<Text> tippsText;
    float maxBarWidth = 0;  // as the scene has it
    float minBarWidth = 90;
    bool nextLevelWasLoaded = false;
    TweenHandle growth;  // of the bar

    SCENE_VALUES(TxLoadingScreen, Component, canvasGroup, loadingBar, tippsText, minBarWidth)
};
