#pragma once
#include "framework/reading/draws.h"
#include "games/reading/shared/gap_game.h"
#include "games/reading/ships/ships_view.h"

/// Scene "m4g05". The storm has left ships of fog in Captain Pelle's bay. The lighthouse shines on one of them, and a
/// word that is completed rightly dissolves it. Each block brings medals, and a fleet of bigger ships.
///
/// The word list cuts each word in two ways, "H[a]se" and "Has[e]"; a task's `wordStem` says which: "A" or "B".
class m4g05 : public GapGame {
public:
    GapWordView& Word() const override { return *UIScript; }

private:
    void Created() override;
    std::string FaultOf(const TaskItem& item) const override;
    Task ShowExampleTyped() override;
    void SpreadTargets() override { UIScript->ControlShips(m4g05_ui::ShipMode::SpawnShips); }
    void ClearTargets() override { UIScript->ControlShips(m4g05_ui::ShipMode::KillAll); }
    void GenerateTaskBlock() override;
    Task ShowTask() override;
    Task ShowOutcome(bool right) override;
    void UpdateDebugControl() override;
    void CheckForCoachingTrigger() override;
    Task ShowRewardSequence() override;

    Ref<m4g05_ui> UIScript;
    reading::SpreadDraw words;

    SCENE_VALUES(m4g05, GapGame, UIScript)
};
