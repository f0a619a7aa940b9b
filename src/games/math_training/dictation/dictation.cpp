/*
 * Plays a dictation game: a number is spoken, written or both, and the player types it digit by
 * digit to open a door. Round takes the next number from a block, presents it, waits for the
 * typing and shows the verdict, while OnDigit moves the frame along as digits arrive. Places count
 * from the right, with 0 for the units, and typing goes from the highest place down.
 */
#include "games/math_training/dictation/dictation.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"

COMPONENT(Game_15)

using namespace math_training::dictation;

// Seconds.
constexpr float doorWakes = 1, roomAppears = 3, listens = 3, frameRises = 1;
constexpr float showsResult = 2, doorOpens = 2.1f, walks = 0.22f;
constexpr float tooFast = 2.1f;  // the rest after the last digit is on the clock

static void ShowOn(boxClass& box, int value, const std::string& text) {
    box.object().Show();
    box.p_value(value);
    box.p_boxText(text);
}

static void LogPresentation(const game15Levelling& level) {
    auto said = [](bool flag) { return flag ? "True" : "False"; };
    Log("{}  {}  {}", said(level.showAsAudio), said(level.showAsNumber), said(level.showAsText));
}

void Game_15::Begin() {
    CloseAnswer();
    view->SetDoorStyles();
    gameUi->p_hide_portraits(true);
}

// ---- the tutorial

Task Game_15::TutorialSteps() {
    lampglow->Show();
    view->Appear();
    view->ShowFirstDoor();
    view->SetNumberStones(2);
    wordBox->object().Show();
    Log("CANT PLAY");  // not before the tutorial is over
    co_await Mark();
    view->DoorDoes("eyes_open");
    Log("1");
    co_await Mark();
    Log("2");
    view->DoorDoes("speaks");
    ShowOn(*wordBox, 35, "35");
    co_await Mark();
    Tween(ScaleTo(*keys, {1.05f, 1.05f, 1}), {.time = 0.8f, .loops = 2});
    co_await Mark();
    // Place 1 gets the 3 and place 0 the 5, which makes the 35 shown above.
    view->Write(1, 3);
    view->Write(0, 5);
    co_await Mark();
    view->ColourDigits();
    view->MarkVerdict(true);
    co_await Mark();
}

// Undoes what the tutorial left on the door and the boxes, so that the first round doesn't begin
// with its digits.
void Game_15::ResetTutorialView() {
    view->HideFrames();
    view->ClearDigits();
    view->SetNumberStones(1);
    wordBox->object().Hide();
    inputBox->object().Hide();
}

// ---- the tasks

void Game_15::GenerateBlock() {
    // The level is read only when a block is drawn, so a change of level waits until all the
    // numbers of the old block are used up.
    taskLevel = m_block->m_level();
    const auto& level = LevelAt(taskLevel);
    tasks = DrawBlock(level);
    Log("Level: {}   1er: {}   10er: {}   100er: {}   Inversions: {}", taskLevel, level.zeroSingles, level.zeroTens,
        level.zeroHundreds, level.inversions);
    Log("Numbers: {}, ", fmt::join(tasks, ", "));
}

Task Game_15::Round() {
    if (tasks.empty()) GenerateBlock();
    const auto& level = LevelAt(taskLevel);
    zielzahl = tasks.front();
    // Taking the number out is what brings the block to its end; Round draws the next one when
    // none are left.
    tasks.erase(tasks.begin());
    gameUi->Clock_SetTimer(level.time);
    LogPresentation(level);
    // The traces of the last round must go before the next door is shown. The input box is only
    // emptied here, and Present shows it again.
    wordBox->object().Hide();
    inputBox->p_boxText("");
    lampglow->Hide();
    view->ClearDigits();
    view->ShowDrawnDoor();
    co_await Seconds(doorWakes);
    view->Appear();
    co_await Seconds(roomAppears);

    Present(level);
    co_await Seconds(listens);
    // The highest place is typed first: for a number of three digits that is place 2.
    view->MarkPlace(Places() - 1);
    co_await Seconds(frameRises);

    p_script_keyboard->p_hoverEnabled(true);
    co_await TypeNumber(level.time);
    p_script_keyboard->p_hoverEnabled(false);
    Log("{} -> {}", m_input.size(), fmt::join(m_input, ""));
    Log("{} = {}", enteredNumber, zielzahl);
    Report({
        {"stimulus", zielzahl},
        {"audio", level.showAsAudio},
        {"textZahl", level.showAsNumber},
        {"textWords", level.showAsText},
        {"response", enteredNumber},
    });
    // m_player_correct is not set in this method, so it is checked against the typed number. A
    // mismatch is only logged, and the verdict still follows m_player_correct.
    if (m_player_correct != (enteredNumber == zielzahl))
        LogError(m_player_correct ? "IMPOSSIBLE TOO !!!!" : "IMPOSSIBLE !!!!");
    ShowVerdict();
    // The right number appears after a mistake, too.
    ShowOn(*inputBox, zielzahl, std::to_string(zielzahl));
    view->MarkVerdict(m_player_correct);
    view->ColourDigits();
    view->DoorDoes(m_player_correct ? "smiles" : "eyes_closed");
    co_await Seconds(showsResult);

    // Only a right answer opens the door and walks on. After a wrong one the round ends here, with
    // the frames hidden.
    if (m_player_correct) {
        view->OpenDoor();
        co_await Seconds(doorOpens);
        view->WalkOn();
        inputBox->object().Hide();
        co_await Seconds(walks);
    }
    view->HideFrames();
}

// Digits take precedence over words when a level asks for both, as they share one box. Sound is
// independent of that and can go with either or stand alone.
void Game_15::Present(const game15Levelling& level) {
    LogPresentation(level);
    if (level.showAsNumber) {
        ShowOn(*wordBox, zielzahl, std::to_string(zielzahl));
    } else if (level.showAsText) {
        std::string words = NumToStringAndAudioNew::GetNumber(zielzahl);
        ShowOn(*wordBox, zielzahl, UpperCase(words.substr(0, 1)) + words.substr(1));
    }
    if (level.showAsAudio) {
        numberMachine2->PlayNumberAsAudio(zielzahl);
        view->DoorDoes("speaks");
    }
    inputBox->object().Show();
    view->SetNumberStones(Places());
}

// For 35, the 3 arrives with place 1 and moves the frame to place 0; the 5 then hides the frames,
// as no place is left.
void Game_15::OnDigit(int place, int digit) {
    view->Write(place, digit);
    if (place > 0) view->MarkPlace(place - 1);
    else view->HideFrames();
}

void Game_15::CheckForCoachingTrigger() {
    // The triggers below are sent only if SendCommonTriggers returns true and the digits pass the
    // check against the number asked for. The number's length then picks the trigger for two or
    // three places; other lengths get neither.
    if (!SendCommonTriggers(tooFast) || !HasOnlyDigitsOf(zielzahl, enteredNumber)) return;
    SendSwitchedNumbers();
    if (Places() == 2) TxCoachingManager::SendTrigger(Trigger::spa031_inversion_zehner);
    if (Places() == 3) TxCoachingManager::SendTrigger(Trigger::spa032_inversion_hunderter);
}
