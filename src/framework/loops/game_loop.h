#pragma once
#include "framework/debug_control.h"
#include "framework/loops/game.h"
#include "framework/tutorial/tutorial_instruction.h"

/// The loop of the reading games (`TxGameBase`) and of the newer math games (`TxrGameBase`):
///
///     story ─► tutorial ─► task ─► answer, or time is up ─► feedback ─► result row, level ─► maybe a reward
///                           ▲                                                                      │
///                           └──────────────────────────────────────────────────────────────────────┘
class GameLoop : public Game {
public:
    /// For a game that takes answers before its `ShowTask` has ended: one that is given from now on is not lost.
    void OpenInput();
    /// The answer is complete.
    void OnUserInputFinished() { userInputEnabled = false; }
    bool IsWaitingForInput() const { return userInputEnabled; }

protected:
    // ---- what a game tells, in this order
    virtual void GenerateTaskBlock() = 0;          // before each task: fills `currentBlockItems` when it is empty
    virtual Task ShowTask() = 0;                   // `currentItem`
    virtual Task ShowFeedback() = 0;               // after the answer was judged
    virtual Cells AddCustomDataForDataSave() = 0;  // the game's own columns of the result row, always the same ones
    virtual Task ResetTaskView() = 0;              // clears the task away
    virtual Task ShowRewardSequence() = 0;
    virtual Task PostTutorialSteps();  // while the last voice before the first task speaks: waits for its end
    /// Sends the game's lines for developers: after each result row, and in the math games also before each answer.
    virtual void UpdateDebugControl() { TxDebugControl::UpdateTxDebugControl({}); }

    float taskTime = 10;  // seconds for one task
    bool gameUsesTaskTimer = true;
    bool usePostTutorial = false;

    /// Until `OnUserInputFinished`, or until the task's time is up.
    Task WaitForUserInput(bool checkForTimeIsUp);
    /// Of the last answer, in milliseconds: by the task's clock, or without one in game time since the input opened.
    int ResponseTime() const;

    // ---- for the two sets of rules
    virtual std::string Sounds() const = 0;  // where they lie
    virtual void TakeTask() = 0;
    virtual void BeginAnswer() {}  // the task stands, its clock is about to start
    virtual void Judge() = 0;      // also when time is up
    virtual void Record() = 0;     // result row and level
    virtual Task EndTask() = 0;    // rewards, and whatever else comes between two tasks

    void Prepare() override;
    virtual Task BeginTasks();  // after each tutorial
    /// The guide ("tobix_Tut") says that he explains it once more, the child confirms, and the tutorial follows.
    Task ShortTutorial();
    Task TutorialAgain() override;
    void DataSave(int level, bool accurate, float elapsedMilliseconds);
    bool endOfTraining = false;

private:
    Task Introduce() override;
    std::string VoiceOf(const char* part) const { return Sounds() + "games/" + Scenes::ActiveName() + part; }
    std::string TutorialVoice() const override { return VoiceOf("_tutorial"); }
    Task Play() override;

    void CloseInput() { userInputEnabled = inputIsOpen = false; }

    Ref<TutorialInstruction> tobixTut;
    Signal instructionChecked;
    bool userInputEnabled = false;
    bool inputIsOpen = false;            // until the wait for it has ended
    float openedAt = 0, answeredAt = 0;  // seconds in the scene

    SCENE_VALUES(GameLoop, Game, OnUserInputFinished, taskTime, gameUsesTaskTimer, usePostTutorial)
};
