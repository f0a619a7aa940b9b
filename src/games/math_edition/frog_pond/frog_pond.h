#pragma once
#include "engine/clock.h"
#include "framework/loops/math_game.h"
#include "games/math_edition/frog_pond/frog_pond_view.h"

/// Two logs float by, each with an equation. The upper one is complete and helps with the lower one. Each right answer
/// brings the frog to the next leaf, and ten tasks to its princess. A touch of the frog leads on; during a task it ends
/// the answer.
class TxrGame20 : public TxrGameBase<TxrGame20TaskItem> {
public:
    /// What it waits for are digits; otherwise it waits for a touch of the frog.
    const TxrGame20Answer* Asks() const { return inputEnabled ? &answer : nullptr; }
    Ref<TxrGame20_ui> UIScript;

private:
    void Created() override;
    void LoadTaskItems() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;

    void GenerateTaskBlock() override;
    Task ShowTask() override;
    bool SetLastPlayerAnswerWasCorrect() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    Task ResetTaskView() override { co_await NextFrame(); }
    bool CheckIfWeShouldShowRewardNow() override { return tasksDoneCount == 10; }
    Task ShowRewardSequence() override { co_await UIScript->MeetPrincess(); }

    void SetTask(const TxrGame20TaskItem& task);
    void OnInput(int digit);
    void OnClickFrog();
    Task TouchOfFrog();
    Task ShowSolution(int key);

    std::vector<TxrGame20Levelling> levelling;
    int feedbackTime = 0;  // of the present block, in milliseconds
    TxrGame20Answer answer;
    bool inputEnabled = false;
    int tasksDoneCount = 0;           // since the block began
    double began = Clock::Seconds();  // with the first task
    std::shared_ptr<const SoundClip> sfxInteraction;

    SCENE_VALUES(TxrGame20, TxrGameBase, UIScript, sfxInteraction)
};
