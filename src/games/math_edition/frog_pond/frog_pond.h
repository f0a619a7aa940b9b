// Scene "Game_20"
#pragma once
#include "framework/loops/math_game.h"
#include "games/math_edition/frog_pond/frog_pond_view.h"

/// Two logs float by, each with an equation. The upper one is complete and helps with the lower one. Each right answer
/// brings the frog to the next leaf, and ten tasks to its princess. A touch of the frog leads on; during a task it ends
/// the answer.
class TxrGame20 : public TxrGameBase<math_edition::frog_pond::TxrGame20TaskItem> {
public:
    using Answer = math_edition::frog_pond::TxrGame20Answer;
    /// What it waits for are digits; otherwise it waits for a touch of the frog.
    const Answer* Asks() const { return inputEnabled ? &answer : nullptr; }
    const TxrGame20_ui& View() const { return *UIScript; }

    void OnClickFrog();
    void TestReward() { Start(ShowRewardSequence()); }

private:
    using Level = math_edition::frog_pond::TxrGame20Levelling;

    void Created() override;
    void LoadTaskItems() override { levelling.Load(levellingFile, blockController->m_blockSize); }
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;

    void GenerateTaskBlock() override;
    Task ShowTask() override;
    bool SetLastPlayerAnswerWasCorrect() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void UpdateDebugControl() override;
    Task ResetTaskView() override { co_await NextFrame(); }
    bool CheckIfWeShouldShowRewardNow() override { return tasksDoneCount == 10; }
    Task ShowRewardSequence() override { co_await UIScript->MeetPrincess(); }

    void SetTask(const math_edition::frog_pond::TxrGame20TaskItem& task);
    void EnableInput(bool enabled);
    void OnInput(int digit);
    void PointAtFrog();
    void StopPointing();
    Task ShowSolution(int key);

    Ref<TxrGame20_ui> UIScript;
    Ref<Object> invitation;  // says what to do while the hand points at the frog
    math_edition::LevelTable<Level> levelling;
    Level currentLevelling;  // of the present block
    Answer answer;
    bool inputEnabled = false;
    int tasksDoneCount = 0;  // since the block began
    std::shared_ptr<const SoundClip> sfxInteraction;

    SCENE_VALUES(TxrGame20, TxrGameBase, UIScript, invitation, sfxInteraction, OnClickFrog, TestReward)
};
