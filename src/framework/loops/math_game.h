#pragma once
#include "framework/levels/math_level_controller.h"
#include "framework/loops/game_loop.h"
#include <deque>
#include <optional>

/// The rules of the newer math games on the `GameLoop`. Each has tasks of its own kind: see `TxrGameBase`.
class MathLoop : public GameLoop {
public:
    /// After the running task the guide offers to explain the game once more.
    void OnStartShortTutorial() { showShortTutorial = true; }
    void OnLevelChange() { ClearBlock(); }

protected:
    virtual void LoadTaskItems() = 0;                  // once, before the story
    virtual bool SetLastPlayerAnswerWasCorrect() = 0;  // judges the answer
    virtual bool CheckIfWeShouldShowRewardNow() = 0;   // after a task
    /// How much of the game's own time is left, 0 to 100.
    virtual void UpdateSandclock(float progress) { gameUi->SetHourglassPercent(progress); }

    /// The game's ten minutes begin, unless they have. They are game time, and stand in a pause.
    void StartGameTimer();
    void StopGameTimer();  // what was counted stays
    /// At the end of each feedback: shows what is left of them. Once that is nothing, this task was the last.
    void CheckGameTime();

    static Task PauseVoice(float seconds);  // while a tutorial shows something

    virtual void ClearBlock() = 0;
    virtual void GetNextTask() = 0;

    std::vector<std::string> levellingFile;  // tables for `LoadTaskItems`, by name
    Ref<Blockcontroller> blockController;
    bool lastPlayerAnswerCorrect = false;
    bool evaluateThisTask = true;  // otherwise a right answer earns no coin

private:
    void Prepare() override;
    std::string Sounds() const override { return "txr/sfx/"; }
    void TakeTask() override;
    void BeginAnswer() override { UpdateDebugControl(); }
    void Judge() override;
    void Record() override;
    Task EndTask() override;

    bool showShortTutorial = false;
    int lastLevel = -1;               // for which the present block was made
    std::optional<double> gameBegan;  // as if its time had never been stopped; none while it is
    double gameCounted = 0;           // seconds, when it was

    SCENE_VALUES(MathLoop, GameLoop, levellingFile, OnStartShortTutorial, OnLevelChange)
};

///     class TxrGame20 : public TxrGameBase<Calculation> { … };
template <class TaskItem> class TxrGameBase : public MathLoop {
protected:
    std::deque<TaskItem> currentBlockItems;  // the next one first
    TaskItem currentItem;

private:
    void ClearBlock() override { currentBlockItems.clear(); }
    void GetNextTask() override {
        currentItem = currentBlockItems.at(0);
        currentBlockItems.pop_front();
    }

    SCENE_VALUES(TxrGameBase, MathLoop)
};
