#pragma once
#include "framework/loops/reading_game.h"
#include "games/reading/star_signs/star_signs_view.h"

/// Scene "m4g19". Over Selvine's tree the stars carry prefix, stem and suffix of a word. The child hears the word and
/// joins them with one drag. Each right answer is a star; at the end of a block they draw an animal into the sky.
class m4g19 : public TxGameBase {
public:
    void OnClickScreen();
    void OnClickWord();  // says it once more

    const m4g19_ui& View() const { return *uiController; }

private:
    void Created() override;
    std::string FaultOf(const TaskItem& item) const override;

    Task TutorialSteps() override;
    Task ExplainParts();
    Task JoinThreeStars();
    Task JoinTwoStars();
    Task HandTo(int star);
    Task HandPressesFirst(int star);
    Task LetGo();
    Task WaitForTapOnFrame();
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;

    void GenerateTaskBlock() override;
    Task ShowTask() override;
    Task ClickedWord();
    AnalyzedResponse AnalyzePlayerResponse() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void CheckForCoachingTrigger() override;
    void UpdateDebugControl() override;
    Task ResetTaskView() override;
    Task ShowRewardSequence() override;

    Ref<m4g19_ui> uiController;
    reading::SpreadDraw words;
    bool skipFirstTutorialPart = false;  // the parts of a word are explained only once

    SCENE_VALUES(m4g19, TxGameBase, uiController, OnClickScreen, OnClickWord)
};
