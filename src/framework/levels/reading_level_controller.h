#pragma once
#include "engine/scene/component.h"
#include "framework/levels/answer_window.h"

struct TxGamesDefinition;

/// The level of a reading game, one in each of their scenes. It counts the answered tasks in blocks, judges the latest
/// answers by a table, and takes a game that was mastered often enough out of the child's rotation.
class TxsBlockController : public Component {
public:
    static inline Ref<TxsBlockController> instance;

    enum class Evaluation { Enabled, Disabled };
    enum class Leveling { ShortTutorial, Stay, LevelUp, TwoLevelUp, LevelDown };
    enum class Levels { First, Last, Other };

    struct SubConditions {
        int minimum;  // holds up to so many right answers in a whole block
        Leveling effect;
    };
    struct LevelConditions {
        Levels level;
        std::vector<SubConditions> subConditions;  // ascending; the first that holds counts
    };

    /// Once for every answered task. A relevant one counts in its block, an evaluated one for the level.
    void PlayerResponse(bool playerChoice, bool relevant, Evaluation mode);

    Event<> OnLevelChange;
    Event<> OnStartShortTutorial;
    Event<int> OnEndOfTaskBlock;  // its right answers
    Event<> OnEndOfTraining;      // again after every further answer

    int CurrentLevel() const;  // from 0
    int TaskCount() const { return taskCount; }
    int BlockCount() const { return blockCount; }
    int CorrectChoices() const { return correctChoices; }  // evaluated ones, in the running block
    int WrongChoices() const { return wrongChoices; }

    // ---- for developers' buttons: the block begins anew
    void LevelUp();
    void LevelDown();
    void SetLevelAndReset(int nextLevel);  // tells nobody

    /// What the run's last change of a level ran into, in whichever game: the first one, the top one.
    static inline bool underLevelled = false, overLevelled = false;

    // ---- what holds for every reading game whose scene says nothing else

    static constexpr float gameTime = 600;  // seconds, then the game ends with its block
    int maxLevel = 0;                       // how many levels there are; 0: as many as the catalogue says
    int tasksPerBlock = 12;
    int checkInterval = 8;          // so many answers are judged
    bool dynamicLevelling = false;  // after every answer, otherwise once a block
    bool useRawValues = false;      // a wrong answer takes away a right one
    int taskBlocksPerTraining = 99;
    int rotLimit = 99;                        // blocks in a row at the top level, then the game was mastered
    std::vector<LevelConditions> conditions;  // none: the usual ones for a block of that length

private:
    void Created() override;
    void JudgeAnswers();
    void Apply(Leveling effect);
    void ChangeLevel(int step);
    void SetLevel(int newLevel);
    void StoreLevel();

    const TxGamesDefinition* currentGame = nullptr;
    int currentLevel = 0;
    int lastLevel = 0;                                        // before it changed
    bool removed = false;                                     // from the child's rotation
    int taskCount = 0, correctChoices = 0, wrongChoices = 0;  // in the running block
    int blockCount = 0;
    int blocksAtMaxLevel = 0;  // in a row
    bool hadShortTutorial = false;
    AnswerWindow itemHistory;

    SCENE_VALUES(TxsBlockController, Component, maxLevel, tasksPerBlock, checkInterval, dynamicLevelling, useRawValues,
                 taskBlocksPerTraining, rotLimit, conditions, LevelUp, LevelDown, SetLevelAndReset)
};
BOOST_DESCRIBE_ENUM(TxsBlockController::Leveling, ShortTutorial, Stay, LevelUp, TwoLevelUp, LevelDown)
BOOST_DESCRIBE_ENUM(TxsBlockController::Levels, First, Last, Other)
BOOST_DESCRIBE_STRUCT(TxsBlockController::SubConditions, (), (minimum, effect))
BOOST_DESCRIBE_STRUCT(TxsBlockController::LevelConditions, (), (level, subConditions))
