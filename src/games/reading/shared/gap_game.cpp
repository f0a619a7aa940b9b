/*
 * Runs the tutorial, the tasks and the feedback that are common to games about words with gaps.
 * The derived game supplies the view through Word() and the targets through its overrides. In a
 * task AskForWord opens the input, Enter arrives in OnAnswerNow, and the answer is then judged,
 * shown and saved from the state of the view. The tutorial uses that same view, so it has to be
 * cleared before tasks begin. isExplained carries the end of a tutorial over to the next task,
 * which then counts as the beginning of a block.
 */
#include "games/reading/shared/gap_game.h"
#include "app/sound/voice.h"
#include "app/utility.h"
#include "engine/data/rounding.h"
#include "engine/data/text.h"
#include "framework/reading/word_marks.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

using namespace reading;

void GapGame::Created() {
    usePostTutorial = true;
    Word().Answered.Add(this, &GapGame::OnAnswerNow);
}

// An empty result means no fault. "Schlü[ss]e[l]" passes if mostGaps is 2; with 1 it is reported
// as having 2 gaps.
std::string GapGame::FaultOfGaps(const std::string& word, size_t mostGaps) {
    std::vector<std::string> gaps = GapsOf(word);
    if (gaps.empty() || gaps.size() > mostGaps) return fmt::format("'{}' has {} gaps", word, gaps.size());
    for (const std::string& gap : gaps)
        if (gap.empty() || Length(gap) > GapWordView::longestGap) return fmt::format("'{}' can't be typed", word);
    return {};
}

// ---- the tutorial

void GapGame::OnClickScreen() { OnUserInputFinished(); }

Task GapGame::TutorialSteps() {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    ResetTutorialView();
    // Stays paused beyond this method, until PostTutorialSteps resumes it after the tap.
    LocalizationManager::Pause();
    SpreadTargets();
    co_await Seconds(1.2f);
    co_await NextMark();
    co_await WaitForTap(Word().fullscreenButton, Word().showsTap);

    Word().ControlKeyboard(KeyboardMode::Show);
    co_await NextMarkThenPause();
    co_await Seconds(0.5f);
    Word().SetTask(tutorialWord);
    Word().SetTaskVisible(true);
    Word().SetInputFrameActive(true);
    co_await NextMarkThenPause();
    co_await ShowExampleTyped();
    // Keeps the frames, so the gaps can still be recognised while the keys are explained; they go
    // after the Enter key was shown.
    Word().ShowSolution(false);
    co_await Seconds(0.5f);

    co_await NextMarkThenPause();
    co_await ShowKey("delete", KeyboardMode::HighlightDelete);
    co_await NextMarkThenPause();
    co_await ShowKey("enter", KeyboardMode::HighlightEnter);
    Word().ShowSolution(true);

    co_await NextMarkThenPause();
    Word().ShowEar(true);
    hand->MoveToTransformAndStartClickLoop(*Word().panelTask, 1);
    co_await Seconds(1.5f);
    hand->ClickAnimation(true);
    co_await Seconds(1.5f);
    hand->HideCursorToBottomOfScreen();
    co_await Seconds(1);
    co_await NextMark();
    Word().ControlKeyboard(KeyboardMode::Hide);
    co_await NextFrame();
}

Task GapGame::ShowKey(std::string key, KeyboardMode press) {
    TutorialHandCursor::instance->MoveToKeyboardletter(key);
    co_await Seconds(0.7f);
    Word().ControlKeyboard(press);
    co_await Seconds(1.5f);
}

// Also called at the start of TutorialSteps, so it must work when there is nothing to clear.
void GapGame::ResetTutorialView() {
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    Word().ControlKeyboard(KeyboardMode::Hide);
    ClearTargets();
    Word().KillTextContainers();
    Word().fullscreenButton->Hide();
    isExplained = true;
}

Task GapGame::PostTutorialSteps() {
    co_await WaitForTap(Word().fullscreenButton, Word().showsTap);
    LocalizationManager::Resume();
    co_await TxGameBase::PostTutorialSteps();
    co_await Seconds(2);
}

// ---- a task

Task GapGame::ShowKeyboard() {
    Word().ControlKeyboard(KeyboardMode::Show);
    co_await Seconds(BeginsBlock() ? 1.5f : 0);
}

Task GapGame::AskForWord() {
    Word().SetTaskVisible(true);
    Word().SetInputVisible(true);
    co_await Say(WordClip(currentItem.itemAudio), 1);
    PlaySharedAudioClip(Clips::shared_sfx_ding);
    Word().ControlKeyboard(KeyboardMode::Active);
    Word().SetInputFrameActive(true);
    Word().ShowEar(true);
    // Comes last: the word has been spoken and the keys are active before an answer is awaited.
    OpenInput();
}

void GapGame::OnClickWord() {
    if (Replay(ClickedWord())) Word().ShowEar(false);
}

Task GapGame::ClickedWord() {
    Word().ShakeInput();
    co_await Seconds(0.3f);
    // Not awaited, so the replay task ends when the sound starts.
    TxUtility::PlayClipSafe(WordClip(currentItem.itemAudio));
}

void GapGame::OnAnswerNow() {
    Word().ControlKeyboard(KeyboardMode::Blocked);
    OnUserInputFinished();
}

/// When time is up, the gaps are judged as they stand.
TxGameBase::AnalyzedResponse GapGame::AnalyzePlayerResponse() {
    Word().SetInputFrameActive(false);
    Word().ShowEar(false);
    return {.playerAnswerCorrect = Word().AnswerIsCorrect()};
}

Task GapGame::ShowFeedback() {
    bool right = playerResponse.playerAnswerCorrect;
    // Needed again here, since OnAnswerNow has not run when time is up.
    Word().ControlKeyboard(KeyboardMode::Blocked);
    gameUi->SetFaces(right, 2);
    if (right) {
        AddCoin();
        // Also stores what was typed before the solution replaces it, which is how the gaps get
        // into the saved row when time is up.
        Word().ShowSolution(true);
    } else {
        co_await Seconds(2);
        Word().ShowSolution(true);
        co_await Seconds(1);
        co_await Say(WordClip(currentItem.itemAudio), 1);
    }
    co_await ShowOutcome(right);
    co_await Seconds(2);
}

Cells GapGame::AddCustomDataForDataSave() {
    // Both lists outlive KillTextContainers and last until the next SetTask, so the row must be
    // written before then.
    const auto& responses = Word().GetResponses();
    return {
        {"task_shownItem", currentItem.itemType},
        {"correct_response", Join(Word().GetCorrectResponses(), ", ")},
        {"responses", responses.empty() ? "timeUp" : Join(responses, ", ")},
    };
}

Task GapGame::ResetTaskView() {
    isExplained = false;
    Word().KillTextContainers();
    co_await Seconds(0.5f);
    co_await NextFrame();
}

int GapGame::Rank() const {
    // The cast keeps the fraction, which integer division would drop.
    float part = float(bcCorrectChoicesInLastBlock) / TxsBlockController::instance->tasksPerBlock;
    // Halves go to the even number: 3 of 4 right gives 1.5 and rank 2, while 1 of 4 gives 0.5 and
    // rank 0.
    return RoundToEven(2 * std::clamp(part, 0.0f, 1.0f));
}
