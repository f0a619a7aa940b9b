/*
 * Runs the game in which three cards are moved to their numbers on a line. `Round` takes the next
 * task of the block, puts its cards on view and lets the line follow them; `LetChildPlace` then
 * unlocks the cards until the child confirms or the time is up. `Judge` stores the answers and a
 * verdict for each card, on which the coin, the faces, the report and the coaching depend. The
 * tutorial plays the same course with three example cards and the hand.
 */
#include "games/math_training/three_cards/three_cards.h"
#include "engine/input/input.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include "games/math_training/shared/line_tasks.h"
#include <algorithm>

COMPONENT(Game_2_ZS3)

using namespace math_training::three_cards;

namespace {

// Seconds.
constexpr float cardsArrive = 1.5f, showsResult = 4;
constexpr float handReaches = 0.5f, cardSlides = 1.5f;  // in the tutorial

constexpr float buttonScale = 0.66f;

}  // namespace

void Game_2_ZS3::Begin() {
    gameUi->p_hide_portraits(true);
    p_script_strahl->invites = false;
    pScriptTobixButton->Button_Click.Add(this, &Game_2_ZS3::Confirm);
    // A downward swipe confirms like the button, unless it began on a card, since that is a drag.
    // `pressed` can be null when nothing lay under the finger.
    Input::Swiped.Add(this, [this](Input::Direction direction, float, Object* pressed) {
        bool dragsCard = pressed && pressed->GetAbove<boxClass>();
        if (direction == Input::Direction::Down && !dragsCard) Confirm();
    });
}

// ---- the tutorial

Task Game_2_ZS3::TutorialSteps() {
    Zahlenstrahl& line = *p_script_strahl;
    pScriptTobixButton->Enabled(false);
    line.p_maxValue(20);
    co_await Mark();
    view->AddExample({CardType::boxText, 12, "12"});
    co_await Mark();
    view->AddExample({CardType::box20, 5, "5"});
    co_await Mark();
    view->AddExample({CardType::boxTextAddition, 15, "12 + 3"});
    co_await Mark();
    co_await Tween(ScaleTo(line.object(), 1.2f), {.time = 1, .loops = 2});
    ReachFor(0);
    co_await Mark();
    line.p_trackedBoxes = view->Shown();
    // While one card slides the hand goes with it, then it has half a second to reach the next.
    // The third slide stands apart because no card follows it.
    for (int card : {0, 1}) {
        ShowSlide(card);
        co_await Seconds(cardSlides);
        ReachFor(card + 1);
        co_await Seconds(handReaches);
    }
    ShowSlide(2);
    // This is shorter than the slide of 1.5 s, so the button grows while the last card is still
    // moving.
    co_await Seconds(1);
    ShowButton();
    co_await Mark();
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(ConfirmButton(), 1);
    Tween(ScaleTo(ConfirmButton(), buttonScale * 1.4f), {.time = 1, .loops = 2});
    co_await Mark();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    view->Start(view->Tarnuks_Set(line.ShowCorrectPositions(showsResult, 2)));
    co_await Mark();
}

void Game_2_ZS3::ReachFor(int card) {
    TutorialHandCursor::instance->MoveToTransform(*view->Shown()[card]->object().Child("card"), handReaches);
}

/// The hand slides that card to its place.
void Game_2_ZS3::ShowSlide(int card) {
    boxClass& box = *view->Shown()[card];
    // Only the x distance is used, so the card stays in its lane. With its middle at 300 and its
    // place at 520, card and hand both move by 220 in the same time.
    float way = p_script_strahl->GetPositionFromStrahl(box.p_value()) - box.Middle().x;
    TutorialHandCursor::instance->MoveToTransform(*box.object().Child("card"), cardSlides, int(way));
    Tween(MoveBy(box.object(), {way, 0}), {.time = cardSlides});
}

void Game_2_ZS3::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    p_script_strahl->p_trackedBoxes.clear();
    p_script_strahl->HideResultStuffIfSkippedInTutorial();
    view->Clear();
    // A tween that is still running would make the button grow again after it is set to 0.
    Tweens::Stop(ConfirmButton());
    ConfirmButton().Scale(0);
}

// ---- the tasks

Task Game_2_ZS3::Round() {
    // The level is read only when a new block is generated, so all tasks of a block share it, even
    // if the block's level changes meanwhile.
    if (m_rounds.empty()) {
        taskLevel = m_block->m_level();
        m_rounds = GenerateRounds(LevelAt(taskLevel));
    }
    view->KillAndGenerateNewBoxclasses(m_rounds.front());
    m_rounds.pop_front();
    p_script_strahl->p_maxValue(LevelAt(taskLevel).line);
    p_script_strahl->Follow(view->Shown());
    pScriptTobixButton->Enabled(true);
    m_player_answered = m_buttonShown = false;
    StartClock(LevelAt(taskLevel).seconds);
    co_await Seconds(cardsArrive);

    co_await LetChildPlace();
    Judge();
    if (m_player_correct && !gameUi->p_clock_timeisup()) AddCoin();
    ShowFaces(m_player_correct);
    ReportTask();
    co_await Seconds(showsResult);
}

Task Game_2_ZS3::LetChildPlace() {
    LetCardsMove(true);
    co_await AnswerOrTimeUp([this] {
        // This condition is asked again and again, and the exchange lets the button appear only
        // once, when all cards first lie validly. It stays if a card is moved away afterwards, so
        // `Confirm` checks the positions again.
        if (p_script_strahl->AllBoxesHaveValidPositions() && !std::exchange(m_buttonShown, true)) ShowButton();
        return m_player_answered;
    });
    // The cards are locked before `Judge` reads where they lie.
    LetCardsMove(false);
    Tweens::Stop(ConfirmButton());
    Tween(ScaleTo(ConfirmButton(), 0), {.time = 0.5f, .ease = Ease::CubicIn});
}

void Game_2_ZS3::LetCardsMove(bool may) {
    for (auto& card : view->Shown()) card->p_draggable = may;
    m_script_lineController->userMayClick = may;
}

void Game_2_ZS3::Confirm() {
    if (p_script_strahl->AllBoxesHaveValidPositions()) m_player_answered = true;
}

void Game_2_ZS3::ShowButton() { Tween(ScaleTo(ConfirmButton(), buttonScale), {.time = 0.5f, .ease = Ease::BounceOut}); }

void Game_2_ZS3::Judge() {
    m_answers = p_script_strahl->GetBoxPositions();
    corrects = p_script_strahl->ShowCorrectPositions(showsResult, LevelAt(taskLevel).tolerance);
    // One wrong card is enough to make the whole task wrong.
    m_player_correct = std::ranges::count(corrects, false) == 0;
    for (auto& card : view->Shown()) card->ShowNotificationCounter(true);
    view->Start(view->Tarnuks_Set(corrects));
}

void Game_2_ZS3::ReportTask() {
    // Card 0 lies in the bottom lane, 1 in the middle and 2 on top. The cards, `m_answers` and
    // `corrects` share this order.
    auto add = [](Cells& cells, const std::string& name, auto value) {
        for (int card = 0; const char* lane : {"_bottom", "_middle", "_top"})
            cells.push_back({name + lane, value(card++)});
    };
    const auto& cards = view->Shown();
    Cells columns, behindTime;
    add(columns, "stimulus", [&](int i) { return cards[i]->p_boxText(); });
    add(columns, "number", [&](int i) { return cards[i]->p_value(); });
    add(columns, "modus", [&](int i) { return cards[i]->p_boxName(); });
    add(columns, "response", [&](int i) { return m_answers[i]; });
    add(behindTime, "accurate", [&](int i) { return bool(corrects[i]); });
    Report(std::move(columns), std::move(behindTime));
}

// Works on what `Judge` left behind, so it has to run before the next round replaces the cards.
void Game_2_ZS3::CheckForCoachingTrigger() {
    constexpr float neverTooFast = 0;
    if (!SendCommonTriggers(neverTooFast)) return;
    const Level& level = LevelAt(taskLevel);
    for (size_t i = 0; i < corrects.size(); i++) {
        if (corrects[i]) continue;
        const boxClass& card = *view->Shown()[i];
        // Tells how far the card lay outside the tolerance: for value 12, answer 17 and tolerance
        // 3 it is 2.
        float beside = std::abs(m_answers[i] - card.p_value()) - level.tolerance;
        math_training::shared::TellCoaching({card.p_boxText(), card.p_boxName(), beside, level.line});
    }
}
