/*
 * Counts the answers of a reading game in blocks and moves its level by a table of conditions.
 * PlayerResponse drives it all: it closes a full block, has JudgeAnswers look up the effect of the
 * latest answers, and Apply carries that out through ChangeLevel and SetLevel, which stores the
 * level. The answers that are judged live in itemHistory, apart from the block's counters, so a
 * change of level in the middle of a block leaves the block running.
 */
#include "framework/levels/reading_level_controller.h"
#include "app/settings/build_settings.h"
#include "backend/transport/client.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "flow/game_catalogue.h"

COMPONENT(TxsBlockController)

/// Down with half of a block right, up with more than three quarters: 6/9/12, 5/8/10, 8/12/15. Of eight answers that is
/// down with four, up with seven.
static std::vector<TxsBlockController::LevelConditions> UsualConditions(int tasks) {
    using enum TxsBlockController::Leveling;
    using enum TxsBlockController::Levels;
    int half = (tasks + 1) / 2, threeQuarters = (3 * tasks + 3) / 4;
    // The first level has nothing below it and offers the tutorial instead. The last one keeps
    // LevelUp: SetLevel holds the level at the top, but the history begins anew and OnLevelChange
    // is raised all the same.
    return {
        {First, {{half, ShortTutorial}, {threeQuarters, Stay}, {tasks, LevelUp}}},
        {Other, {{half, LevelDown}, {threeQuarters, Stay}, {tasks, LevelUp}}},
        {Last, {{half, LevelDown}, {threeQuarters, Stay}, {tasks, LevelUp}}},
    };
}

static void LogForDevelopers(std::string_view text) {
    if (VelmorSettings::IsDebugBuild()) Log(text);
}

void TxsBlockController::Created() {
    if (!instance) instance = this;
    if (conditions.empty()) conditions = UsualConditions(tasksPerBlock);
    currentGame = TxGames::GetCurrentSceneGameDefinition(TxGames::txsGames);
    if (!currentGame) LogError("'{}' is no reading game of the catalogue, its level is not kept", Scenes::ActiveName());
    if (maxLevel == 0) maxLevel = currentGame ? currentGame->maxLevel : 1;

    int stored = currentGame && !TarnukAPI::Instance().isParentDemo ? currentGame->GetLevelForUser() : 1;
    removed = stored < 0;
    // Stored levels count from 1 and are negative once the game was removed: -5 means removed, at
    // level 4. A stored 0 would give -1 and is lifted to 0.
    currentLevel = std::max(std::abs(stored) - 1, 0);
    lastLevel = CurrentLevel();
}

// With five levels, a stored 8 is kept as 7 but read as 4. Only SetLevel overwrites it with a
// level inside the range.
int TxsBlockController::CurrentLevel() const { return std::min(currentLevel, maxLevel - 1); }

void TxsBlockController::PlayerResponse(bool playerChoice, bool relevant, Evaluation mode) {
    bool evaluated = mode == Evaluation::Enabled;
    if (relevant) taskCount++;
    if (evaluated) (playerChoice ? correctChoices : wrongChoices)++;

    bool endOfBlock = taskCount == tasksPerBlock;
    if (endOfBlock) {
        LogForDevelopers("End of TaskBlock reached: values are going to be reset");
        // Raised before the answers are judged and the counters reset, so handlers still see the
        // finished block and the level it was played at.
        OnEndOfTaskBlock.Raise(correctChoices);
        // Only a block that was played at the top level from its beginning counts.
        bool atMaxLevel = lastLevel == maxLevel - 1 && CurrentLevel() == lastLevel;
        blocksAtMaxLevel = atMaxLevel ? blocksAtMaxLevel + 1 : 0;
        blockCount++;
    }

    if (evaluated) itemHistory.Add(playerChoice, checkInterval);
    // With dynamic levelling a full window is due; otherwise it is the task of that number in the
    // block, by default the eighth of twelve. The last four then stay in the window for the next
    // block.
    bool isDue = (dynamicLevelling ? itemHistory.Count() : taskCount) == checkInterval;
    if (isDue && (relevant || evaluated)) JudgeAnswers();  // otherwise the same answers would be judged twice

    if (endOfBlock) {
        if (blocksAtMaxLevel >= rotLimit) {
            LogForDevelopers("<color=red>Training Removed!</color>");
            removed = true;
            StoreLevel();
        }
        taskCount = correctChoices = wrongChoices = 0;
    }
    if (blockCount >= taskBlocksPerTraining) OnEndOfTraining.Raise();
}

void TxsBlockController::JudgeAnswers() {
    int value = itemHistory.Right();
    // Six right and two wrong answers count as 4 here; more wrong than right ones count as 0.
    if (useRawValues) value = std::clamp(value - itemHistory.Wrong(), 0, tasksPerBlock);

    int level = CurrentLevel();
    // The first level is asked for first, so a game with a single level uses the conditions of
    // First and not of Last.
    Levels kind = level == 0 ? Levels::First : level == maxLevel - 1 ? Levels::Last : Levels::Other;
    if (std::ranges::count(conditions, kind, &LevelConditions::level) > 1)
        LogForDevelopers("There are too many (similar) conditions for the first level, go check the editor for two or "
                         "more conditions for the same level!");
    // The minimums are meant for a whole block and are scaled to the answers judged: of 12 tasks
    // with 8 judged, 6/9/12 become 4/6/8. Five right answers fail the first and meet the second,
    // so the level stays; seven reach the third and raise it.
    auto forKind = std::ranges::find(conditions, kind, &LevelConditions::level);
    if (forKind != conditions.end())
        for (const SubConditions& condition : forKind->subConditions)
            if (value <= float(condition.minimum) / tasksPerBlock * checkInterval) return Apply(condition.effect);
    LogError("Well this should never happen! The raw value doesnt match any condition you added in the editor. Are you "
             "missing a condition?\nWe stay in the current level for now, but fix it!");
}

void TxsBlockController::Apply(Leveling effect) {
    switch (effect) {
    case Leveling::Stay: return;
    case Leveling::ShortTutorial:
        // Offered once in the life of this controller. After that a poor result at the first level
        // changes nothing, and the history is kept.
        if (hadShortTutorial) return;
        hadShortTutorial = true;
        OnStartShortTutorial.Raise();
        return itemHistory.Clear();
    case Leveling::LevelUp: return ChangeLevel(1);
    case Leveling::TwoLevelUp: return ChangeLevel(2);
    case Leveling::LevelDown: return ChangeLevel(-1);
    }
}

void TxsBlockController::ChangeLevel(int step) {
    SetLevel(CurrentLevel() + step);
    OnLevelChange.Raise();
    itemHistory.Clear();
}

void TxsBlockController::LevelUp() {
    SetLevelAndReset(CurrentLevel() + 1);
    OnLevelChange.Raise();
}

void TxsBlockController::LevelDown() {
    SetLevelAndReset(CurrentLevel() - 1);
    OnLevelChange.Raise();
}

void TxsBlockController::SetLevelAndReset(int nextLevel) {
    SetLevel(nextLevel);
    taskCount = correctChoices = wrongChoices = 0;
    itemHistory.Clear();
}

void TxsBlockController::SetLevel(int newLevel) {
    // Both flags must come from the level asked for, since clamping hides the overrun: -1 becomes
    // 0.
    underLevelled = newLevel < 0;
    overLevelled = newLevel >= maxLevel - 1;
    if (overLevelled)
        LogForDevelopers(
            fmt::format("The level you want to set is not possible because the maximum level (starting at 0) "
                        "is {}\nYou are trying to set it to {}",
                        maxLevel - 1, newLevel));
    // Must be taken before the change. With five levels, rising from 3 to 4 leaves 3 here; a
    // further rise asks for 5, stays at 4 and leaves 4 here, and from then on PlayerResponse
    // counts blocks at the top.
    lastLevel = CurrentLevel();
    currentLevel = std::clamp(newLevel, 0, maxLevel - 1);
    StoreLevel();
}

void TxsBlockController::StoreLevel() {
    // Counting from 1 leaves room for the sign, as a 0 could not be marked as removed.
    int stored = currentLevel + 1;
    if (currentGame) currentGame->SetLevelForUser(removed ? -stored : stored);
}
