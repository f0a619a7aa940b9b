/*
 * Plays the rounds of the ordering game within the loop of TxrGameBase. A block of rounds is drawn
 * from the current level, the numbers of a round go to the board, and the bottom row is read back
 * and compared with the sorted numbers. That reading stays in response, from which feedback and
 * saved data are both made, so judging has to come before either. The board starts its movements
 * without waiting, so the pauses here must outlast them.
 */
#include "games/math_edition/ordering/ordering.h"
#include "engine/storage/files.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

using namespace math_edition::ordering;
using Animal = G26GameControl::AnimalAnimations;

COMPONENT(TxrGame26)

static constexpr float showsFrames = 3, movesTile = 1.7f, showsSolution = 4;  // seconds

void TxrGame26::LoadTaskItems() {
    auto table = TxResource::Load<TextAsset>(levellingFile.at(0));
    levelling = ReadLevels(levellingFile[0], table ? table->text : "");
}

void TxrGame26::TestLevellingAndOutputToConsole() {
    std::string text;
    // Four kinds at a thousand rounds each give 4000 lines, each with the kind and its four
    // numbers in the order shown.
    for (const G26GameRound& round : TxrGame26Level{1000, 1000, 1000, 1000}.Block())
        text += fmt::format("{}: {}\n", round.type, fmt::join(round.boxes, ", "));
    WriteFile(PersistentFolder() / "g26_levelling_test.txt", text);
}

// ---- the tutorial

Task TxrGame26::TutorialSteps() {
    Ref<TutorialHandCursor> hand = TutorialHandCursor::instance;
    game->ButtonVisible(false);
    game->ItemsVisible(false);
    game->CanvasInteractable(false);
    co_await Mark();
    game->CanvasVisible(true);
    co_await Mark();
    game->ItemsShow({2, 4, 3, 1});
    co_await Mark();
    game->ItemsMoveToTutorialPositionOne();
    co_await Mark();
    game->ItemsMoveToTutorialPositionTwo();
    co_await Mark();
    game->ButtonVisible(true);
    hand->MoveToTransform(game->buttonCheckmark->object(), 1.5f);
    co_await Seconds(1.8f);
    hand->ClickAnimation(true);
    co_await Mark();
}

void TxrGame26::ResetTutorialView() {
    game->ButtonVisible(false);
    game->CanvasVisible(false);
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    StartGameTimer();
}

// ---- the rounds

void TxrGame26::GenerateTaskBlock() {
    // A block that still has rounds is left alone, so a change of level takes effect only with the
    // next block.
    if (currentBlockItems.empty()) currentBlockItems = levelling.At(blockController->m_level()).Block();
}

Task TxrGame26::ShowTask() {
    co_await NextFrame();
    game->ButtonVisible(true);
    game->CanvasInteractable(true);
    game->CanvasVisible(true);
    game->ItemsShow(currentItem.boxes);
    taskTime = currentItem.timeToAnswer;
    game->PlaySfx(G26GameControl::Sfx::Interaction);
}

bool TxrGame26::SetLastPlayerAnswerWasCorrect() {
    // The board is locked before it is read, so the row that is judged is also the row that stays
    // in view.
    game->CanvasInteractable(false);
    response = game->GetIntsOnBottomOrder();
    return response == Solution();
}

Task TxrGame26::ShowFeedback() {
    game->ButtonVisible(false);
    co_await NextFrame();
    gameUi->SetFaces(lastPlayerAnswerCorrect, 2);
    co_await Seconds(1);
    std::array<bool, 4> isRight;
    // True where the number at that place is the right one; the count of false ones sets the pause
    // further down.
    std::ranges::transform(response, Solution(), isRight.begin(), std::equal_to());
    game->ItemFramesShow(isRight);
    game->AnimalAnimation(lastPlayerAnswerCorrect ? Animal::Happy : Animal::Sad);
    co_await Seconds(showsFrames);
    game->AnimalAnimation(Animal::Idle);
    if (!lastPlayerAnswerCorrect) {
        game->ItemsMoveToSolution(response, Solution());
        // Four misplaced tiles take 5.1 s on the board, 0.9 s of delays for each and 1.5 s for
        // three moves, within the 6.8 s here. Two, the fewest in a full row, take 3.3 of 3.4 s, so
        // slower tweens there need a larger movesTile.
        co_await Seconds(movesTile * std::ranges::count(isRight, false));
        game->ItemFramesShow({true, true, true, true});
        co_await Seconds(showsSolution);
    }
    CheckGameTime();
    co_await NextFrame();
}

Cells TxrGame26::AddCustomDataForDataSave() {
    Cells cells{{"type", currentItem.type}};
    for (int i = 0; i < 4; i++) cells.push_back({fmt::format("box{}", i + 1), currentItem.boxes[i]});
    for (int i = 0; i < 4; i++) cells.push_back({fmt::format("answer{}", i + 1), response[i]});
    return cells;
}

Task TxrGame26::ResetTaskView() {
    co_await NextFrame();
    game->ItemsResetPosition();
    game->ItemsVisible(false);
}
