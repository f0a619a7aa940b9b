#pragma once
#include "framework/loops/reading_game.h"
#include "games/reading/word_families/word_families_view.h"

/// Scene "m4g03". The child hears a word and taps the box of its family: "gefärbt" belongs to "Farbe". Three boxes
/// stand for a whole block; then the puzzle pieces of its words become a picture.
class m4g03 : public TxGameBase {
public:
    using Word = reading::word_families::Word;
    using WordGroup = reading::word_families::WordGroup;

    void PuzzlePieceClicked();  // leads on in the tutorial; in a task it says the word once more
    void UserClicksScreen() { OnUserInputFinished(); }

    const m4g03_view& View() const { return *view; }
    /// Where the word belongs, or where it doesn't.
    Object& BoxFor(bool right) const;

private:
    void Created() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task PostTutorialSteps() override;
    void GenerateTaskBlock() override;
    Task ShowTask() override;
    AnalyzedResponse AnalyzePlayerResponse() override;
    Task ShowFeedback() override;
    Cells AddCustomDataForDataSave() override;
    void UpdateDebugControl() override;
    Task ResetTaskView() override;
    Task ShowRewardSequence() override;

    void CreateTutorialContent();
    Task WaitForTapOn(Ref<Object> target, Ref<Object> invitation);
    void ResetTasksAndWords();
    void UserClicksBox(const std::string& family);
    Task ReplayWord();

    Ref<m4g03_view> view;
    std::string rawData;  // the word list, by name
    int maxWordsPerFamily = 4;
    int wordGroupHistorySize = 5;  // a group comes again in that block after it at the earliest
    float delayAfterItemDisplayed = 0.3f, delayAfterItemAnnouncement = 0.2f;

    std::vector<WordGroup> groups;    // with a family for each box
    std::vector<int> lastWordGroups;  // the oldest first
    WordGroup wordGroup;
    std::vector<Word> words;  // of the block
    Word word;
    std::string userSelectedWordFamily;  // none: no box was tapped
    bool tutorialActive = true;
    TaskHandle newBoxes;

    SCENE_VALUES(m4g03, TxGameBase, view, rawData, maxWordsPerFamily, wordGroupHistorySize, delayAfterItemDisplayed,
                 delayAfterItemAnnouncement, PuzzlePieceClicked, UserClicksScreen)
};
