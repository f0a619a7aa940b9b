#pragma once
#include "framework/reading/draws.h"
#include "games/reading/gems/gems_view.h"
#include "games/reading/shared/gap_game.h"

/// Scene "m4g08". Mulli digs for gems, of which lantern glass is made. The child types the consonants that are missing
/// in a word, single or double: a right answer brings a gem out of the rock, a wrong one leaves a hole. A block mixes
/// the words of its level with easier ones, and ends with chests.
class m4g08 : public GapGame {
public:
    GapWordView& Word() const override { return *UIScript; }
    void sr() { Start(ShowRewardSequence()); }  // for a developer's button

private:
    void Created() override;
    std::string FaultOf(const TaskItem& item) const override;
    Task ShowExampleTyped() override;
    void SpreadTargets() override { UIScript->ControlGems(m4g08_ui::GemMode::SpawnGems); }
    void ClearTargets() override { UIScript->ControlGems(m4g08_ui::GemMode::KillAll); }
    void GenerateTaskBlock() override;
    Task ShowTask() override;
    Task ShowOutcome(bool right) override;
    void UpdateDebugControl() override;
    void CheckForCoachingTrigger() override;
    Task ShowRewardSequence() override;

    Ref<m4g08_ui> UIScript;
    reading::SpreadDraw words;
    size_t lastTaskSolutionsLength = 1;  // gaps

    SCENE_VALUES(m4g08, GapGame, UIScript, sr)
};
