// Scene "Game_28"
#pragma once
#include "framework/loops/math_game.h"
#include "games/math_edition/completing_sums/completing_sums_tasks.h"
#include "games/math_edition/completing_sums/completing_sums_view.h"
#include "games/math_edition/shared/equation_display.h"

/// 24 + _ = 50: how many nuts are missing in the squirrel's store? The child types the number, and so many fly in. On
/// the higher levels the store stays closed.
class TxrGame28 : public TxrGameBase<math_edition::completing_sums::TxrGame28TaskItem> {
public:
    int Solution() const { return currentItem.summand2; }

private:
    void Created() override;
    void LoadTaskItems() override {}
    Task TutorialSteps() override;
    void ResetTutorialView() override;

    void GenerateTaskBlock() override;
    Task ShowTask() override;
    bool SetLastPlayerAnswerWasCorrect() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    Task ResetTaskView() override;
    bool CheckIfWeShouldShowRewardNow() override { return tasksPlayed >= blockController->m_blockSize; }
    Task ShowRewardSequence() override;

    // on the line and in the store
    void SetSumme(int value);
    void SetSummand1(int value);
    void Clear(bool hideAll);
    void HideTask();

    Ref<EquationDisplay> display;
    Ref<TxrGame28Field> field;
    Ref<Squirrel> hupso;

    math_edition::completing_sums::Tasks tasks;
    int tasksPlayed = 0;  // since the last reward
    int response = 0;     // also when nothing was typed

    SCENE_VALUES(TxrGame28, TxrGameBase, display, field, hupso)
};
