#pragma once
#include "framework/loops/reading_game.h"
#include "games/reading/runes/runes_tasks.h"
#include "games/reading/runes/runes_view.h"

/// Scene "m4g18". In the desert temple half of each compound word has fallen off the wall, and Kamila has gathered the
/// runes in her bags. The child puts them back, in any order; each word that is finished is one task. There is no
/// clock.
class m4g18 : public TxGameBase {
public:
    void OnClickScreen();

    const m4g18UI& View() const { return *ui; }

private:
    void Created() override;
    std::string FaultOf(const TaskItem& item) const override;

    Task TutorialSteps() override;
    Task ShowSimpleWord();
    Task ShowConnectedWord();
    Task HandTo(m4g18UI::CursorMode where, std::string text);
    Task HandTaps();
    Task HandPicksUp(std::string rune);
    Task WaitForTapOnBag();
    void ClearField();
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;

    void GenerateTaskBlock() override;
    Task ShowTask() override;
    Task WaitForWord();
    AnalyzedResponse AnalyzePlayerResponse() override { return {.playerAnswerCorrect = ui->IsLastWordAnswerCorrect()}; }
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    Task ResetTaskView() override { co_await NextFrame(); }
    Task ShowRewardSequence() override;

    Ref<m4g18UI> ui;
    Ref<Object> screenButton;

    reading::runes::FieldDraw fields;
    int countWordsRemaining = 0;                              // in the field on show
    bool playInstruction = false, playedInstruction = false;  // on the connecting letter; once a game

    SCENE_VALUES(m4g18, TxGameBase, ui, screenButton, OnClickScreen)
};
