#pragma once
#include "framework/coaching/coaching_manager.h"
#include "framework/levels/reading_level_controller.h"
#include "framework/loops/game_loop.h"
#include "framework/loops/task_item.h"
#include "framework/reading/sounds.h"
#include <deque>
#include <optional>

/// The rules of the reading games on the `GameLoop`. The scene also has a hidden "tobix_Tut" and a
/// `TxsBlockController`, which decides on levels, blocks, and whether the game is explained once more.
/// What else these games share lies in `framework/reading/`.
class TxGameBase : public GameLoop {
public:
    /// The pictures behind the running game, the hindmost first.
    static std::vector<std::shared_ptr<const Picture>> GetSipunaGameBackground();
    /// Whose they are: in the treasure scene those of the game before it, and some games share them.
    static std::string GetSceneNameOrReplacement();

    float GameTimeLeft() const { return gameTime; }  // seconds
    void GameTimeLeft(float seconds) { gameTime = seconds; }
    bool UsesGameTime() const { return gameUsesGameTime; }
    /// The input is open, and for a task: not for a tap that a tutorial waits for.
    bool IsAwaitingAnswer() const { return inTask && IsWaitingForInput(); }
    const TaskItem& CurrentItem() const { return currentItem; }

protected:
    // ---- what a game tells, beside what the loop asks
    struct AnalyzedResponse {
        bool playerAnswerCorrect = false;
        bool raiseTaskCount = true;    // it is a task of the block
        bool evaluateThisTask = true;  // it counts for the level
    };
    virtual AnalyzedResponse AnalyzePlayerResponse() = 0;  // judges the answer
    /// After each answer, while there is time left to help. As it is here, it calls `Coach` without a rule.
    virtual void CheckForCoachingTrigger();
    /// What is wrong with a row of its word lists, or nothing. A faulty one is logged with its line and left out.
    virtual std::string FaultOf(const TaskItem&) const { return {}; }
    virtual void GameFrame() {}            // in every frame
    void UpdateDebugControl() override {}  // what a game has sent stays

    // ---- what it can use
    using Clips = TxGameBaseAudioClips::Clips;
    using Trigger = TxCoachingManager::Trigger;
    static int ShownLevel() { return TxsBlockController::instance->CurrentLevel() + 1; }

    /// Tells the coaching of a wrong answer: that none came, or that it came too fast, or else of the rule that the
    /// child needs. It opens no round.
    void Coach(std::optional<Trigger> rule = {});

    /// Says the task again: once in a task, while its answer is awaited. Tells whether it does. The answer cuts it off.
    enum class TaskClock { Runs, Stands };
    bool Replay(Task saying, TaskClock meanwhile = TaskClock::Runs);
    bool WasReplayed() const { return wasReplayed; }  // until the next task is taken

    // ---- steps of tutorials
    Task NextMark();           // the voice goes on, to its next mark
    Task NextMarkThenPause();  // and rests there
    /// The voice rests, and the hand taps something until the child does, too: there or anywhere. The button (template
    /// "txs/shared/FullscreenButton") is there meanwhile, and leads to `OnUserInputFinished`.
    Task WaitForTap(Ref<Object> fullscreenButton, Ref<Object> tapped);

    std::vector<TaskItem> allItems;          // of the game's word lists
    std::deque<TaskItem> currentBlockItems;  // the next one first
    TaskItem currentItem;
    AnalyzedResponse playerResponse;
    int bcCorrectChoicesInLastBlock = 0;

    bool gameUsesGameTime = true;                   // the game is over when its time is up; …
    bool gameTimeWaitsForEndOfBlock = true;         // … then with its block
    float gameTime = TxsBlockController::gameTime;  // left, in seconds
    bool clearBlockOnLevelChange = true;
    bool generateNewTask = true;  // otherwise the present one comes again

private:
    void Prepare() override;
    std::string Sounds() const override { return "txs/sfx/"; }
    Task BeginTasks() override;
    void TakeTask() override;
    void Judge() override;
    void Record() override;
    Task EndTask() override;
    void LoadTaskItems();
    Task Replaying(Task saying, TaskClock meanwhile);
    Task Affirmation();
    void EveryFrame() final;

    std::vector<std::string> txiDataExport;  // the word lists, by name
    float overallGameTime = 0;
    bool gameTimeActive = false;
    bool inTask = false, wasReplayed = false;
    TaskHandle replay;
    int gameLevelForAffirmation = 0;
    bool bcEndOfTaskBlock = false, bcShowShortTutorial = false;

    SCENE_VALUES(TxGameBase, GameLoop, txiDataExport, gameUsesGameTime, gameTimeWaitsForEndOfBlock, gameTime,
                 clearBlockOnLevelChange)
};
