#pragma once
#include "games/reading/ocean/ocean.h"
#include "games/reading/shared/kernel_view.h"

/// The word line over the ocean, and the curtain behind which the submarine comes to the sea floor and back.
class m4g07_view : public KernelView {
public:
    Task OnBeginGame();  // the submarine enters the water
    /// Back to the surface after a tutorial, into a new ocean after a reward.
    Task OnFinishGame(bool tutorialActive);

    Task OnNewTask(Word word);
    Task OnFeedback(bool correct);

    Task OnRewardSequence();
    Task OnPostRewardSequence();  // ends behind the curtain

private:
    void FadeCurtain(float alpha);

    Ref<Ocean> ocean;
    Ref<Sprite> fadeToBlackCurtain;

    SCENE_VALUES(m4g07_view, KernelView, ocean, fadeToBlackCurtain)
};
