/*
 * Runs one listening task after another on a word list. Created loads the list, GenerateTaskBlock
 * draws a block from the current level, and TakeActiveWord turns the current item back into its
 * full record. AskForWord then opens the keyboard, and the Enter key reaches EvaluateInput through
 * the view's Confirmed event. The answer lives in userInput and isUserInputCorrect, which the
 * verdict and the result columns read until ForgetAnswer clears them.
 */
#include "games/reading/shared/kernel_game.h"
#include "engine/assets/assets.h"
#include "engine/data/table.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

using namespace reading;

void KernelGame::Created() {
    usePostTutorial = true;
    taskTime = 15;
    View().Confirmed.Add(this, &KernelGame::EvaluateInput);
    try {
        // A faulty list is only logged here. The data set then stays empty, and GenerateTaskBlock
        // throws as soon as a block is wanted.
        if (auto list = TxResource::Load<TextAsset>(rawData)) dataSet.Create(list->text, ListColumns());
    } catch (const TableError& fault) {
        LogError("{}: {}", rawData, fault.what());
    }
}

// ---- the tasks

void KernelGame::GenerateTaskBlock() {
    if (!currentBlockItems.empty()) return;
    const auto& levels = dataSet.TrainingsLevels();
    // This test must come first: with no levels, the size() - 1 below would wrap around to a huge
    // index.
    if (levels.empty()) throw std::runtime_error(rawData + " has no words");
    size_t level = TxsBlockController::instance->CurrentLevel();
    // Levels past the end of the list repeat its last one: with three levels, a current level of 5
    // becomes index 2.
    currentBlockItems = kernels::CreateNewTaskItems(levels[std::min(level, levels.size() - 1)]);
}

// The item knows its word only as joined text, so the record with its relative is looked up by
// Full(). The item has to come from this list, because the search result is used at once.
void KernelGame::TakeActiveWord() {
    activeWord =
        *std::ranges::find(dataSet.Words(), currentItem.word, [](const Word& each) { return each.word.Full(); });
    UpdateDebugControl();
}

// The keys open after the clip and its pause, so nothing can be typed while the word is still
// being spoken.
Task KernelGame::AskForWord(float pauseAfterIt) {
    co_await Say(WordClip(currentItem.itemAudio), pauseAfterIt);
    View().ToggleKeyboardInput(true);
    PlaySharedAudioClip(Clips::shared_sfx_ding);
    co_await NextFrame();
}

void KernelGame::ReplayWord() {
    if (!IsAwaitingAnswer()) return;
    if (Replay(Say(WordClip(currentItem.itemAudio)), TaskClock::Stands)) View().ShowEar(false);
}

void KernelGame::EvaluateInput(const std::string& text) {
    if (!IsAwaitingAnswer()) return;
    userInput = text;
    // Only the kernel counts, in either case: for "B[au]m" both "au" and "AU" are right, "Baum" is
    // wrong. The verdict is stored before OnUserInputFinished, so that whatever goes on from there
    // finds it.
    isUserInputCorrect = EqualIgnoringCase(text, activeWord.word.stem);
    OnUserInputFinished();
    View().ToggleKeyboardInput(false);
}

TxGameBase::AnalyzedResponse KernelGame::AnalyzePlayerResponse() {
    View().ToggleKeyboardInput(false);
    // Time running out overrules the stored verdict. It also gets here without the Enter key,
    // which is why the keyboard is blocked above once more.
    if (gameUi->p_clock_timeisup()) isUserInputCorrect = false;
    return {.playerAnswerCorrect = isUserInputCorrect};
}

void KernelGame::ShowVerdict() {
    if (isUserInputCorrect) AddCoin();
    gameUi->SetFaces(isUserInputCorrect, 2);
}

// Has to be called before ForgetAnswer, which empties the input and resets the verdict.
Cells KernelGame::ResultColumns(Cell kind, const char* relativeColumn) const {
    return {
        {"correctWord", activeWord.word.Full()},
        kind,
        {"itemLevel", activeWord.itemLevel},
        {relativeColumn, activeWord.relative.Full()},
        {"userInput", userInput},
        {"isUserCorrect", isUserInputCorrect},
        {"responseType", gameUi->p_clock_timeisup() ? "TimesUp" : "Input"},
        {"hasUserReplayedWord", WasReplayed()},
    };
}

void KernelGame::UpdateDebugControl() {
    bool hasWord = !activeWord.identifier.empty();
    TxDebugControl::UpdateTxDebugControl({
        {"itemLevel", hasWord ? std::to_string(activeWord.itemLevel) : "---"},
        {"word", hasWord ? activeWord.word.Full() : "---"},
        {"stem", hasWord ? activeWord.word.stem : "---"},
    });
}

void KernelGame::ForgetAnswer() {
    isUserInputCorrect = false;
    userInput.clear();
    View().OnResetTaskView();
}

Task KernelGame::ResetTaskView() {
    ForgetAnswer();
    co_await NextFrame();
}

// ---- steps of tutorials

kernels::Word KernelGame::CreateTutorialWord(const std::string& itemName, const std::string& word,
                                             const std::string& relative) {
    // The kind "item" makes it a target word. Both texts need brackets, otherwise SplitWordParts
    // throws.
    return {itemName, 0, "item", kernels::SplitWordParts(word), kernels::SplitWordParts(relative)};
}

// The key is taken by value, since the coroutine still needs it after its first wait.
Task KernelGame::HandCursorInputKey(std::string key) {
    TutorialHandCursor::instance->MoveToKeyboardletter(key);
    co_await Seconds(1);
    TutorialHandCursor::instance->ClickAnimation(true);
    View().OnKeyInput(key);
    co_await Seconds(0.7f);
    TutorialHandCursor::instance->ClickAnimation(false);
}

// Only a gesture: Confirmed isn't raised, so no answer is judged.
Task KernelGame::PointAtEnter() {
    TutorialHandCursor::instance->MoveToKeyboardletter("enter");
    co_await Seconds(1);
    TutorialHandCursor::instance->ClickAnimation(true);
    co_await Seconds(0.5f);
    TutorialHandCursor::instance->ClickAnimation(false);
}

/// The word box lies in the middle of the screen.
Task KernelGame::PointAtWord() {
    View().ShowEar(true);
    TutorialHandCursor::instance->MoveToCenterAndStartClickLoop();
    co_await Seconds(3);
    View().ShowEar(false);
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
}
