#pragma once
#include "framework/loops/reading_game.h"
#include "games/reading/shared/gap_word_view.h"

/// What the ships and the gems share: the child hears a word, sees it with gaps, and types what is missing. A task's
/// `itemType` is the word as its result row shows it.
class GapGame : public TxGameBase {
public:
    void OnClickScreen();
    void OnClickWord();  // says it once more

    virtual GapWordView& Word() const = 0;

protected:
    // ---- what a game tells
    virtual Task ShowExampleTyped() = 0;       // in the tutorial, while the voice rests
    virtual void SpreadTargets() = 0;          // for the tutorial: what the tasks are played for
    virtual void ClearTargets() = 0;           // takes them away
    virtual Task ShowOutcome(bool right) = 0;  // for the target of this task; the solution can be read by then

    // ---- what it can use
    void Created() override;
    Task ShowKeyboard();  // takes a moment at the beginning of a block
    Task AskForWord();    // shows and says it, then the keys work
    int Rank() const;     // of the block that has ended: 0 to 2
    /// Then keyboard and targets have to come; behind a tutorial, too.
    bool BeginsBlock() const { return isExplained || TxsBlockController::instance->TaskCount() == 0; }
    /// Why a word can't be typed, or nothing.
    static std::string FaultOfGaps(const std::string& word, size_t mostGaps);

    std::string tutorialWord;

private:
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;
    AnalyzedResponse AnalyzePlayerResponse() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    Task ResetTaskView() override;

    void OnAnswerNow();
    Task ClickedWord();
    Task ShowKey(std::string key, reading::KeyboardMode press);

    bool isExplained = false;  // since the last task

    SCENE_VALUES(GapGame, TxGameBase, OnClickScreen, OnClickWord)
};
