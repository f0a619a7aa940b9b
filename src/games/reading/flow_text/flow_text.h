#pragma once
#include "framework/loops/reading_game.h"
#include "framework/reading/draws.h"
#include "games/reading/flow_text/flow_text_view.h"

/// Scene "m4g15". The ice elves are on the way to their party, and have written their invitations without capitals.
/// The child taps the words that need one. Each text that is put right takes the sledge a stretch further.
class m4g15 : public TxGameBase {
public:
    void OnClickScreen() { OnUserInputFinished(); }
    void OnConfirm() { OnUserInputFinished(); }

    const m4g15_ui& View() const { return *UIScript; }

private:
    void Created() override;
    std::string FaultOf(const TaskItem& item) const override;

    Task TutorialSteps() override;
    Task HandTapsWord(std::string word);
    Task WaitForTapOnSledge();
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;

    void GenerateTaskBlock() override;
    Task ShowTask() override;
    AnalyzedResponse AnalyzePlayerResponse() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void CheckForCoachingTrigger() override;
    void UpdateDebugControl() override;
    Task ResetTaskView() override;
    Task ShowRewardSequence() override;
    Task ChangeScreen(m4g15_ui::ScreenMode mode);  // in the dark

    Ref<m4g15_ui> UIScript;
    Ref<Object> screenButton;
    reading::SpreadDraw texts;

    SCENE_VALUES(m4g15, TxGameBase, UIScript, screenButton, OnClickScreen, OnConfirm)
};
