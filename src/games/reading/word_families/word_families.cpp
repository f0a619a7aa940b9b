/*
 * Runs the listening game: it loads the word list, draws a block of words from one group, and
 * compares the family of the tapped box with that of the current word. GenerateTaskBlock fills
 * words and currentBlockItems and starts the new boxes; ShowTask waits for these and then takes up
 * the word of currentItem. Taps arrive in UserClicksBox or PuzzlePieceClicked and end the wait for
 * input. The tutorial uses the same view and the same word and wordGroup members, but fills them
 * by hand. ResetTasksAndWords empties the block, which is what allows a new one to be drawn.
 */
#include "games/reading/word_families/word_families.h"
#include "app/sound/voice.h"
#include "engine/assets/assets.h"
#include "engine/data/table.h"
#include "engine/log.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(m4g03)

using namespace reading;

static TaskItem CreateTaskItemFromWord(const word_families::Word& word) {
    TaskItem item;
    item.itemAudio = word.itemName;
    item.itemLevel = word.itemLevel;
    item.word = word.fullWord;
    item.itemCategory = word.family;
    item.wordPrefix = word.prefix;
    item.wordStem = word.stem;
    item.wordSuffix = word.suffix;
    return item;
}

void m4g03::Created() {
    usePostTutorial = true;
    view->boxes->SelectedBox.Add(this, &m4g03::UserClicksBox);
    word_families::DataSet dataSet;
    try {
        if (auto list = TxResource::Load<TextAsset>(rawData)) dataSet.Create(list->text);
    } catch (const TableError& fault) {
        LogError("{}: {}", rawData, fault.what());
    }
    for (const WordGroup& group : dataSet.Groups()) {
        // A group needs exactly one family per box, so others are logged and left out of play.
        if (group.families.size() == view->boxes->Count()) groups.push_back(group);
        else LogError("{}: word group {} has {} families", rawData, group.identifier, group.families.size());
    }
}

Object& m4g03::BoxFor(bool right) const {
    // With right false this finds the first family that isn't the word's: for "gefärbt" in the
    // tutorial that is "fallen". It relies on wordGroup and word belonging together.
    auto fits = [&](auto& family) { return (family.identifier == word.family) == right; };
    return view->boxes->Of(std::ranges::find_if(wordGroup.families, fits)->identifier).object();
}

// ---- the tutorial

Task m4g03::TutorialSteps() {
    tutorialActive = true;
    view->ResetView();  // the boxes of a block still stand when the game is explained once more
    co_await NextMarkThenPause();
    view->ShowTrollHandAndPuzzlePiece();
    co_await Seconds(0.8f);
    co_await WaitForTapOn(view->puzzlePiece, view->pieceInvitation);
    view->boxes->ShowBoxes();

    co_await NextMarkThenPause();
    // Has to come before the next two calls, which label the boxes from wordGroup and choose the
    // right one from word.
    CreateTutorialContent();
    view->boxes->SetWordFamilies(wordGroup.families);
    view->SetCorrectBox(word);
    co_await NextMarkThenPause();
    view->EnableInput(true);
    co_await WaitForTapOn(view->boxes->Selected().puzzleTargetTransform, view->boxInvitation);
    // Runs beside the explanation instead of holding it up; it is awaited further down, before
    // hand and piece are shown again.
    TaskHandle feedback = view->Start(view->PositiveFeedback());  // whichever box it was
    co_await Seconds(3);

    co_await NextMarkThenPause();
    co_await feedback;
    view->ShowTrollHandAndPuzzlePiece();
    view->ShowEar(true);
    co_await Seconds(0.8f);
    co_await WaitForTapOn(view->puzzlePiece, view->pieceInvitation);
    view->ResetView();
    co_await NextMarkThenPause();
    co_await Seconds(2);
    LocalizationManager::Resume();
}

void m4g03::CreateTutorialContent() {
    // The brackets give prefix "ge", stem "färb" and suffix "t". The other two families stay
    // without words, since their boxes need only the names.
    word = Word("item_gefaerbt", "Farbe", "gefärbt", "(ge)färb(t)", 2, "4");
    wordGroup = {0, {{"Farbe", {word}}, {"fallen", {}}, {"Haar", {}}}};
    currentItem = CreateTaskItemFromWord(word);
}

Task m4g03::WaitForTapOn(Ref<Object> target, Ref<Object> invitation) {
    invitation->Show();
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(*target, 1);
    // Ends when a tap handler calls OnUserInputFinished: PuzzlePieceClicked while the boxes are
    // locked, UserClicksBox, or UserClicksScreen.
    co_await WaitForUserInput(false);
    invitation->Hide();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
}

void m4g03::ResetTutorialView() {
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    view->pieceInvitation->Hide();
    view->boxInvitation->Hide();
    userSelectedWordFamily.clear();
    ResetTasksAndWords();
    // Stops the view's tasks before everything is put back, so that none of them goes on moving
    // things afterwards.
    view->StopTasks();
    view->SetPositionOffScreen();
    view->ResetView();
}

Task m4g03::PostTutorialSteps() {
    LocalizationManager::Pause();
    view->ShowTrollHandAndPuzzlePiece();
    co_await Seconds(1);
    co_await WaitForTapOn(view->puzzlePiece, view->screenButton);
    LocalizationManager::Resume();
    // From here on a tap on the piece repeats the word instead of leading on.
    tutorialActive = false;
    co_await TxGameBase::PostTutorialSteps();
}

// ---- the tasks

void m4g03::ResetTasksAndWords() {
    words.clear();
    currentBlockItems.clear();
}

void m4g03::GenerateTaskBlock() {
    // A block is drawn only after ResetTasksAndWords has emptied the last one; until then further
    // calls change nothing.
    if (!currentBlockItems.empty()) return;
    wordGroup = word_families::GetNewWordGroup(groups, ShownLevel(), lastWordGroups);
    lastWordGroups.push_back(wordGroup.identifier);
    // With size 5 four numbers remain after each block. A group played in block 1 is still listed
    // when block 5 is drawn and drops out right after, so block 6 may have it again.
    if (std::ssize(lastWordGroups) >= wordGroupHistorySize) lastWordGroups.erase(lastWordGroups.begin());
    newBoxes = Start(view->CreateBoxes(wordGroup));

    words = GetNewWords(TxsBlockController::instance->tasksPerBlock, ShownLevel(), maxWordsPerFamily, wordGroup);
    for (const Word& each : words) {
        Log("Wort {} mit Level {}", each.fullWord, each.itemLevel);
        currentBlockItems.push_back(CreateTaskItemFromWord(each));
    }
    // GetNewWords puts the lowest levels first; shuffling keeps the tasks from following that
    // order.
    Random().Shuffle(currentBlockItems);
}

Task m4g03::ShowTask() {
    // CreateBoxes resets the view and relabels the boxes, so the right box can be chosen only when
    // it is through.
    co_await Until([this] { return !newBoxes.IsRunning(); });
    // The item was made without the phenomenon, which the saved data needs, so the whole word is
    // looked up again. It is found because the items of the block are made from words.
    word = *std::ranges::find(words, currentItem.word, &Word::fullWord);
    UpdateDebugControl();
    view->SetCorrectBox(word);
    view->ShowTrollHandAndPuzzlePiece();
    co_await Seconds(delayAfterItemDisplayed);
    co_await Say(WordClip(currentItem.itemAudio), delayAfterItemAnnouncement);
    PlaySharedAudioClip(Clips::shared_sfx_ding);
    co_await NextFrame();
    view->EnableInput(true);
    view->ShowEar(true);
}

void m4g03::PuzzlePieceClicked() {
    if (!tutorialActive) Replay(ReplayWord(), TaskClock::Stands);
    else if (!view->boxes->BoxInputEnabled) OnUserInputFinished();
}

Task m4g03::ReplayWord() {
    view->ShowEar(false);
    // Boxes stay locked while the word is spoken, so an answer can't cut into the replay.
    view->EnableInput(false);
    co_await Say(WordClip(currentItem.itemAudio));
    view->EnableInput(true);
}

void m4g03::UserClicksBox(const std::string& family) {
    if (!IsWaitingForInput()) return;
    // Stored before the wait ends, as the answer is judged by it. Locking the boxes afterwards
    // keeps a second tap from replacing it.
    userSelectedWordFamily = family;
    OnUserInputFinished();
    view->EnableInput(false);
}

TxGameBase::AnalyzedResponse m4g03::AnalyzePlayerResponse() {
    return {.playerAnswerCorrect = userSelectedWordFamily == word.family};
}

Task m4g03::ShowFeedback() {
    bool isCorrect = playerResponse.playerAnswerCorrect;
    view->EnableInput(false);
    view->ShowEar(false);
    if (isCorrect) AddCoin();
    gameUi->SetFaces(isCorrect, 2);
    // An empty name means that no box was tapped; the view then skips the way to a wrong box.
    if (isCorrect) co_await view->PositiveFeedback();
    else co_await view->NegativeFeedback(userSelectedWordFamily.empty());
}

Cells m4g03::AddCustomDataForDataSave() {
    return {
        {"correctWord", word.fullWord},
        {"phenomenon", word.phenomenon},
        {"itemLevel", word.itemLevel},
        {"correctWordFamily", word.family},
        {"userSelectedWordFamily", userSelectedWordFamily},
        {"isUserCorrect", playerResponse.playerAnswerCorrect},
        {"responseType", gameUi->p_clock_timeisup() ? "TimesUp" : "SelectedBox"},
        {"hasUserReplayedWord", WasReplayed()},
    };
}

void m4g03::UpdateDebugControl() {
    // Before the first task word is still empty, so dashes are shown.
    bool hasWord = !word.fullWord.empty();
    TxDebugControl::UpdateTxDebugControl({
        {"itemLevel", hasWord ? std::to_string(word.itemLevel) : "---"},
        {"word", hasWord ? word.fullWord : "---"},
        {"wordFamily", hasWord ? word.family : "---"},
    });
}

Task m4g03::ResetTaskView() {
    // Without this a task in which nothing is tapped would be judged by the choice of the task
    // before.
    userSelectedWordFamily.clear();
    view->ResetTaskView();
    co_await NextFrame();
}

Task m4g03::ShowRewardSequence() {
    Log("calle reward");
    Signal complete;
    // Returns at once; fanfare and puzzle run side by side, and the applause waits for both.
    view->ShowReward(complete);
    co_await Heard(PlaySharedAudioClip(Clips::shared_winninggame));
    co_await complete;
    co_await Heard(PlaySharedAudioClip(Clips::shared_sfx_rewardapplause));
    ResetTasksAndWords();
}
