/*
 * Shows two cards, lets the child tap the one that is worth more, and drops both onto the balance
 * to show the answer. The members left and right carry a round from ShowCard to ReturnCards:
 * dropping, judging, reporting and coaching all read them. Round draws a new block when the old
 * one is used up, and leaves the clearing of the table to ClearTable, which runs on after the
 * round has ended. The tutorial uses the same cards and balance with a fixed 7 and 12.
 */
#include "games/math_training/which_is_more/which_is_more.h"
#include "app/sound/voice.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include <algorithm>

COMPONENT(Game_3_MVA)

using namespace math_training::which_is_more;

namespace {

// Seconds.
constexpr float cardsArrive = 1, cardsFall = 0.8f, showsResult = 3.5f, beforeLeaving = 1.2f, cardsLeave = 1.5f;
constexpr float cardsFallWithVoice = 1.8f;  // in the tutorial, which says so

constexpr float leftX = 310, rightX = 890, cardsY = 590;
// Midway between the two cards: (310 + 890) / 2 = 600.
constexpr Vec2 examplePlace{600, 300};

}  // namespace

void Game_3_MVA::Begin() { gameUi->p_hide_portraits(true); }

// ---- the tutorial

Task Game_3_MVA::TutorialSteps() {
    birds->Play();
    co_await Mark();
    left = ShowCard({"box20", 7, "7"}, leftX);
    right = ShowCard({"box20", 12, "12"}, rightX);
    co_await Mark();
    Ref<boxClass> number = Example("boxText", examplePlace, 6);
    co_await Mark();
    Cards::Shrink(*number);
    Ref<boxClass> points = Example("box100", examplePlace, 66);
    co_await Mark();
    Cards::Shrink(*points);
    Example("boxText", examplePlace, 12, "6 + 6");
    co_await Mark();
    // The base class's version, not this one's, which would also return left and right; the child
    // is about to tap one of them.
    TrainingGame::ResetTutorialView();
    LocalizationManager::Pause();
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(*right->object().Child("card"), 1);
    question->Show();
    // Only the right card is offered, so the tutorial can't go on with the smaller number.
    co_await Choice({right}, 0);
    question->Hide();
    LocalizationManager::Resume();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    DropCards(cardsFallWithVoice);
    co_await Mark();
    p_script_scale->SetScaleStatus(Scale::Right, 1);
    co_await Mark();
}

void Game_3_MVA::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    question->Hide();
    p_script_scale->SetScaleStatus(Scale::Neutral, 0);
    ReturnCards();
}

// ---- the tasks

void Game_3_MVA::GenerateRandomBlock() {
    taskLevel = m_block->m_level();
    m_rounds = DrawBlock(LevelAt(taskLevel), m_block->m_blockSize);
}

Task Game_3_MVA::Round() {
    birds->Stop();
    // Throwing away the rest of the block forces a new one, so that the current level counts at
    // once and not only after the block.
    if (ComfortLevelling()) m_rounds.clear();
    if (m_rounds.empty()) GenerateRandomBlock();
    left = ShowCard(m_rounds.front().left, leftX);
    right = ShowCard(m_rounds.front().right, rightX);
    m_rounds.pop_front();
    co_await Seconds(cardsArrive);

    // Empty if the time ran out without a tap; the report then gives -1 as the response.
    Ref<boxClass> chosen = co_await Choice({left, right}, LevelAt(taskLevel).seconds);
    Sound::PlayOnce(p_audio_clickBox);
    bool inTime = !gameUi->p_clock_timeisup();
    // After the time is up the cards stay where they are, and ShowOutcome leaves the balance level
    // to match.
    if (inTime) DropCards(cardsFall);
    left->ShowNotificationCounter(true);
    right->ShowNotificationCounter(true);
    // Waits for the cards to land, since the balance tips and the impact sounds right afterwards.
    co_await Seconds(cardsFall);

    m_player_correct = chosen == Greater();  // also by a tap just as the time runs out, which earns nothing
    ShowOutcome(inTime);
    co_await Seconds(showsResult);

    Report({
        {"stimulus_left", left->p_boxText()},
        {"stimulus_right", right->p_boxText()},
        {"number_left", left->p_value()},
        {"number_right", right->p_value()},
        {"modus_left", left->p_boxName()},
        {"modus_right", right->p_boxName()},
        {"response", chosen ? chosen->p_value() : -1},
    });
    co_await Seconds(beforeLeaving);
    // Not awaited, so the pause between rounds runs alongside. The next ShowCard must not come
    // before ClearTable has ended, because ReturnCards gives back whatever left and right hold by
    // then.
    Start(ClearTable());
}

void Game_3_MVA::CheckForCoachingTrigger() {
    if (!SendCommonTriggers()) return;
    // One search over both texts: "12" and "6 + 6" contain a sign, "12" and "7" don't.
    if ((left->p_boxText() + right->p_boxText()).find_first_of("+-") != std::string::npos)
        TxCoachingManager::SendTrigger(Trigger::ga05_CalculationWrong);
}

// ---- what the balance and the dragon say

void Game_3_MVA::ShowOutcome(bool inTime) {
    // A right tap that came too late still counts as correct in m_player_correct, but here it
    // brings no coin and ends in smoke.
    bool hasWon = m_player_correct && inTime;
    if (hasWon) AddCoin();
    ShowFaces(hasWon);
    Scale::ScaleStatus heavier = Greater() == left ? Scale::Left : Scale::Right;
    p_script_scale->SetScaleStatus(inTime ? heavier : Scale::Neutral, hasWon ? 1 : -1);
    if (inTime) Sound::PlayOnce(p_audio_impact, 0.3f);
    if (hasWon) {
        Tween(JumpBy(*dragon, {}, 50, 3), {.time = 1.5f});
        p_script_scale->ShowFire();
        Sound::PlayOnce(p_audio_dragonBreath, 0.5f);
    } else {
        p_script_scale->ShowSmoke();
        Sound::PlayOnce(p_audio_dragonSmoke);
    }
}

// ---- the cards

Ref<boxClass> Game_3_MVA::ShowCard(const Card& shown, float x) {
    Ref<boxClass> card = Cards::Take(shown.kind, {x, cardsY}, shown.value, shown.text);
    // Each is as large as such a square, if it fits its bowl: a few points on a great board don't seem more.
    constexpr float side = 270, bowl = 470;
    // The first limit gives equal areas: a card of 300 by 300 gets 270 / 300 = 0.9. One of 400 by
    // 100 would get 270 / 200 = 1.35, but the bowl allows only 470 / 400 = 1.175.
    card->object().Scale(std::min(side / std::sqrt(float(card->p_width() * card->p_height())), bowl / card->p_width()));
    // Set after the scale, so that the middle is right for the final size.
    card->Middle({x, cardsY});
    Cards::Grow(*card);
    return card;
}

void Game_3_MVA::DropCards(float seconds) {
    for (auto [card, bowl] :
         {std::pair{left, &p_script_scale->p_sprite_bowlL()}, {right, &p_script_scale->p_sprite_bowlR()}}) {
        // As a child of the bowl, the card goes along when the balance tips.
        card->object().Parent(bowl);
        constexpr float rim = -30;  // of the bowl, from its middle
        // Puts the card's lower edge on the rim. For a bowl at 200 and a height of 270 the middle
        // ends at 200 - 30 + 135 = 305, so from 590 the card falls by 285.
        float aim = bowl->Position().y + rim + card->p_height() / 2.f;
        Tween(MoveBy(card->object(), {0, aim - card->Middle().y}), {.time = seconds, .ease = Ease::CubicIn});
    }
}

/// While the next task is on its way.
Task Game_3_MVA::ClearTable() {
    Cards::Shrink(*left, 1);
    Cards::Shrink(*right, 1);
    p_script_scale->SetScaleStatus(Scale::Neutral, 0);
    // Has to outlast the shrinking, or the cards would vanish halfway.
    co_await Seconds(cardsLeave);
    ReturnCards();
}

void Game_3_MVA::ReturnCards() {
    // The braces hold copies, so left and right are emptied separately below. With that and the
    // check, a reset may come before any card is shown or after the table was cleared, and no card
    // is returned twice.
    for (auto& card : {left, right})
        if (card) Cards::Return(*card);
    left = right = nullptr;
}
