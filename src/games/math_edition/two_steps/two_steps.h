// Scene "Game_23"
#pragma once
#include "framework/loops/math_game.h"
#include "games/math_edition/two_steps/two_steps_view.h"

/// The child adds or subtracts tens and units one after the other, in the order it likes, and types both results; with
/// each a rabbit hops one stone further. A task that went wrong comes again at once, without a coin, until it is solved
/// or its time runs out.
class TxrGame23 : public TxrGameBase<TxrGame23_ui::TaskItem> {
public:
    const TxrGame23_ui& View() const { return *UIScript; }

private:
    using Level = math_edition::two_steps::TxrGame23Levelling;

    void Created() override;
    void LoadTaskItems() override { levelling.Load(levellingFile, blockController->m_blockSize); }
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;

    void GenerateTaskBlock() override;
    Task ShowTask() override;
    bool SetLastPlayerAnswerWasCorrect() override { return UIScript->GetInputs().IsRight(); }
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void UpdateDebugControl() override;
    Task ResetTaskView() override;
    bool CheckIfWeShouldShowRewardNow() override { return tasksDoneCount >= blockController->m_blockSize; }
    Task ShowRewardSequence() override;

    void ControlGameTimer(bool running);
    void PointAtRabbit();
    Task ShowRightAnswer();
    Task ShowWrongAnswer();
    void RetryTask();
    Task LeaveTask();

    Ref<TxrGame23_ui> UIScript;
    math_edition::LevelTable<Level> levelling;
    Level currentLevelling;  // of the present block
    TobixMath tobixMath;
    std::optional<TxrGame23_ui::TaskItem> retryItemGame23;  // the latest that went wrong; it opens the next block
    int tasksDoneCount = 0;                                 // since the last reward

    SCENE_VALUES(TxrGame23, TxrGameBase, UIScript)
};
