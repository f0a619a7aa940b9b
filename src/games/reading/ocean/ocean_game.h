#pragma once
#include "games/reading/ocean/ocean_view.h"
#include "games/reading/shared/kernel_game.h"

/// Scene "m4g07". B, d and g sound like p, t and k at the end of a word; the longer form tells which it is: "Hund",
/// "Hunde". With each right letter the submarine dives deeper, and after a block a clam opens on the sea floor.
class m4g07 : public KernelGame {
private:
    KernelView& View() const override { return *view; }
    reading::kernels::DataSet::Columns ListColumns() const override {
        return reading::kernels::DataSet::Columns::Ocean;
    }

    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;
    Task ShowTask() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void CheckForCoachingTrigger() override { Coach(Trigger::i_txs_auslautverhaertung); }
    Task ShowRewardSequence() override;
    Task FinishReward();

    Ref<m4g07_view> view;
    Ref<Ocean> ocean;
    Ref<Canvas> graphicRaycast;  // the word's: it takes touches only while an answer is awaited
    float afterItemAudioDelay = 0.2f;

    bool isFinishing = false;  // the next task waits for a new ocean

    SCENE_VALUES(m4g07, KernelGame, view, ocean, graphicRaycast, afterItemAudioDelay)
};
