/*
 * Leads each heard word through one or two questions, with gameState as the switch between them. A
 * task takes or draws a word, asks about it, judges the tapped button and gives feedback. The
 * feedback moves the stage on: a short vowel rightly heard puts the same word back at the front of
 * the queue for the consonant question. What is saved afterwards therefore relies on
 * answerGameState, the stage in which the answer was given.
 */
#include "games/reading/cookie_factory/cookie_factory.h"
#include "app/sound/voice.h"
#include "engine/random.h"
#include "framework/reading/word_marks.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g04)

using namespace reading;
using namespace reading::cookie_factory;

constexpr int firstLevelWithEndings = 5;  // "kommt", which comes from "kommen"

static void HideHand() { TutorialHandCursor::instance->HideCursorToBottomOfScreen(); }

// An empty text means that the item can be used. An item that fits none of the three types would
// never be drawn.
std::string m4g04::FaultOf(const TaskItem& item) const {
    auto isOf = [&](ItemType type) { return ItemValidForType(item, type); };
    if (!isOf(ItemType::Long) && !isOf(ItemType::ShortSingle) && !isOf(ItemType::ShortDouble))
        return fmt::format("'{}' is neither long, nor short with a single or double consonant", item.word);
    if (GapsOf(item.wordMarkup).size() != 1) return fmt::format("'{}' needs one pair of brackets", item.wordMarkup);
    return {};
}

// ---- story and tutorial

Task m4g04::StoryFx() {
    co_await Seconds(0.75f);
    // Has no end of its own; StopStoryFx stops it when the tutorial starts or is reset.
    while (true) {
        if (Random().Index(2) == 0) uiController->StoryChuteRightAction();
        else uiController->StoryChuteLeftAction();
        co_await Seconds(Random().Float(2, 5));
    }
}

void m4g04::StopStoryFx() {
    StopTask<&m4g04::StoryFx>();
    uiController->StopStoryFx();
}

Task m4g04::TutorialSteps() {
    Ref<m4g04_ui> view = uiController;
    StopStoryFx();
    gameState = Stage::WaitsForStart;
    // While this is set, the red button reports finished input, for which the tutorial waits
    // below, and leaves gameState alone.
    inTutorial = true;
    co_await NextMarkThenPause();
    view->ClickButtonAnimation(true);
    co_await WaitForUserInput(false);
    co_await Seconds(0.5f);

    // long or short
    HideHand();
    view->SetLeftScreenActive(true);
    view->SetLeftLightOnActive(true);
    co_await PointAtBoth("lang", "kurz");
    co_await Mark();
    view->SetLeftScreenActive(false);
    co_await Mark();
    view->SetLeftScreenActive(true);
    view->InputEnabledSound();
    co_await NextMarkThenPause();
    co_await PointAt("kurz", 1.25f);
    view->ShowOnly("kurz");
    LocalizationManager::Resume();
    co_await Seconds(0.5f);
    HideHand();

    // double or single
    co_await Mark();
    view->SetLeftScreenActive(false);
    view->SetLeftLightOnActive(false);
    view->SetRightLightOnActive(true);
    co_await Mark();
    view->SetRightScreenActive(true);
    view->InputEnabledSound();
    co_await PointAtBoth("doppelt", "einfach");
    co_await NextMarkThenPause();
    co_await PointAt("doppelt", 1.5f);
    view->ShowOnly("doppelt");
    co_await Seconds(0.25f);
    HideHand();
    view->AddWordBelowButtonDouble("So[nn]e");

    // the spelled word, and hearing it again
    co_await NextMark();
    view->ClearWordScreens();
    view->SetLeftScreenFeedbackText("ko[mm](t)", "ko[mm](en)");
    co_await NextMarkThenPause();
    view->ClickButtonAnimation(false);
    co_await Seconds(1.5f);
    HideHand();
    co_await Seconds(1);
    co_await NextMark();
}

// The answer is passed by value so that the coroutine's frame owns it; a reference to a caller's
// temporary could dangle after a suspension.
Task m4g04::PointAt(std::string answer, float seconds) {
    uiController->TutorialClickCookieButton(answer);
    co_await Seconds(seconds);
}

/// Each when the voice has named it.
Task m4g04::PointAtBoth(std::string first, std::string second) {
    co_await NextMarkThenPause();
    co_await PointAt(first, 1.5f);
    co_await NextMarkThenPause();
    co_await PointAt(second, 1.5f);
    LocalizationManager::Resume();
    co_await Seconds(0.5f);
    HideHand();
}

// Must also work from the middle of the tutorial. If inTutorial stayed set, the red button could
// not open the first stage, for which ShowTask waits in WaitsForStart.
void m4g04::ResetTutorialView() {
    StopStoryFx();
    HideHand();
    inTutorial = false;
    gameState = Stage::WaitsForStart;
    uiController->SetButtonInteractable(false);
    uiController->SwitchOff();
    uiController->ClearWordScreens();
}

// ---- a stage

void m4g04::GenerateTaskBlock() {
    // Not empty when VowelFeedback has put a short word back for its second stage; then neither a
    // new word nor a further type is used up.
    if (!currentBlockItems.empty()) return;
    // The types are drawn for a whole block because the run limit concerns their order. They hold
    // tasksPerBlock short words plus the long distractors. Only short words count as tasks, and
    // the last type is a short one, so the list runs out with the block's last counted word.
    if (blockItemTypes.empty())
        blockItemTypes = DrawItemTypes(
            {TxsBlockController::instance->tasksPerBlock, distractorCount, minShortDoubles, maxSameTasksInRow});
    currentBlockItems.push_back(words.Draw(allItems, blockItemTypes.front(), ShownLevel()));
    blockItemTypes.pop_front();
}

Task m4g04::ShowTask() {
    if (gameState == Stage::WaitsForStart) {
        uiController->ClickButtonAnimation(true);
        co_await Until([this] { return gameState != Stage::WaitsForStart; });
        HideHand();
    }
    // Read only after the wait above, during which the red button changes gameState.
    bool asksVowel = gameState == Stage::VowelLength;
    if (asksVowel) {
        // Counted in the first stage only, so that a short word with two questions is still one
        // word.
        totalTasks++;
        // The exchange runs only once the level is high enough; below it the flag stays set for
        // later.
        if (ShownLevel() >= firstLevelWithEndings && std::exchange(playExtraInstructions, false))
            co_await Say(AdditionalClip("_instruction3"));
    }
    uiController->SetLeftLightOnActive(asksVowel);
    uiController->SetRightLightOnActive(!asksVowel);
    co_await Seconds(0.1f);
    co_await SayQuestion(0.2f);
    co_await Seconds(0.1f);

    // The panels open only after the question has been spoken, whereas the lights have already
    // shown which oven is meant.
    uiController->SetLeftScreenActive(asksVowel);
    uiController->SetLeftPanelInteractable(asksVowel);
    uiController->SetRightScreenActive(!asksVowel);
    uiController->SetRightPanelInteractable(!asksVowel);
    uiController->InputEnabledSound();
    uiController->SetButtonInteractable(true);
}

/// "Wie klingt das" – "a" – "in" – "Hase", with a pause after each.
Task m4g04::SayQuestion(float pause) {
    bool asksVowel = gameState == Stage::VowelLength;
    co_await Say(AdditionalClip(asksVowel ? "_instruction1a" : "_instruction2a"), pause);
    co_await Say(TaskItem::GetClip(TxResource::laute, LetterToLaut(currentItem.letter)), pause);
    co_await Say(AdditionalClip(asksVowel ? "_instruction1b" : "_instruction2b"), pause);
    // With a pause of 0.2 the consonant question rests 0.3 seconds after the word, before its
    // closing clip. A replay passes 0 and runs without breaks.
    co_await Say(WordClip(currentItem.itemAudio), asksVowel ? pause : 1.5f * pause);
    if (!asksVowel) co_await Say(AdditionalClip("_instruction2c"), pause);
}

// One button with three meanings, tested in this order because the tutorial also runs in
// WaitsForStart. Each press switches it off; ShowTask switches it on again with the next question.
void m4g04::OnRedButtonClick() {
    if (inTutorial) OnUserInputFinished();
    else if (gameState == Stage::WaitsForStart) gameState = Stage::VowelLength;
    else Replay(SayQuestion(0), TaskClock::Stands);
    uiController->SetButtonInteractable(false);
}

void m4g04::Answer(const std::string& answer) {
    // Drops taps outside the answering time, so a late second tap cannot alter the response that
    // is being judged.
    if (!IsAwaitingAnswer()) return;
    response = answer;
    uiController->ShowOnly(answer);
    OnUserInputFinished();
}

// Refers into currentItem, so the reference is good only until the next word replaces it. The
// texts are the same ones that the four cookie buttons pass to Answer.
const std::string& m4g04::RightAnswer() const {
    return gameState == Stage::Consonant ? currentItem.itemCategory : currentItem.itemType;
}

TxGameBase::AnalyzedResponse m4g04::AnalyzePlayerResponse() {
    uiController->SetButtonInteractable(false);
    uiController->SetLeftPanelInteractable(false);
    uiController->SetRightPanelInteractable(false);
    // Kept because the feedback changes gameState before the row is saved.
    answerGameState = gameState;
    bool right = response == RightAnswer();
    // A long word never counts. "kurz" missed counts at once, as the word ends there; "kurz" found
    // does not count yet, but its consonant answer will, right or wrong.
    bool counts = gameState == Stage::Consonant || (currentItem.itemType == "kurz" && !right);
    return {.playerAnswerCorrect = right, .raiseTaskCount = counts, .evaluateThisTask = counts};
}

// ---- after the answer

Task m4g04::ShowFeedback() {
    gameUi->SetFaces(playerResponse.playerAnswerCorrect, 3);
    if (gameState == Stage::VowelLength) co_await VowelFeedback();
    else co_await ConsonantFeedback();
}

void m4g04::CountSolved() {
    correctTasks++;
    AddCoin();
}

Task m4g04::VowelFeedback() {
    bool right = playerResponse.playerAnswerCorrect, isShort = currentItem.itemType == "kurz";
    // A short word is not solved yet; ConsonantFeedback credits it.
    if (right && !isShort) CountSolved();
    co_await Seconds(0.5f);
    uiController->ShowOnly(currentItem.itemType);
    if (!right) {
        uiController->SpawnNoCookie();
        co_await Seconds(1.5f);
        co_await Say(WordClip(currentItem.itemAudio), 0.5f);
        co_return;
    }
    co_await uiController->SpawnCookieLeft(isShort);
    uiController->SwitchOff();
    if (isShort) {
        // Both steps belong together: the stage alone would ask for the consonant of a newly drawn
        // word, the word alone would ask for its vowel again.
        gameState = Stage::Consonant;
        currentBlockItems.push_front(currentItem);
        co_await uiController->MoveBeltToSecondStation();
    } else {
        co_await uiController->MoveBeltToEndStation();
    }
}

Task m4g04::ConsonantFeedback() {
    bool right = playerResponse.playerAnswerCorrect, isSingle = currentItem.itemCategory == "einfach";
    // The word ends here whatever the answer, so the stage goes back first; ResetTaskView then
    // clears the belt, and the next task draws a new word.
    gameState = Stage::VowelLength;
    if (right) CountSolved();
    co_await Seconds(0.5f);
    if (right) {
        uiController->ShowOnly(currentItem.itemCategory);
        if (isSingle) uiController->AddWordBelowButtonSingle(currentItem.wordMarkup);
        else uiController->AddWordBelowButtonDouble(currentItem.wordMarkup);
        co_await uiController->SpawnCookiesRight(isSingle);
        uiController->SwitchOff();
        co_await uiController->MoveBeltToEndStation();
        co_return;
    }
    uiController->SpawnNoCookie();
    // Started without being awaited, so the crumbling runs on while the solution appears.
    uiController->Start(uiController->CookieCrumble());
    co_await Seconds(0.8f);
    uiController->ShowOnly(currentItem.itemCategory);
    uiController->SetLeftScreenFeedbackText(currentItem.wordMarkup, currentItem.wordStem);
    co_await Say(WordClip(currentItem.itemAudio));
    // Only words with a base form get this explanation, as "kommt" does with "kommen"; for others
    // the stem is empty.
    if (!currentItem.wordStem.empty()) {
        co_await Say(AdditionalClip("_instruction4"));
        co_await Say(WordClip(currentItem.wordStemAudio));
    }
    co_await Seconds(3);
}

Cells m4g04::AddCustomDataForDataSave() {
    // ShowTask has counted the word before an answer can exist, so the divisor is at least 1. The
    // cast avoids integer division: 3 of 4 gives 0.75, not 0.
    TxGameManager::instance().txDataSave.SetSuccessQuoteForLegaTreasureStars(float(correctTasks) / totalTasks);
    return {
        {"evaluated", playerResponse.evaluateThisTask},
        {"item", currentItem.word},
        {"itemName", currentItem.itemAudio},
        {"word", currentItem.wordMarkup},
        {"baseword", currentItem.wordStem},
        {"itemBaseword", currentItem.wordStemAudio},
        {"vocal", currentItem.letter},
        {"vocal_type", currentItem.itemType},
        {"consonant_type", currentItem.itemCategory},
        {"task_part", int(answerGameState)},
        {"heard_audio_twice", WasReplayed()},
    };
}

/// No round is opened: the mistakes add up over the whole game.
void m4g04::CheckForCoachingTrigger() {
    if (currentItem.itemType != "kurz") Coach();
    else if (ShownLevel() < firstLevelWithEndings) Coach(Trigger::i_txs_doppelkonsonant01);
    else Coach(Trigger::i_txs_doppelkonsonant02);
}

Task m4g04::ResetTaskView() {
    response.clear();
    if (gameState == Stage::Consonant) co_return;  // its biscuit waits under the second oven
    uiController->ResetBelt();
    uiController->SwitchOff();
}

Task m4g04::ShowRewardSequence() {
    // Lets the extra instruction be heard once more in the next block.
    playExtraInstructions = true;
    int right = bcCorrectChoicesInLastBlock;
    // Each comparison adds 0 or 1. With limits of 5 and 9, 4 right answers give one box, 5 give
    // two and 9 give three.
    co_await uiController->ShowCookieBoxes(1 + (right >= minCorrectForStay) + (right >= minCorrectForLevelUp));
}
