#pragma once
#include "framework/loops/math_game.h"
#include "games/math_edition/shared/dot_field.h"
#include "games/math_edition/shared/dot_tasks.h"
#include "games/math_edition/shared/equation_display.h"

/// Dividing and multiplying: the child types the result of an equation, and groups of dots below it show the same. The
/// higher the level, the more often they are covered until the answer is given.
class DotGame : public TxrGameBase<math_edition::DotTask> {
public:
    int Solution() const { return EquationOf(currentItem.groups).result; }

protected:
    struct Equation {
        int first, second, result;
    };
    virtual Equation EquationOf(math_edition::Groups groups) const = 0;
    virtual std::array<const char*, 3> ColumnNames() const = 0;  // of these three in result rows
    virtual math_edition::DotTasks::Rule RuleOf(int level) const = 0;
    virtual Task PressTutorialKeys() = 0;  // for three groups of four
    virtual Task Celebrate() = 0;          // while the two elves dance

    Ref<EquationDisplay> display;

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

    void PrepareField(math_edition::Field field);
    void SetEquation(math_edition::Groups groups);

    std::vector<Ref<DotField>> fields;  // in the order of `Field`
    Ref<RewardElves> reward;

    math_edition::DotTasks tasks;
    Ref<DotField> currentField;
    int tasksPlayed = 0;  // since the last reward
    int response = -1;

    SCENE_VALUES(DotGame, TxrGameBase, display, fields, reward)
};
