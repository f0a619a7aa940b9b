/*
 * Shows a number as blocks in trays, lets the child type it digit by digit from the highest place,
 * and then shows the blocks again with the verdict and the right digits. Round takes its numbers
 * from a block drawn in advance and leaves the typing to TypeNumber; OnDigit answers each digit by
 * moving the marker one place on, and the last one stops the clock.
 */
#include "games/math_training/place_values/place_values.h"
#include "engine/log.h"
#include "games/math_training/place_values/place_values_tasks.h"
#include "games/math_training/shared/places.h"

COMPONENT(Game_14)

using namespace math_training::place_values;
using math_training::shared::mostPlaces;

// Seconds.
constexpr float emptyCounter = 1, blocksAlone = 1;
constexpr float showsAnswer = 2, showsRightDigits = 1.5f, showsResult = 2;

void Game_14::Begin() {
    CloseAnswer();
    view->Clear();
}

// ---- the tutorial

Task Game_14::TutorialSteps() {
    sand->Show();
    view->LayOut(3);
    // Together these three build 345, from the hundreds down to the units.
    co_await ExplainPlace(2, 3);
    co_await ExplainPlace(1, 4);
    co_await ExplainPlace(0, 5);
    co_await Mark();
    view->LowerMarkers();
    view->ColourDigits();
    co_await Mark();
}

Task Game_14::ExplainPlace(int place, int digit) {
    co_await Mark();
    view->LowerMarkers();
    view->RaiseMarker(place);
    // The tray appears empty first, and its blocks follow at the next mark.
    view->ShowBlocks(place, 0);
    co_await Mark();
    view->ShowBlocks(place, digit);
    co_await Mark();
    KeyOf(digit).PushForShow();
    view->Write(place, digit);
}

// ---- the tasks

void Game_14::GenerateBlock() {
    taskLevel = m_block->m_level();
    tasks = DrawBlock(LevelAt(taskLevel), m_block->m_blockSize);
    Log("{}, \n", fmt::join(tasks, ", "));
}

Task Game_14::Round() {
    // A new level takes effect only here, when the block is used up; until then taskLevel keeps
    // the digits and the time of the level it was drawn for.
    if (tasks.empty()) GenerateBlock();
    zielzahl = tasks.front();
    tasks.erase(tasks.begin());
    sand->Hide();
    view->LayOut(Places());
    co_await Seconds(emptyCounter);

    Log("{}", zielzahl);
    view->ShowNumberAsBlocks(zielzahl);
    view->ShowEmptyResult();
    view->RaiseMarker(Places() - 1);
    p_script_keyboard->p_hoverEnabled(true);
    co_await Seconds(blocksAlone);

    co_await TypeNumber(LevelAt(taskLevel).time);
    Report({
        {"stimulus", zielzahl},
        {"response", enteredNumber},
    });
    // The first digit emptied the trays, so the blocks have to be laid out again.
    view->ShowNumberAsBlocks(zielzahl);
    view->ColourDigits();
    view->ShowVerdict(m_player_correct);
    ShowVerdict();
    co_await Seconds(showsAnswer);

    numToAudio->PlayNumberAsAudio(zielzahl);
    view->LowerMarkers();
    // Until now the fields held what the child typed; this replaces it with the right digits.
    view->WriteInColours(zielzahl);
    co_await Seconds(showsRightDigits);
    view->ShowResult(zielzahl);
    co_await Seconds(showsResult);
    view->Clear();
}

void Game_14::OnDigit(int place, int digit) {
    view->EmptyTrays();
    view->Write(place, digit);
    // For a number of three places the marker goes from 2 to 1 to 0.
    if (place > 0) {
        view->LowerMarker(place, 0.3f);
        view->RaiseMarker(place - 1);
    } else {
        view->LowerMarker(place);
        gameUi->Clock_StopTimer();
    }
}

void Game_14::CheckForCoachingTrigger() {
    if (!SendCommonTriggers()) return;
    // For 47 this means an answer of 46 or 48.
    if (std::abs(enteredNumber - zielzahl) == 1) TxCoachingManager::SendTrigger(Trigger::ga01_close);
    if (HasOnlyDigitsOf(enteredNumber, zielzahl)) SendSwitchedNumbers();
}

void Game_14::AutomaticallyEnterNumbersForTesting() {
    GameTimeLeft(1'000'000);
    m_input.clear();
    for (int place = mostPlaces - 1; place >= 0; place--) {
        int count = view->Blocks(place);
        // Skips empty trays only before the first digit: 0, 3, 0, 5 is entered as 305. The units
        // are entered even if they are 0, so the answer has at least one digit.
        if (count == 0 && m_input.empty() && place > 0) continue;
        m_input.push_back(count);
        view->Write(place, count);
    }
    CloseAnswer();
}
