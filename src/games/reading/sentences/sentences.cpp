/*
 * Lets the child type the word that is missing from a sentence, after a tutorial that types one as
 * an example. A task runs from `GenerateTaskBlock`, which draws the sentence and decides on
 * automatic capitals, through `ShowTask`, which speaks and then opens the input, to judging and
 * feedback. `currentItem` feeds the monitor, the voice and the verdict alike, so the tutorial puts
 * its own item there. `doSonar` carries over from a reward to the next task and makes it announce
 * a new planet.
 */
#include "games/reading/sentences/sentences.h"
#include "app/sound/voice.h"
#include "backend/children/child_rules.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"

COMPONENT(m4g13)

using namespace reading;
using MonitorMode = m4g13_ui::MonitorMode;
using CursorMode = m4g13_ui::CursorMode;

// Category 4 still gets its capitals by itself, category 5 does not.
static constexpr int firstCategoryWithoutAutoshift = 5;
static constexpr const char* gap = "[]";

static TaskItem TutorialItem() {
    return {.word = "Wiese", .itemAudio = "item_wiese", .sentence = "Der Hase hoppelt über die [].", .itemLevel = 1};
}

// True if raising the first letter changes nothing: "Wiese" passes, "laufen" does not.
static bool IsFirstLetterUppercase(const std::string& word) { return FirstUpper(word) == word; }

void m4g13::Created() {
    taskTime = 40;
    usePostTutorial = true;
    UIScript->Answered.Add(this, &m4g13::OnAnswerNow);

    Subuser* child = Subusers::ActiveChild();
    // Without a child who is signed in, the list on the screen stands in for the games played.
    dropdown->object().Show(!child);
    if (child) playedGames = TarnukApiExtensions::GetPlayedGames(*child);
    else OnChangedPlayedGames();
}

// Each option is itself a list: "m4g13,m4g18" gives two games.
void m4g13::OnChangedPlayedGames() { playedGames = Split(dropdown->options.at(dropdown->Selected()), ','); }

std::string m4g13::FaultOf(const TaskItem& item) const {
    if (item.word.empty() || item.sentence.find(gap) == std::string::npos) return "no word is missing";
    // `GenerateTaskBlock` reads this number without checking it, so it relies on such items being
    // faulty.
    if (!ReadInt(item.itemCategory)) return fmt::format("category '{}' is no number", item.itemCategory);
    return {};
}

void m4g13::ShowGap(bool clearInput) {
    // Three states: a capital is due, a small letter is due, or nothing is said because autoshift
    // is off.
    UIScript->automaticShift = autoshift ? std::optional(IsFirstLetterUppercase(currentItem.word)) : std::nullopt;
    // One stroke per letter: "Wiese" turns the gap into five, so the child sees how long the word
    // is.
    UIScript->SetTask(Replace(currentItem.sentence, gap, std::string(Length(currentItem.word), '_')), clearInput);
}

void m4g13::ShowInGap(const std::string& text) {
    // The item keeps its gap mark, so another text can be put in at any time, first the child's
    // and then the right one.
    UIScript->ShowTextOnMonitor(Replace(currentItem.sentence, gap, "<u>" + text + "</u>"));
}

// ---- the tutorial

Task m4g13::TutorialSteps() {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    UIScript->ShowTextOnMonitor("");
    UIScript->ControlKeyboard(KeyboardMode::Hide);
    UIScript->ControlMonitor(MonitorMode::Unzoom);
    co_await Mark();
    co_await WaitForTapOnMonitor();

    co_await NextMarkThenPause();
    // Must stand before the first `ShowGap`: gap, shown answer and replay all take their text from
    // `currentItem`.
    currentItem = TutorialItem();
    UIScript->ControlMonitor(MonitorMode::Zoom);
    co_await Seconds(3.5f);
    ShowGap(true);
    co_await Seconds(0.5f);

    co_await NextMarkThenPause();
    UIScript->ControlKeyboard(KeyboardMode::Show);
    co_await Seconds(2);
    co_await WriteTutorialWordOnKeyboard(currentItem.word);

    co_await NextMarkThenPause();
    hand->MoveToKeyboardletter("delete");
    co_await Seconds(2.5f);

    co_await NextMarkThenPause();
    hand->MoveToKeyboardletter("enter");
    co_await Seconds(0.7f);
    UIScript->ControlCursor(CursorMode::ClickOnce);
    UIScript->ControlKeyboard(KeyboardMode::HighlightEnter);
    co_await Seconds(1);
    UIScript->ControlCursor(CursorMode::Hide);
    ShowInGap(currentItem.word);
    co_await Seconds(1.5f);

    co_await NextMarkThenPause();
    co_await ShowReplay();
    co_await NextMarkThenPause();
    co_await ShowShiftKey();
    co_await NextMark();
    UIScript->ControlKeyboard(KeyboardMode::Hide);
    UIScript->ShowTextOnMonitor("");
    co_await NextFrame();
}

/// The voice rests until the child has switched it on.
Task m4g13::WaitForTapOnMonitor() {
    // Stays paused when this returns; `PostTutorialSteps` resumes it itself.
    LocalizationManager::Pause();
    UIScript->ControlCursor(CursorMode::PointAtMonitorAndClickLoop);
    // The button is there only while a tap is awaited, and is hidden again right after it.
    screenButton->Show();
    co_await WaitForUserInput(false);
    UIScript->ControlMonitor(MonitorMode::TurnOn);
    screenButton->Hide();
    UIScript->ControlCursor(CursorMode::Hide);
}

Task m4g13::WriteTutorialWordOnKeyboard(std::string word) {
    UIScript->SetInputFrameActive(true);
    // Goes by characters, not bytes, since an umlaut takes two bytes in UTF-8 and would be torn
    // apart.
    for (char32_t character : Characters(word)) {
        std::string letter = Utf8(character);
        // The keys change before the hand sets off, so it finds the letter as it will be typed:
        // capitals for the "W" of "Wiese", small letters for the rest.
        UIScript->ControlKeyboard(IsFirstLetterUppercase(letter) ? KeyboardMode::UpperCase : KeyboardMode::LowerCase);
        TutorialHandCursor::instance->MoveToKeyboardletter(letter);
        co_await Seconds(1);
        UIScript->ControlCursor(CursorMode::ClickOnce);
        UIScript->ControlKeyboard(KeyboardMode::HighlightLetter, letter);
        co_await Seconds(1);
    }
    UIScript->ControlCursor(CursorMode::Hide);
    co_await Seconds(1);
}

Task m4g13::ShowReplay() {
    // Takes the finished word off the monitor again and leaves the input field as it is.
    ShowGap(false);
    UIScript->ShowEar(true);
    UIScript->ControlCursor(CursorMode::PointAtMonitor);
    co_await Seconds(1);
    UIScript->ControlCursor(CursorMode::ClickOnce);
    co_await Seconds(1);
    UIScript->ShowEar(false);
    co_await Say(WordClip(currentItem.itemAudio), 1.7f);
    UIScript->ControlCursor(CursorMode::Hide);
}

Task m4g13::ShowShiftKey() {
    TutorialHandCursor::instance->MoveToKeyboardletter("shift");
    co_await Seconds(1.5f);
    // Two clicks, one to capitals and one back, so the keyboard ends with small letters.
    for (KeyboardMode letters : {KeyboardMode::UpperCase, KeyboardMode::LowerCase}) {
        UIScript->ControlCursor(CursorMode::ClickOnce);
        co_await Seconds(0.3f);
        UIScript->ControlKeyboard(letters);
        co_await Seconds(1.5f);
    }
    UIScript->ControlCursor(CursorMode::Hide);
}

void m4g13::ResetTutorialView() {
    UIScript->ControlMonitor(MonitorMode::Unzoom);
    UIScript->ControlMonitor(MonitorMode::TurnOff);
    UIScript->ControlCursor(CursorMode::Hide);
    UIScript->ControlKeyboard(KeyboardMode::Hide);
    UIScript->ShowTextOnMonitor("");
    UIScript->ShowEar(false);
    screenButton->Hide();
}

Task m4g13::PostTutorialSteps() {
    // From here on the choice of played games is settled, before the tasks begin.
    dropdown->object().Hide();
    co_await WaitForTapOnMonitor();
    // `WaitForTapOnMonitor` has left the voice paused, and the steps below would otherwise start
    // with it still resting.
    LocalizationManager::Resume();
    co_await TxGameBase::PostTutorialSteps();
    co_await NextFrame();
}

// ---- a task

void m4g13::GenerateTaskBlock() {
    // A block is a single sentence, and one that is still waiting is kept.
    if (!currentBlockItems.empty()) return;
    currentBlockItems.push_back(sentences.Draw(allItems, playedGames, ShownLevel()));
    autoshift = *ReadInt(currentBlockItems[0].itemCategory) < firstCategoryWithoutAutoshift;
}

Task m4g13::ShowTask() {
    UpdateDebugControl();
    co_await ApproachPlanet();
    ShowGap(true);
    // Between tasks the keyboard may still be up; only when it has to come in are the two seconds
    // needed.
    if (!UIScript->KeyboardOnScreen()) {
        UIScript->ControlKeyboard(KeyboardMode::Show);
        co_await Seconds(2);
    }
    // `exchange` notes the new setting in every task and returns the last one. The instruction is
    // heard only when capitals stop coming by themselves, as from category 4 to 5, and again after
    // each return to autoshift.
    if (std::exchange(lastLevelWasAutoshift, autoshift) && !autoshift)
        co_await Heard(UIScript->PlaySfx(m4g13_ui::Instruction));

    // The sentence is read out only where the word has a recording too.
    if (!currentItem.itemAudio.empty()) {
        if (!currentItem.sentenceName.empty()) co_await Say(WordClip(currentItem.sentenceName), 1);
        co_await Say(WordClip(currentItem.itemAudio));
    }
    co_await Seconds(0.5f);
    PlaySharedAudioClip(Clips::shared_sfx_ding);
    // Keys, ear and input open after the last word is spoken and the bell has started, so typing
    // does not overlap the dictation.
    UIScript->ControlKeyboard(KeyboardMode::Active);
    UIScript->ShowEar(!currentItem.itemAudio.empty());
    OpenInput();
    co_await NextFrame();
}

/// After a tutorial the bottle sets off. Each new planet is called twice.
Task m4g13::ApproachPlanet() {
    if (!UIScript->monitorZoomed) {
        UIScript->ControlMonitor(MonitorMode::Zoom);
        UIScript->StarTravel();
        doSonar = true;
        co_await Seconds(2.2f);
    }
    // Clears the mark while reading it, so further tasks at the same planet go on without a ping.
    if (!std::exchange(doSonar, false)) co_return;
    for (int ping = 0; ping < 2; ping++) {
        if (ping > 0) UIScript->ControlMonitor(MonitorMode::Zoom);  // it sank for the reward
        UIScript->SonarEffect();
        co_await Seconds(2);
    }
}

void m4g13::OnReadWord() {
    if (!currentItem.itemAudio.empty() && Replay(Say(WordClip(currentItem.itemAudio)))) UIScript->ShowEar(false);
}

void m4g13::OnAnswerNow() {
    ShowInGap(UIScript->GetAnswerText());
    OnUserInputFinished();
}

/// When time is up, the field is judged as it stands.
TxGameBase::AnalyzedResponse m4g13::AnalyzePlayerResponse() {
    // The field is read here and again for feedback and saving, so the keys are blocked first and
    // the answer stays the same for all three.
    UIScript->ControlKeyboard(KeyboardMode::Blocked);
    UIScript->ShowEar(false);
    // Capitals count: "wiese" is wrong for "Wiese".
    return {.playerAnswerCorrect = UIScript->GetAnswerText() == currentItem.word};
}

Task m4g13::ShowFeedback() {
    gameUi->SetFaces(playerResponse.playerAnswerCorrect, 2);
    if (playerResponse.playerAnswerCorrect) {
        AddCoin();
        ShowInGap(currentItem.word);
        co_await Seconds(0.8f);
    } else {
        // With nothing typed, the strokes stay on show until the right word appears in colour.
        if (!UIScript->GetAnswerText().empty()) ShowInGap(UIScript->GetAnswerText());
        co_await Seconds(2);
        ShowInGap("<color=#398190>" + currentItem.word + "</color>");
        co_await Seconds(1);
        co_await Say(WordClip(currentItem.itemAudio), 1);
    }
    co_await Seconds(2);
    co_await NextFrame();
}

// When time runs out, "timeIsUp" is saved in place of the typed text, though that text was judged,
// so "correct" can be true beside it. The repeat count is 0 or 1, however often the word was
// heard.
Cells m4g13::AddCustomDataForDataSave() {
    return {
        {"task_sentence", currentItem.sentence},
        {"task_item", currentItem.word},
        {"task_itemLevel", std::to_string(currentItem.itemLevel)},
        {"task_itemCategory", currentItem.itemCategory},
        {"task_taskGroup", currentItem.taskGroup},
        {"task_wordRepeatCount", int(WasReplayed())},
        {"userInput", gameUi->p_clock_timeisup() ? "timeIsUp" : UIScript->GetAnswerText()},
        {"correct", playerResponse.playerAnswerCorrect},
    };
}

void m4g13::CheckForCoachingTrigger() {
    TxCoachingManager::NextRound();
    Coach();
}

void m4g13::UpdateDebugControl() {
    TxDebugControl::UpdateTxDebugControl({
        {"itemSentence", currentItem.sentence},
        {"itemWord", currentItem.word},
        {"itemLevel", currentItem.itemLevel},
        {"category", currentItem.itemCategory},
        {"linkedGames", Join(currentItem.linkedGames, ",")},
    });
}

Task m4g13::ShowRewardSequence() {
    co_await UIScript->ShowReward();
    // Set after the reward, so the next `ApproachPlanet` calls a new planet.
    doSonar = true;
    co_await NextFrame();
}
