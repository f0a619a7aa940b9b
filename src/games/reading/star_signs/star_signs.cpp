/*
 * Runs the rounds of the star game and leaves the stars, the frame and the drag to uiController. A
 * task lays out the stars, says the word, opens the input and waits for the view's Answered event,
 * which calls OnUserInputFinished. The answer is then read back from the view's selection, so that
 * selection has to outlast the drag. The tutorial works the same view by script: it moves the hand
 * cursor, sets the connectors itself and keeps step through Mark and NextMarkThenPause. Stars
 * collected by right answers are spent in ShowRewardSequence.
 */
#include "games/reading/star_signs/star_signs.h"
#include "app/sound/voice.h"
#include "app/utility.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "framework/levels/level_row.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g19)

using namespace reading;

namespace {

// The rows add up to 10 words, except the last with 13: six from the odd levels and seven from the
// even ones.
const ItemSpread levelling[] = {
    // so many words of these item levels
    {{10, {1}}},
    {{3, {1}}, {7, {2}}},
    {{10, {3}}},
    {{3, {3}}, {7, {4}}},
    {{10, {5}}},
    {{3, {5}}, {7, {6}}},
    {{6, {1, 3, 5}}, {7, {2, 4, 6}}},
};

struct Example {
    std::string word;
    m4g19_ui::Parts parts;
    m4g19_ui::Places places;

    void LayOut(m4g19_ui& view, bool showLabels) const { view.InitializeStars(parts, word, showLabels, places); }
};
const Example tutorialTaskOne{"anmalen", {"an", "mal", "en"}, {{{-720, -120}, {0, -120}, {720, -120}}}};
// These stars run from right to left, so the hand follows the order of the parts and not their
// order on the screen.
const Example tutorialTaskTwo{"gelesen", {"ge", "les", "en"}, {{{720, -120}, {0, -340}, {-720, -120}}}};
// The empty prefix gets no star, so its place {0, 0} is only a filler; the word uses slots 1 and
// 2.
const Example tutorialTaskThree{"lesen", {"", "les", "en"}, {{{0, 0}, {0, -340}, {-720, -120}}}};

constexpr int frameBelowItsHook = -400;

TutorialHandCursor& Cursor() { return *TutorialHandCursor::instance; }

}  // namespace

void m4g19::Created() {
    usePostTutorial = true;
    taskTime = 15;
    uiController->Answered.Add(this, &m4g19::OnUserInputFinished);
}

// An empty result means that the item can be used. The stem may not be empty because the view
// treats the slots from the first to the last filled part as one run, and a gap between prefix and
// suffix would count as part of the word.
std::string m4g19::FaultOf(const TaskItem& item) const {
    if (item.wordStem.empty() || !EqualIgnoringCase(item.wordPrefix + item.wordStem + item.wordSuffix, item.word))
        return fmt::format("the parts don't spell '{}'", item.word);
    return {};
}

// ---- the tutorial

Task m4g19::TutorialSteps() {
    if (!skipFirstTutorialPart) co_await ExplainParts();
    LocalizationManager::Stop();
    LocalizationManager::PlayAtTutorialForOldGames(Scenes::ActiveName(),
                                                   "txs/sfx/games/" + Scenes::ActiveName() + "_tutorial");
    co_await Mark();
    co_await NextMarkThenPause();
    uiController->ToggleFrameTop(true, false);
    co_await WaitForTapOnFrame();
    co_await Seconds(1);
    co_await JoinThreeStars();
    co_await JoinTwoStars();

    co_await NextMarkThenPause();
    uiController->ToggleFrameTopButton(true);
    Cursor().MoveToTransform(uiController->Hook(), 1, 0, frameBelowItsHook);
    co_await Seconds(1);
    Cursor().ClickAnimation(true);
    co_await Seconds(3);
    uiController->SlideFrame(false);
    Cursor().HideCursorToBottomOfScreen();
    LocalizationManager::Resume();
}

Task m4g19::ExplainParts() {
    m4g19_ui& view = *uiController;
    LocalizationManager::Pause();
    view.SetFrameSolutionText("");
    view.SlideFrame(true);
    co_await Seconds(2);
    tutorialTaskOne.LayOut(view, true);
    // LayOut has just written the word into the frame; it is blanked again so that it appears only
    // after the next mark.
    view.SetFrameSolutionText("");
    co_await NextMark();
    view.SetFrameSolutionText(tutorialTaskOne.word);

    // The stem, then what stands before it, then what follows.
    for (m4g19_ui::Flags named : {m4g19_ui::Flags{false, true, false}, {true, true, false}, {true, true, true}}) {
        co_await NextMarkThenPause();
        view.ConnectStarToFrame(named);
        view.ToggleLamps(named);
        view.PlaySfx(m4g19_ui::Dock);
        co_await Seconds(2);
    }

    co_await NextMarkThenPause();
    Log("Beispiel");
    view.HideFrameSolutionText();
    tutorialTaskTwo.LayOut(view, false);
    // Set at the very end, so a tutorial that stops before this line explains the parts again.
    skipFirstTutorialPart = true;
}

Task m4g19::JoinThreeStars() {
    m4g19_ui& view = *uiController;
    // ExplainParts may have been skipped, so the stars are laid out here in any case, this time
    // with labels.
    tutorialTaskTwo.LayOut(view, true);
    co_await NextMarkThenPause();
    co_await HandPressesFirst(0);
    view.ToggleLamps({true, true, false});
    co_await Seconds(1);

    co_await NextMarkThenPause();
    // From here connector 0 runs from star 0 to the hand. The call with (1, 1) below pins it to
    // star 1 and opens connector 1.
    view.SetConnectorStart(0, 0);
    view.animateConnectionTutorial = true;
    co_await HandTo(1);
    view.PlaySfx(m4g19_ui::Dock);
    view.SetConnectorStart(1, 1);
    co_await Seconds(1);

    co_await NextMarkThenPause();
    co_await HandTo(2);
    view.PlaySfx(m4g19_ui::Dock);
    // The last star isn't passed to SetConnectorStart, so connector 1 goes on following the hand
    // until LetGo, and the third slot is filled here.
    view.SetFrameText({0, 1, 2});

    co_await NextMarkThenPause();
    co_await LetGo();
    view.SetFrameSolutionText(tutorialTaskTwo.word);
    view.ToggleGlow({true, true, true});
    co_await NextMarkThenPause();
    co_await Seconds(2);
}

Task m4g19::JoinTwoStars() {
    m4g19_ui& view = *uiController;
    view.ToggleGlow({});
    view.HideFrameSolutionText();
    tutorialTaskThree.LayOut(view, false);
    co_await NextMarkThenPause();
    tutorialTaskThree.LayOut(view, true);
    co_await Seconds(1);

    co_await NextMarkThenPause();
    co_await HandPressesFirst(1);
    view.ToggleLamps({false, true, true});
    co_await Seconds(2);
    view.animateConnectionTutorial = true;
    view.SetConnectorStart(1, 1);
    co_await HandTo(2);
    view.PlaySfx(m4g19_ui::Dock);
    view.SetFrameText({1, 2});
    co_await LetGo();
    view.SetFrameSolutionText(tutorialTaskThree.word);
    view.ToggleGlow({false, true, true});
}

Task m4g19::HandTo(int star) {
    constexpr int belowTheLabel = -50;
    Cursor().MoveToTransform(uiController->Star(star), 1, 0, belowTheLabel);
    co_await Seconds(1);
}

Task m4g19::HandPressesFirst(int star) {
    uiController->ToggleStartLight();
    co_await HandTo(star);
    Cursor().ClickAndHoldAnimation(true);
    co_await Seconds(0.5f);
    uiController->SetFrameText({star});
}

// The connector is released before the hand leaves; otherwise its end would follow the cursor to
// the bottom of the screen.
Task m4g19::LetGo() {
    Cursor().ClickAndHoldAnimation(false);
    uiController->animateConnectionTutorial = false;
    uiController->currentConnector = -1;
    co_await Seconds(1);
    Cursor().HideCursorToBottomOfScreen();
    co_await Seconds(1);
}

// The full-screen button takes the tap: OnClickScreen hides it again and ends the wait through
// OnUserInputFinished, the same call that a finished drag makes.
Task m4g19::WaitForTapOnFrame() {
    Cursor().MoveToTransformAndStartClickLoop(uiController->Hook(), 1, 0, frameBelowItsHook);
    uiController->ToggleFullscreenButton(true);
    co_await WaitForUserInput(false);
    Cursor().HideCursorToBottomOfScreen();
}

void m4g19::OnClickScreen() {
    if (!IsWaitingForInput()) return;
    uiController->ToggleFullscreenButton(false);
    OnUserInputFinished();
}

void m4g19::ResetTutorialView() {
    // Reset comes first because it forgets the range of the word; ToggleDarkFields then uncovers
    // all slots.
    uiController->Reset();
    uiController->ToggleDarkFields();
    uiController->animateConnectionTutorial = false;
    uiController->ToggleFrameTop(false, false);
    uiController->ToggleFrameTopButton(false);
    Cursor().HideCursorToBottomOfScreen();
}

Task m4g19::PostTutorialSteps() {
    LocalizationManager::Pause();
    co_await Seconds(1);
    uiController->SlideFrame(true);
    co_await WaitForTapOnFrame();
    LocalizationManager::Resume();
    co_await TxGameBase::PostTutorialSteps();
    co_await Seconds(2);
    co_await NextFrame();
}

// ---- a task

void m4g19::GenerateTaskBlock() {
    // A block that still has items is kept, and new words are drawn only for an empty one.
    if (!currentBlockItems.empty()) return;
    const TxsBlockController& levels = *TxsBlockController::instance;
    currentBlockItems = Interleave(words.Draw(allItems, RowOf(levelling, levels.CurrentLevel())), levels.tasksPerBlock);
    Log("Your Taskblock ------>");
}

Task m4g19::ShowTask() {
    m4g19_ui& view = *uiController;
    UpdateDebugControl();
    view.InitializeStars({currentItem.wordPrefix, currentItem.wordStem, currentItem.wordSuffix}, currentItem.word,
                         true);
    if (!view.frameTopActive) {
        view.SlideFrame(true);
        co_await Seconds(1);
    }
    co_await Say(WordClip(currentItem.itemAudio), 1);
    PlaySharedAudioClip(Clips::shared_sfx_ding);
    // The previous answer stays in the selection until here, as neither Reset nor InitializeStars
    // clears it.
    view.ClearSelection();
    view.ToggleStartLight();
    view.ToggleFrameTopButton(true);
    // Drags are let in only after the word has been said and the first lamp is lit.
    view.userInputEnabled = true;
    OpenInput();
    co_await NextFrame();
}

void m4g19::OnClickWord() {
    // An accepted click switches the button off, and ShowTask switches it on again, so the word
    // can be repeated once in a task.
    if (Replay(ClickedWord(), TaskClock::Stands)) uiController->ToggleFrameTopButton(false);
}

Task m4g19::ClickedWord() {
    co_await Seconds(0.3f);
    TxUtility::PlayClipSafe(WordClip(currentItem.itemAudio));
    co_await NextFrame();
}

// New drags are shut out before the answer is read. The joined labels are compared, not the star
// numbers: ge, les, en gives "gelesen", while the reverse gives "enlesge". A right word still
// counts as wrong once the time is up.
TxGameBase::AnalyzedResponse m4g19::AnalyzePlayerResponse() {
    uiController->userInputEnabled = false;
    uiController->ToggleFrameTopButton(false);
    bool spellsWord = EqualIgnoringCase(uiController->GetWord(), currentItem.word);
    return {.playerAnswerCorrect = spellsWord && !gameUi->p_clock_timeisup()};
}

Task m4g19::ShowFeedback() {
    m4g19_ui& view = *uiController;
    // A finger may still be down when time runs out. This freezes the connector and makes the
    // later release leave the feedback alone.
    view.animateConnection = false;
    gameUi->SetFaces(playerResponse.playerAnswerCorrect, 2);
    if (playerResponse.playerAnswerCorrect) {
        AddCoin();
        view.ShowFeedback(true);
        co_await Seconds(2);
    } else {
        // The errors are marked first because ShowFeedback empties the slots that MarkErrors
        // compares.
        view.MarkErrors();
        co_await Seconds(2);
        view.ShowFeedback(false);
        co_await Say(WordClip(currentItem.itemAudio), 1);
        co_await Seconds(3);
    }
}

Cells m4g19::AddCustomDataForDataSave() {
    return {
        {"itemLevel", currentItem.itemLevel},
        {"word", currentItem.word},
        {"itemCategory", currentItem.itemCategory},
        {"response", (gameUi->p_clock_timeisup() ? "timeUp - " : "") + uiController->GetWord()},
    };
}

void m4g19::CheckForCoachingTrigger() {
    TxCoachingManager::NextRound();
    Coach(Trigger::i_txs_wortstamm);
}

void m4g19::UpdateDebugControl() {
    TxDebugControl::UpdateTxDebugControl({
        {"word", currentItem.word},
        {"itemLevel", currentItem.itemLevel},
        {"category", currentItem.itemCategory},
    });
}

Task m4g19::ResetTaskView() {
    uiController->Reset();
    co_return;
}

Task m4g19::ShowRewardSequence() {
    m4g19_ui& view = *uiController;
    if (view.StarsCollected() > 0) {
        view.SlideFrame(false);
        view.ToggleZodiacSign(true);
        // Longer than the 7.5 seconds that the picture needs to come and go. The stars are reset
        // only afterwards, since their number chooses the picture.
        co_await Seconds(8);
        view.ToggleZodiacSign(false);
        view.ResetStarsCollected();
    }
    view.StarTravel();
    PlaySharedAudioClip(Clips::shared_winninggame);
    co_await Seconds(5);
    view.ToggleDarkFields();
}
