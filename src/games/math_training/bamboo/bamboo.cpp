/*
 * Runs the rounds in which the child picks the card that matches the top one. Round draws a new
 * block once lstTasks is empty, deals the cards, waits for a choice, marks and reports it, and
 * clears the table. Right answers add up in correctCount until the block's last round hands them
 * to Reward. The tutorial uses the same methods for dealing, marking and clearing, so both share
 * boxTop and boxesBtm.
 */
#include "games/math_training/bamboo/bamboo.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "framework/exercises/answers.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(Game_12)

using namespace math_training::bamboo;

namespace {

// Seconds.
constexpr float targetAlone = 1, answersArrive = 1.2f;
constexpr float showsResult = 4, cardsLeave = 2.1f, stickFlies = 1, betweenTasks = 1.1f;
constexpr float pieceFlies = 1.5f, withoutPieces = 0.5f, pandaEats = 6;

constexpr Vec2 topPlace{600, 600}, belowTop{600, 460};
constexpr float firstAnswerX = 212, answerPitch = 388, answersY = 165, belowView = -110;

}  // namespace

// ---- the tutorial

Task Game_12::TutorialSteps() {
    co_await Mark();
    view->ShowPanda();
    co_await Mark();
    view->HidePanda();
    Example("box20bigger", topPlace, 12);
    Ref<boxClass> inPairs = Example("box20_02bigger", belowTop, 12);
    co_await Mark();
    Cards::Shrink(*inPairs);
    co_await Mark();
    Example("box20_02bigger", belowTop, 12);
    co_await Mark();
    // The base version is enough here, as boxTop and boxesBtm are first filled by the steps below.
    TrainingGame::ResetTutorialView();
    co_await Mark();
    ShowTop(14);
    co_await Mark();
    ShowBottom({10, 14, 16});
    co_await Mark();
    // The middle card is the one with 14, like the card on top.
    co_await TutorialHandCursor::instance->MoveToTransformAndStartClickLoopEnum(&boxesBtm[1]->object(), 1, 0, 0, false);
    co_await Seconds(0.5f);
    MarkBoxes();
    boxTop->ShowGoodBorder();
    co_await Mark();
    MoveBoxesAway();
}

void Game_12::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    ReturnBoxes();
    view->HidePanda();
}

// ---- the tasks

void Game_12::GenerateBlock() {
    // Kept for the whole block, so Round takes the seconds from the level that the tasks were
    // drawn for.
    taskLevel = m_block->m_level();
    const Level& level = LevelAt(taskLevel);
    Log("Level: {}  Time: {}  Nums: {}", taskLevel, level.seconds, level.Count());
    lstTasks = DrawBlock(level, m_block->m_blockSize);
    for (auto& [top, bottom] : lstTasks) Log("Task Added: {} -> {}", top, fmt::join(bottom, " "));
}

Task Game_12::Round() {
    if (lstTasks.empty()) GenerateBlock();
    task = lstTasks.front();
    // Taken out at the start, so an empty list at the end of the round means that this was the
    // block's last task.
    lstTasks.pop_front();
    Log("{}, {}", fmt::join(task.bottom, ", "), task.top);
    ShowTop(task.top);
    co_await Seconds(targetAlone);
    ShowBottom(task.bottom);
    // As long as the tween in ShowBottom, so the choice begins when the cards have arrived.
    co_await Seconds(answersArrive);

    Ref<boxClass> chosen = co_await Choice(boxesBtm, LevelAt(taskLevel).seconds);
    // An empty chosen means that no card was picked: the response is -1, the answer counts as
    // wrong, and the tap with its 4 seconds is left out.
    userClickedNumber = chosen ? chosen->p_value() : -1;
    m_player_correct = chosen && IsRight(*chosen);
    MarkBoxes();
    if (chosen) {
        ShowTap();
        co_await Seconds(showsResult);
    }
    MoveBoxesAway();
    co_await Seconds(cardsLeave);

    if (!chosen) ShowFaces(false);
    Report({
        {"stimulus", task.top},
        {"answer1", task.bottom[0]},
        {"answer2", task.bottom[1]},
        {"answer3", task.bottom[2]},
        {"response", userClickedNumber},
    });
    // Afterwards boxTop is null and IsRight can't be asked, so the rest relies on
    // m_player_correct.
    ReturnBoxes();
    if (m_player_correct) {
        correctCount++;
        view->ThrowStick();
        co_await Seconds(stickFlies);
    }
    if (lstTasks.empty()) {
        co_await Reward();
    } else {
        Log("{}", lstTasks.size());
        co_await Seconds(betweenTasks);
    }
}

void Game_12::ShowTap() {
    Sound::PlayOnce(cSound);
    if (m_player_correct) boxTop->ShowGoodBorder();
    else boxTop->ShowBadBorder();
    boxTop->p_transparent(false);  // one looks at it once more
    ShowVerdict();
}

void Game_12::CheckForCoachingTrigger() {
    if (SendCommonTriggers() && userClickedNumber == NearestWrong(task.bottom, task.top))
        TxCoachingManager::SendTrigger(Trigger::ga01_close);
}

/// A piece for every right answer of the block; then the panda eats them all.
Task Game_12::Reward() {
    // The exchange sets the count to 0 for the next block. Three right answers give three pieces
    // and 4.5 seconds of flight; with none there is a short pause, and FeedPanda follows all the
    // same.
    int pieces = std::min(std::exchange(correctCount, 0), BambooView::mostPieces);
    if (pieces == 0) co_await Seconds(withoutPieces);
    for (int i = 0; i < pieces; i++) {
        view->AddPiece();
        co_await Seconds(pieceFlies);
    }
    view->FeedPanda();
    co_await Seconds(pandaEats);
}

// ---- the cards

void Game_12::ShowTop(int quantity) {
    boxTop = Cards::Take("box20bigger", topPlace, quantity);
    boxTop->object().Scale(1.25f);
    Cards::Grow(*boxTop);
}

void Game_12::ShowBottom(const std::vector<int>& quantities) {
    for (int quantity : quantities) {
        // The number of cards dealt so far sets the place: x is 212, 600 and 988, so the second of
        // three lies right under the top card.
        Vec2 place{firstAnswerX + answerPitch * boxesBtm.size(), belowView};
        Object& card = boxesBtm.emplace_back(Cards::Take("box20_02bigger", place, quantity))->object();
        card.Scale(0.97f);  // room to breathe
        Tween(MoveYTo(card, answersY), {.time = answersArrive, .ease = Ease::BackOut});
    }
}

void Game_12::MarkBoxes() {
    for (auto& box : boxesBtm) {
        if (IsRight(*box)) box->ShowGoodBorder();
        else box->ShowBadBorder();
        box->ShowNotificationCounter(true);
    }
    boxTop->ShowNotificationCounter(true);
}

void Game_12::MoveBoxesAway() {
    Cards::Shrink(*boxTop, 1);
    // Delay and movement take 2 seconds together, just within the 2.1 of cardsLeave, so the cards
    // are down before Round returns them.
    for (auto& box : boxesBtm)
        Tween(MoveYTo(box->object(), belowView), {.time = 1.5f, .delay = 0.5f, .ease = Ease::SineIn});
}

void Game_12::ReturnBoxes() {
    // A tutorial reset can come before ShowTop has taken a card.
    if (boxTop) Cards::Return(*boxTop);
    boxTop = nullptr;
    // ShowBottom counts boxesBtm to place its cards, so the list has to be empty before the next
    // deal.
    Cards::ReturnAll(boxesBtm);
}
