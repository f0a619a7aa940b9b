/*
 * Leads through the tutorial, the tasks, the feedback and the reward, and leaves the showing to
 * the view and the zeppelin. A word is first stored in activeWord, then handed to the view, and
 * only then flown to, since the later steps read what the earlier ones have set. The zeppelin's
 * sky covers the map until a tap or the end of the introduction lifts it.
 */
#include "games/reading/treasure_map/treasure_map_game.h"
#include "app/sound/voice.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g06)

using namespace reading;

static constexpr float afterItemAudioDelay = 0.3f;

void m4g06::Created() {
    KernelGame::Created();
    zeppelin->ShowAtStartOfGame();
}

// ---- the tutorial

Task m4g06::TutorialSteps() {
    view->ToggleKeyboardUppercase(false);  // a game that is explained once more may have left capitals
    // The map is built and begins to zoom in behind the sky, which lifts only after the tap.
    view->CreateTutorialMap();
    co_await Mark();
    co_await WaitForTap(view->fullscreenButton, view->showsTap);
    zeppelin->HideAfterClick();
    view->ShowKeyboard();
    co_await NextMark();

    co_await NextMarkThenPause();
    TakeExample("item_baeume", "B[äu]me", "B[au]m");
    co_await view->OnShowNextTask();
    co_await SolveExample();

    TakeExample("item_baecker", "B[ä]cker", "b[a]cken");
    co_await NextMark();
    co_await NextMarkThenPause();
    co_await view->OnShowNextTask();
    co_await SolveExample();

    TakeExample("item_laeufer", "L[äu]fer", "L[au]f");
    co_await NextMarkThenPause();
    co_await view->OnShowNextTask();
    co_await SolveExample();

    co_await NextMarkThenPause();
    TutorialHandCursor::instance->MoveToKeyboardletter("delete");
    co_await Seconds(1);
    co_await NextMarkThenPause();
    co_await PointAtEnter();
    co_await NextMarkThenPause();
    co_await PointAtWord();
    co_await NextMark();
    co_await Seconds(1);
}

void m4g06::TakeExample(const std::string& itemName, const std::string& word, const std::string& baseword) {
    // Must be set before SolveExample, which takes the letters to type from here.
    activeWord = CreateTutorialWord(itemName, word, baseword);
    view->OnNewTask(activeWord);
}

/// Over two marks: the hand types the kernel, then the base word comes.
Task m4g06::SolveExample() {
    co_await NextMarkThenPause();
    // Goes by characters, not bytes: "äu" has three bytes in UTF-8 but needs two keys, "ä" and
    // "u".
    for (char32_t letter : Characters(activeWord.word.stem)) co_await HandCursorInputKey(Utf8(letter));
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    co_await NextMarkThenPause();
    co_await view->OnTutorialFeedbackWord();
}

void m4g06::ResetTutorialView() {
    Log("ResetTutorialView");
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    view->fullscreenButton->Hide();
    ForgetAnswer();
    zeppelin->ShowAtStartOfGame();
    view->HideKeyboard();
    currentBlockItems.clear();  // their map has made way for the tutorial's
}

Task m4g06::PostTutorialSteps() {
    Log("PostTutorialSteps");
    // Zooms the tutorial's map out and removes it at the end, while this routine goes on.
    view->OnResetView();
    LocalizationManager::Pause();
    co_await Seconds(0.3f);
    co_await WaitForTap(view->fullscreenButton, view->showsTap);
    // Has to follow the pause above before the inherited steps run.
    LocalizationManager::Resume();
    co_await KernelGame::PostTutorialSteps();
    co_await Seconds(2);
    zeppelin->HideAfterClick();
}

// ---- the tasks

void m4g06::GenerateTaskBlock() {
    // A block that still has items keeps its map. ResetTutorialView empties the list for this
    // reason: otherwise the game would return here and go on without a map of its own.
    if (!currentBlockItems.empty()) return;
    KernelGame::GenerateTaskBlock();
    // One artefact for each item, so the items must have been drawn before.
    view->OnNewTaskBlock(int(currentBlockItems.size()));
}

Task m4g06::ShowTask() {
    view->ShowKeyboard();
    TakeActiveWord();
    view->OnNewTask(activeWord);
    co_await view->OnShowNextTask();
    // Without a prefix the answer begins the word and needs a capital, as in "Äpfel". In "Bäume"
    // the "B" is already there, so the keys stay small.
    view->ToggleKeyboardUppercase(activeWord.word.prefix.empty());
    co_await AskForWord(afterItemAudioDelay);
}

Task m4g06::ShowFeedback() {
    ShowVerdict();
    co_await view->OnFeedback(isUserInputCorrect);
}

// The kind must begin with a number, or std::stoi throws.
Cells m4g06::AddCustomDataForDataSave() { return ResultColumns({"target", std::stoi(activeWord.kind)}, "baseword"); }

Task m4g06::ShowRewardSequence() {
    view->HideKeyboard();
    // Returns with the postcard still in view, so the applause plays over it. The keyboard waits
    // until the clip has been heard.
    co_await zeppelin->ShowReward();
    co_await Heard(PlaySharedAudioClip(Clips::shared_sfx_rewardapplause));
    view->ShowKeyboard();
}
