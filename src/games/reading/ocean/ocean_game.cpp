/*
 * Scripts the scene: a spoken tutorial, then tasks in which a word is shown, the answer is judged
 * and the view moves the submarine. Touches on the word are switched on at the end of ShowTask and
 * off at the start of ShowFeedback, and the tutorial switches them off as well. isFinishing ties a
 * reward to the next task, since FinishReward runs on after ShowRewardSequence has returned.
 */
#include "games/reading/ocean/ocean_game.h"
#include "app/sound/voice.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g07)

// ---- the tutorial

Task m4g07::TutorialSteps() {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    graphicRaycast->takesPointer = false;
    view->HideKeyboard();  // it is still there when the game is explained once more
    co_await NextMark();
    co_await WaitForTap(view->fullscreenButton, view->showsTap);
    co_await view->OnBeginGame();

    co_await NextMarkThenPause();
    view->ShowKeyboard();
    co_await NextMarkThenPause();
    co_await NextMarkThenPause();
    activeWord = CreateTutorialWord("item_hund", "Hun[d]", "Hun[d]e");
    co_await view->OnNewTask(activeWord);
    co_await NextMarkThenPause();
    co_await HandCursorInputKey("d");
    hand->HideCursorToBottomOfScreen();
    co_await NextMarkThenPause();
    co_await view->OnFeedback(true);

    co_await NextMarkThenPause();
    co_await NextMarkThenPause();
    hand->MoveToKeyboardletter("delete");
    co_await Seconds(1.5f);
    co_await NextMarkThenPause();
    co_await PointAtEnter();
    co_await NextMarkThenPause();
    co_await PointAtWord();
    view->HideKeyboard();
    co_await NextMark();
    co_await Seconds(1);
}

void m4g07::ResetTutorialView() {
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    view->fullscreenButton->Hide();
    ForgetAnswer();
    // This method can't wait, so the ascent runs on by itself; it also sets the counters of the
    // tutorial's dives back to zero.
    ocean->Start(ocean->Ascend(true));
}

Task m4g07::PostTutorialSteps() {
    LocalizationManager::Pause();
    view->HideKeyboard();
    co_await view->OnFinishGame(true);
    co_await Seconds(0.3f);
    co_await WaitForTap(view->fullscreenButton, view->showsTap);
    LocalizationManager::Resume();
    co_await KernelGame::PostTutorialSteps();
    co_await NextFrame();
}

// ---- the tasks

Task m4g07::ShowTask() {
    // After a reward the old sea floor is still in place until FinishReward has built the new
    // ocean behind the curtain.
    co_await Until([this] { return !isFinishing; });
    co_await Seconds(1);
    view->ShowKeyboard();
    TakeActiveWord();
    co_await view->OnNewTask(activeWord);
    co_await AskForWord(afterItemAudioDelay);
    graphicRaycast->takesPointer = true;
}

Task m4g07::ShowFeedback() {
    // Comes first, so that the word takes no more touches while the verdict is shown.
    graphicRaycast->takesPointer = false;
    ShowVerdict();
    co_await view->OnFeedback(isUserInputCorrect);
}

Cells m4g07::AddCustomDataForDataSave() { return ResultColumns({"itemType", activeWord.kind}, "wordDerivation"); }

Task m4g07::ShowRewardSequence() {
    view->HideKeyboard();
    co_await view->OnRewardSequence();
    Start(FinishReward());  // a friend praises the child meanwhile
}

Task m4g07::FinishReward() {
    // Set before the first wait, so that a task starting meanwhile finds it.
    isFinishing = true;
    co_await view->OnPostRewardSequence();
    co_await view->OnFinishGame(false);
    isFinishing = false;
}
