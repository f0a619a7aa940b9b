#pragma once
#include "framework/loops/reading_game.h"
#include "games/reading/shared/kernel_view.h"

/// What the ocean and the treasure map share: the child hears a word, sees it without its kernel, and types that. The
/// keys work from the ding to the verdict.
class KernelGame : public TxGameBase {
public:
    using Word = reading::kernels::Word;

    void UserPressedScreen() { OnUserInputFinished(); }
    void ReplayWord();
    const Word& ActiveWord() const { return activeWord; }

protected:
    // ---- what a game tells
    virtual KernelView& View() const = 0;
    virtual reading::kernels::DataSet::Columns ListColumns() const = 0;

    // ---- what it can use
    void Created() override;
    void GenerateTaskBlock() override;
    Task ResetTaskView() override;
    void UpdateDebugControl() override;
    void ForgetAnswer();
    void TakeActiveWord();                // that of the current item
    Task AskForWord(float pauseAfterIt);  // says it, then the keys work
    void ShowVerdict();                   // in the HUD
    /// The game's result columns, around the two that it names itself.
    Cells ResultColumns(Cell kind, const char* relativeColumn) const;

    // ---- steps of tutorials, while the voice rests
    static Word CreateTutorialWord(const std::string& itemName, const std::string& word, const std::string& relative);
    Task HandCursorInputKey(std::string key);
    Task PointAtEnter();
    Task PointAtWord();

    Word activeWord;
    bool isUserInputCorrect = false;

private:
    AnalyzedResponse AnalyzePlayerResponse() override;
    void EvaluateInput(const std::string& text);

    std::string rawData;  // the word list, by name
    reading::kernels::DataSet dataSet;
    std::string userInput;  // as it was confirmed

    SCENE_VALUES(KernelGame, TxGameBase, rawData, UserPressedScreen, ReplayWord)
};
