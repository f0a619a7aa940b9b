#pragma once
#include "engine/interface/widgets.h"
#include "framework/loops/reading_game.h"
#include "games/reading/sentences/sentences_tasks.h"
#include "games/reading/sentences/sentences_view.h"

/// Scene "m4g13". Pling's monitor catches messages from the planets, and in each a word is missing. The child hears
/// sentence and word, and types the word. At first the keyboard chooses the capital; later that is up to the child.
class m4g13 : public TxGameBase {
public:
    void OnClickScreen() { OnUserInputFinished(); }
    void OnReadWord();            // once a task
    void OnChangedPlayedGames();  // in the list that stands in for a child's played games

private:
    void Created() override;
    std::string FaultOf(const TaskItem& item) const override;

    Task TutorialSteps() override;
    Task WaitForTapOnMonitor();
    Task WriteTutorialWordOnKeyboard(std::string word);
    Task ShowReplay();
    Task ShowShiftKey();
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;

    void GenerateTaskBlock() override;
    Task ShowTask() override;
    Task ApproachPlanet();
    void OnAnswerNow();
    AnalyzedResponse AnalyzePlayerResponse() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void CheckForCoachingTrigger() override;
    void UpdateDebugControl() override;
    Task ResetTaskView() override { co_await NextFrame(); }
    Task ShowRewardSequence() override;

    void ShowGap(bool clearInput);
    void ShowInGap(const std::string& text);  // underlined

    Ref<m4g13_ui> UIScript;
    Ref<Object> screenButton;
    Ref<DropDown> dropdown;

    reading::sentences::Games playedGames;
    reading::sentences::SentenceDraw sentences;
    bool autoshift = true, lastLevelWasAutoshift = true;
    bool doSonar = true;  // this planet is new

    SCENE_VALUES(m4g13, TxGameBase, UIScript, screenButton, dropdown, OnClickScreen, OnReadWord, OnChangedPlayedGames)
};
