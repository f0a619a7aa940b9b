#pragma once
#include "framework/coaching/coaching_manager.h"
#include "framework/levels/reading_level_controller.h"
#include "framework/loops/game_loop.h"
#include "framework/loops/task_item.h"
#include "framework/tutorial/tutorial_instruction.h"
#include <deque>

/// The rules of the reading games on the `GameLoop`. The scene also has a hidden "tobix_Tut" and a
/// `TxsBlockController`, which decides on levels, blocks, and whether the game is explained once more.
class TxGameBase : public GameLoop {
public:
    /// The pictures behind the running game, the hindmost first.
    static std::vector<std::shared_ptr<const Picture>> GetSipunaGameBackground();
    /// Whose they are: in the treasure scene those of the game before it, and some games share them.
    static std::string GetSceneNameOrReplacement();

protected:
    struct AnalyzedResponse {
        bool playerAnswerCorrect = false;
        bool raiseTaskCount = true;    // it is a task of the block
        bool evaluateThisTask = true;  // it counts for the level
    };
    virtual AnalyzedResponse AnalyzePlayerResponse() = 0;  // judges the answer
    /// Only while there is time left to help.
    virtual void CheckForCoachingTrigger();
    using Trigger = TxCoachingManager::Trigger;

    enum class Clips {
        shared_click,
        shared_sfx_ding,
        shared_sfx_open_squeak,
        shared_sfx_rewardapplause,
        shared_sfx_swipeup,
        shared_tutorial_idle,
        shared_winninggame,
        shared_sfx_magic_select
    };
    BOOST_DESCRIBE_NESTED_ENUM(Clips, shared_click, shared_sfx_ding, shared_sfx_open_squeak, shared_sfx_rewardapplause,
                               shared_sfx_swipeup, shared_tutorial_idle, shared_winninggame, shared_sfx_magic_select)
    /// Plays a sound that all reading games share, and gives it back.
    static std::shared_ptr<const SoundClip> PlaySharedAudioClip(Clips clip);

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
    void Judge() override { playerResponse = AnalyzePlayerResponse(); }
    void Record() override;
    Task EndTask() override;
    Task Coaching();
    Task ShortTutorial();
    Task Affirmation();
    void EveryFrame() override;

    std::vector<std::string> txiDataExport;  // the word lists, by name
    Ref<TutorialInstruction> tobixTut;
    Signal instructionChecked;
    float overallGameTime = 0;
    bool gameTimeActive = false;
    int gameLevelForAffirmation = 0;
    bool bcEndOfTaskBlock = false, bcShowShortTutorial = false;

    SCENE_VALUES(TxGameBase, GameLoop, txiDataExport, gameUsesGameTime, gameTimeWaitsForEndOfBlock, gameTime,
                 clearBlockOnLevelChange)
};
