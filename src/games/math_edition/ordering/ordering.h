// Scene "Game_26"
#pragma once
#include "framework/loops/math_game.h"
#include "games/math_edition/ordering/ordering_board.h"

/// The child drags four numbers on to four rising steps, the smallest first, and confirms. An animal watches; after ten
/// rounds the path leads to a feast, and on to another animal.
class TxrGame26 : public TxrGameBase<math_edition::ordering::G26GameRound> {
public:
    const G26GameControl& Board() const { return *game; }
    G26GameControl::Four Solution() const { return currentItem.correctOrder(); }

    void OnClickCheckmark() { OnUserInputFinished(); }
    /// For developers: a thousand rounds of each kind, into "g26_levelling_test.txt" in the data folder.
    void TestLevellingAndOutputToConsole();

private:
    void LoadTaskItems() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;

    void GenerateTaskBlock() override;
    Task ShowTask() override;
    bool SetLastPlayerAnswerWasCorrect() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    Task ResetTaskView() override;
    bool CheckIfWeShouldShowRewardNow() override { return ++tasksDone % 10 == 0; }
    Task ShowRewardSequence() override { co_await game->ShowRewardScenery(); }

    Ref<G26GameControl> game;
    math_edition::LevelTable<math_edition::ordering::TxrGame26Level> levelling;
    G26GameControl::Four response{};  // the bottom row as it was judged
    int tasksDone = 0;

    SCENE_VALUES(TxrGame26, TxrGameBase, game, OnClickCheckmark, TestLevellingAndOutputToConsole)
};
