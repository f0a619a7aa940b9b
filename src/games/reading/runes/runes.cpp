/*
 * Runs a field of compound words that the child completes with runes in an order of its own.
 * GenerateTaskBlock draws a field, and each task ends with one finished word: ShowTask opens the
 * input, WaitForWord watches for the word, and ShowFeedback says it and counts it off.
 * countWordsRemaining decides whether the next task keeps the field, so ClearField, which sets it
 * to 0, makes room for a new one. In the tutorial a hand mimes the taps while the code makes the
 * clicks.
 */
#include "games/reading/runes/runes.h"
#include "app/sound/voice.h"
#include "app/utility.h"
#include "engine/data/text.h"
#include "engine/log.h"

COMPONENT(m4g18)

using namespace reading;
using CursorMode = m4g18UI::CursorMode;
using RunebagMode = m4g18UI::RunebagMode;

static constexpr float explainsConnectingLetter = 10;  // seconds

// Fixed words, because the tutorial names its runes and slots, such as "Tür" and "Autotür", and
// they have to be on the field.
static constexpr const char* simpleWords = R"(word;syllables;wordPrefix;distractorWords
Autotür;Auto,Tür;;
Wasserstrahl;Wasser,Strahl;;
Schneeflocke;Schnee,Flocke;;)";
static constexpr const char* connectedWords = R"(word;syllables;wordPrefix;distractorWords
Pferdeschwanz;Pferd,Schwanz;e;n
Augenblick;Auge,Blick;n;e
Badewanne;Bad,Wanne;e;n)";

void m4g18::Created() {
    usePostTutorial = true;
    gameUsesTaskTimer = false;
    generateNewTask = false;  // the child chooses the word
    ui->SolutionBegins.Add(this, [this] { gameUi->SetFaces(false, 2); });
    // Created can't wait, so both moves are only started. The bag is put off the screen first, so
    // that it can come in from there.
    Start(ui->ControlRuneBag(RunebagMode::InstantOffscreen));
    Start(ui->ControlRuneBag(RunebagMode::ShowLayingBag));
}

std::string m4g18::FaultOf(const TaskItem& item) const {
    const std::vector<std::string>& parts = item.syllables;
    // The second part is written as a noun of its own, so it is lowered together with the
    // connecting letter: "Pferd" + "e" + "schwanz" gives "Pferdeschwanz". Anything but two parts
    // is a fault, which also lets the runes read the second part by its index.
    if (parts.size() != 2 || Trim(parts[0]) + LowerCase(item.wordPrefix + Trim(parts[1])) != item.word)
        return fmt::format("the parts don't spell '{}'", item.word);
    return {};
}

// ---- the tutorial

Task m4g18::TutorialSteps() {
    ClearField();
    Start(ui->ControlRuneBag(RunebagMode::ShowLayingBag));  // the tasks have put it away
    co_await Mark();
    LocalizationManager::Pause();
    ui->ControlCursor(CursorMode::PointAtScreen);
    co_await ui->ControlRuneBag(RunebagMode::ShowLayingBag);
    Log("WaitForUserInput");
    co_await WaitForTapOnBag();
    co_await ShowSimpleWord();
    co_await NextMarkThenPause();
    ClearField();
    co_await Seconds(1);
    co_await ShowConnectedWord();
    co_await NextMark();
    ClearField();
}

Task m4g18::ShowSimpleWord() {
    ui->SetupGameField(TaskItem::Read(simpleWords));
    // The runes are explained blank first; ResetTutorialView shows the words again if the tutorial
    // ends before the next call does.
    ui->ShowWordsOnRunesForTutorial(false);
    co_await NextMarkThenPause();
    ui->ShowWordsOnRunesForTutorial(true);
    co_await Seconds(2);

    co_await NextMarkThenPause();
    co_await HandPicksUp("Tür");
    co_await HandTo(CursorMode::MoveToWord, "Autotür");
    co_await HandTaps();
    ui->ControlCursor(CursorMode::Hide);
    // The hand looks for the slot by the whole word, but the click names the first part.
    ui->TutorialClickOnTop("Auto");
    co_await Seconds(2);
    co_await ui->ShowFeedback();
    co_await Seconds(2);
}

Task m4g18::ShowConnectedWord() {
    ui->SetupGameField(TaskItem::Read(connectedWords));
    co_await Seconds(3);
    co_await HandPicksUp("e");

    co_await NextMarkThenPause();
    co_await HandTo(CursorMode::MoveToWord, "Pferdeschwanz");
    co_await HandTaps();
    ui->TutorialClickOnTop("Pferd");
    co_await Seconds(2);
    co_await HandTo(CursorMode::MoveToRune, "Schwanz");

    co_await NextMarkThenPause();
    co_await HandTaps();
    // No second tap on the word is needed: it is still chosen, so the rune goes there by itself.
    ui->TutorialClickOnRune("Schwanz");
    co_await Seconds(2);
    ui->ControlCursor(CursorMode::Hide);

    co_await NextMarkThenPause();
    co_await ui->ShowFeedback();
    co_await Seconds(2);
}

// The text is taken by value, so the coroutine owns it while it waits.
Task m4g18::HandTo(CursorMode where, std::string text) {
    ui->ControlCursor(where, text);
    co_await Seconds(1);
}

Task m4g18::HandTaps() {
    ui->ControlCursor(CursorMode::ClickOnce);
    co_await Seconds(1);
}

Task m4g18::HandPicksUp(std::string rune) {
    co_await HandTo(CursorMode::MoveToRune, rune);
    co_await HandTaps();
    ui->TutorialClickOnRune(rune);
    co_await Seconds(1);
}

Task m4g18::WaitForTapOnBag() {
    // The button is there only during the wait. OnClickScreen reports its tap with the same call
    // that ends a task.
    screenButton->Show();
    co_await WaitForUserInput(false);
    screenButton->Hide();
    ui->ControlCursor(CursorMode::Hide);
    co_await ui->ControlRuneBag(RunebagMode::HideLayingBag);
}

void m4g18::OnClickScreen() {
    Log("OnClickScreen");
    OnUserInputFinished();
}

void m4g18::ClearField() {
    // With words still counted, GenerateTaskBlock would return early and leave the next task with
    // an empty field.
    countWordsRemaining = 0;
    ui->ResetSelections();
    ui->HideAllFields();
}

void m4g18::ResetTutorialView() {
    ui->ControlCursor(CursorMode::Hide);
    ClearField();
    ui->ShowWordsOnRunesForTutorial(true);
    screenButton->Hide();
}

Task m4g18::PostTutorialSteps() {
    LocalizationManager::Pause();
    co_await ui->ControlRuneBag(RunebagMode::ShowLayingBag);
    ui->ControlCursor(CursorMode::PointAtScreen);
    co_await WaitForTapOnBag();
    // The bag has to be at the top before it drops the runes, and it leaves after that; each move
    // is awaited.
    co_await ui->ControlRuneBag(RunebagMode::ShowTopBag);
    co_await ui->ControlRuneBag(RunebagMode::DropRunes);
    co_await ui->ControlRuneBag(RunebagMode::HideTopBag);
    LocalizationManager::Resume();
    co_await TxGameBase::PostTutorialSteps();
}

// ---- a task

void m4g18::GenerateTaskBlock() {
    // A field serves one task for each of its words: with four words, the next three calls end
    // here.
    if (countWordsRemaining > 0) return;
    std::vector<TaskItem> field = fields.Draw(allItems, ShownLevel());
    countWordsRemaining = int(field.size());
    // True if no word lacks a connecting letter. This and the count must be read before the field
    // is moved away below.
    playInstruction = std::ranges::count(field, "", &TaskItem::wordPrefix) == 0;
    ui->SetupGameField(std::move(field));
}

Task m4g18::ShowTask() {
    ui->ResetSelections();
    // The exchange is reached only when a field asks for the instruction, so simple fields don't
    // use it up. Later fields skip both the clip and the 10 seconds.
    if (playInstruction && !std::exchange(playedInstruction, true)) {
        TxUtility::PlayClipSafe(AdditionalClip("_levelchange"));
        co_await Seconds(explainsConnectingLetter);
    }
    PlaySharedAudioClip(Clips::shared_sfx_ding);
    ui->InputEnabled(true);
    ui->TakeTouches(true);
    OpenInput();
    // Started last and not awaited, so that ShowTask can return while the child is still choosing.
    Start(WaitForWord());
}

Task m4g18::WaitForWord() {
    co_await Until([this] { return ui->AWordWasFinished(); });
    Log("Word found!");
    // Touches end first, or another rune could be picked up before the feedback.
    ui->TakeTouches(false);
    OnUserInputFinished();
}

Task m4g18::ShowFeedback() {
    // Copied now, because the next ShowTask resets the selection. AddCustomDataForDataSave reads
    // the word from this copy.
    currentItem = ui->selection.clickedTopItem->currentItem;
    co_await Say(WordClip(currentItem.itemAudio), 1);
    co_await ui->ShowFeedback();
    if (playerResponse.playerAnswerCorrect) {
        gameUi->SetFaces(true, 2);
        AddCoin();
    }
    co_await Seconds(1);
    // The word is used up whether the answer was right or wrong; a coin needs a right one. At 0
    // the next task draws a new field.
    if (--countWordsRemaining == 0) Log("All finished");
}

Cells m4g18::AddCustomDataForDataSave() {
    return {
        {"task_word", currentItem.word},
        {"task_itemLevel", currentItem.itemLevel},
        {"response", Join(ui->selection.lastClickedResponse, ",")},
    };
}

Task m4g18::ShowRewardSequence() {
    ClearField();  // its other words are dropped
    co_await ui->ShowReward();
    co_await Seconds(1);
}
