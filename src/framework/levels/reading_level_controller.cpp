#include "framework/levels/reading_level_controller.h"
#include "backend/transport/client.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include "flow/game_catalogue.h"
#include "framework/hud/ui_control.h"

COMPONENT(TxsBlockController)

void TxsBlockController::Created() {
    if (!instance) instance = this;
    currentGame = TxGames::GetCurrentSceneGameDefinition(TxGames::txsGames);
    if (!currentGame) LogError("'{}' is no reading game of the catalogue, its level is not kept", Scenes::ActiveName());
    if (maxLevel == 0) maxLevel = currentGame ? currentGame->maxLevel : 1;

    int stored = currentGame && !TarnukAPI::Instance().isParentDemo ? currentGame->GetLevelForUser() : 1;
    removed = stored < 0;
    currentLevel = std::max(std::abs(stored) - 1, 0);
    lastLevel = CurrentLevel();
}

int TxsBlockController::CurrentLevel() const { return std::min(currentLevel, maxLevel - 1); }

void TxsBlockController::PlayerResponse(bool playerChoice, bool relevant, Evaluation mode) {
    bool evaluated = mode == Evaluation::Enabled;
    if (relevant) taskCount++;
    if (evaluated) correctChoices += playerChoice;

    bool endOfBlock = taskCount == tasksPerBlock;
    if (endOfBlock) {
        OnEndOfTaskBlock.Raise(correctChoices);
        // Only a block that was played at the top level from its beginning counts.
        bool atMaxLevel = lastLevel == maxLevel - 1 && CurrentLevel() == lastLevel;
        blocksAtMaxLevel = atMaxLevel ? blocksAtMaxLevel + 1 : 0;
        blockCount++;
    }

    if (evaluated) itemHistory.Add(playerChoice, checkInterval);
    if ((dynamicLevelling ? itemHistory.Count() : taskCount) == checkInterval) JudgeAnswers();

    if (endOfBlock) {
        if (blocksAtMaxLevel >= rotLimit) {
            removed = true;
            StoreLevel();
        }
        taskCount = correctChoices = 0;
    }
    if (blockCount >= taskBlocksPerTraining) OnEndOfTraining.Raise();
}

void TxsBlockController::JudgeAnswers() {
    int value = itemHistory.Right();
    if (useRawValues) value = std::clamp(value - itemHistory.Wrong(), 0, tasksPerBlock);

    int level = CurrentLevel();
    Levels kind = level == 0 ? Levels::First : level == maxLevel - 1 ? Levels::Last : Levels::Other;
    auto forKind = std::ranges::find(conditions, kind, &LevelConditions::level);
    if (forKind != conditions.end())
        for (const SubConditions& condition : forKind->subConditions)
            if (value <= float(condition.minimum) / tasksPerBlock * checkInterval) return Apply(condition.effect);
    LogError("No condition tells what {} right answers of {} mean for level {}", value, checkInterval, level);
}

void TxsBlockController::Apply(Leveling effect) {
    switch (effect) {
    case Leveling::Stay: return;
    case Leveling::ShortTutorial:
        if (hadShortTutorial) return;
        hadShortTutorial = true;
        OnStartShortTutorial.Raise();
        break;
    case Leveling::LevelUp:
    case Leveling::TwoLevelUp:
    case Leveling::LevelDown:
        SetLevel(CurrentLevel() + (effect == Leveling::LevelDown ? -1 : effect == Leveling::LevelUp ? 1 : 2));
        OnLevelChange.Raise();
        if (auto* hud = Scenes::First<UIControl>(); hud && effect != Leveling::LevelDown)
            hud->p_gems(hud->p_gems() + 1);
        break;
    }
    itemHistory.Clear();
}

void TxsBlockController::SetLevel(int newLevel) {
    underLevelled = newLevel < 0;
    overLevelled = newLevel >= maxLevel - 1;
    lastLevel = CurrentLevel();
    currentLevel = std::clamp(newLevel, 0, maxLevel - 1);
    StoreLevel();
}

void TxsBlockController::StoreLevel() {
    int stored = currentLevel + 1;
    if (currentGame) currentGame->SetLevelForUser(removed ? -stored : stored);
}
