// Scene "Game_24"
#pragma once
#include "framework/loops/math_game.h"
#include "games/math_edition/bee_swarms/bee_swarms_view.h"

/// A swarm flies into the hive; a second one joins it, or leaves. The child has no time to count, and taps the one of
/// two honeycombs that has as many bees as are in the hive now. For that the bear gets honey.
class TxrGame24 : public TxrGameBase<TxrGame24_ui::TaskItem> {
public:
    /// The option with the solution, or the other one.
    Object& Option(bool right) const;

private:
    using Level = math_edition::bee_swarms::TxrGame24Levelling;

    void Created() override { UIScript->onInputFinished.Add(this, &TxrGame24::OnUserInputFinished); }
    void LoadTaskItems() override { levelling.Load(levellingFile, blockController->m_blockSize); }
    Task TutorialSteps() override;
    void ResetTutorialView() override;

    void GenerateTaskBlock() override;
    Task ShowTask() override;
    bool SetLastPlayerAnswerWasCorrect() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void UpdateDebugControl() override;
    Task ResetTaskView() override;
    bool CheckIfWeShouldShowRewardNow() override { return tasksDoneCount >= blockController->m_blockSize; }
    Task ShowRewardSequence() override;

    Ref<TxrGame24_ui> UIScript;
    math_edition::LevelTable<Level> levelling;
    Level currentLevelling;  // of the present block
    TobixMath tobixMath;
    int tasksDoneCount = 0;  // since the last reward

    SCENE_VALUES(TxrGame24, TxrGameBase, UIScript)
};
