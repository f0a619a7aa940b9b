/*
 * Runs the balance game: the tutorial's fixed example, and rounds in which the child fills the
 * right bowl. In a round, ShowTask takes the next weighing from the block, LetChildChoose gathers
 * tapped values in chosen, and Judge compares their sum with the target. Judge sets
 * m_player_correct, which the faces, the pauses, the coin and the final effect depend on, so it
 * has to run before them. The view holds the cards; this class keeps references to them for clicks
 * and for the report.
 */
#include "games/math_training/weighing/weighing.h"
#include "engine/random.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include <numeric>

COMPONENT(Game_10_TGE)

using namespace math_training::weighing;

namespace {

// Seconds.
constexpr float cardsArrive = 1.5f, cardFlies = 0.25f, barCloses = 1;
constexpr float showsRight = 1.5f, showsWrong = 2.5f, showsCoin = 1, showsEffect = 2;

constexpr size_t stimulusColumns = 5, responseColumns = 3;

// The upper end of a range belongs to it: 10 gives 10, 11 gives 20, and 21 gives 100.
int MaxSumOf(int target) {
    if (target <= 10) return 10;
    return target <= 20 ? 20 : 100;
}

}  // namespace

// ---- the tutorial

Task Game_10_TGE::TutorialSteps() {
    using enum CardType;
    constexpr Colour yellow{1, 0.92156863f, 0.015686275f};
    TutorialHandCursor& hand = *TutorialHandCursor::instance;
    co_await Mark();
    view->ShowTarget({Menge, 7, "7"});
    co_await Mark();
    // This is a copy, so cutting it to the two cards that make 7 leaves the view's own list whole
    // for ClearCards.
    auto cards = view->FillTray({{Menge, 4, "4"}, {Menge, 3, "3"}, {Zahl, 1, "1"}, {Zahl, 8, "8"}}, {0, 1, 2, 3});
    cards.resize(2);
    co_await Mark();
    for (auto& card : cards) {
        card->p_borderColor(yellow);
        card->p_showBorder(true);
    }
    co_await Mark();
    for (Ref<boxClass> card : cards) {
        co_await hand.MoveToTransformAndStartClickLoopEnum(card->object().Child("card"), 0.6f, 0, 0, false);
        co_await Seconds(0.4f);
        card->HideBorder();
        view->PutOnBowl(*card, 0.8f);
    }
    hand.HideCursorToBottomOfScreen();
    co_await Mark();
    p_script_scale->SetScaleStatus(Scale::Neutral, 1, false);
    co_await Mark();
}

void Game_10_TGE::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    p_script_scale->SetScaleStatus(Scale::Neutral, 0, false);
    view->ClearCards();
}

// ---- the tasks

Task Game_10_TGE::Round() {
    ShowTask();
    co_await Seconds(cardsArrive);
    co_await LetChildChoose();
    view->ShowCounters();
    view->Lock();
    // As long as the bar's turn in WeighingView::Lock, so the balance tips only after the bar has
    // closed.
    co_await Seconds(barCloses);

    Judge();
    ShowFaces(m_player_correct && !gameUi->p_clock_timeisup());
    ReportTask();
    co_await Seconds(m_player_correct ? showsRight : showsWrong);
    if (m_player_correct) AddCoin();
    co_await Seconds(showsCoin);
    ShowEffect();
    co_await Seconds(showsEffect);

    // When the game time is over, the last result stays on the balance and the tray stays locked.
    if (GameTimeLeft() <= 0) co_return;
    p_script_scale->SetScaleStatus(Scale::Neutral, 0);
    view->ShowWeights(false);
    view->ClearCards();
    view->Unlock();
}

void Game_10_TGE::ShowTask() {
    if (m_rounds.empty()) {
        // The level is read only when a new block is drawn. A change of level therefore waits
        // until the old block is used up, and taskLevel keeps the clock in step with the tasks.
        taskLevel = m_block->m_level();
        m_rounds = GenerateRound2(LevelAt(taskLevel));
    }
    task = m_rounds.front();
    m_rounds.pop_front();
    chosen.clear();

    std::vector<int> slots(task.answers.size());
    // The cards that make the target come first in task.answers, so unshuffled they would lie
    // leftmost. Only the slots are mixed; m_answerBoxes keeps the task's order. With slots 2, 0, 1
    // the first answer lies in the third slot.
    std::iota(slots.begin(), slots.end(), 0);
    Random().Shuffle(slots);
    m_targetBox = &view->ShowTarget(task.target);
    m_answerBoxes = view->FillTray(task.answers, slots);
}

Task Game_10_TGE::LetChildChoose() {
    for (auto& card : m_answerBoxes) {
        card->p_clickable = true;
        card->UserClicked.Add(this, &Game_10_TGE::UserClickedAnswerBox);
    }
    StartClock(LevelAt(taskLevel).seconds);
    // A sum above the target ends the choice too, since a tapped card can't be taken back. For a
    // target of 7, the taps 4 and 3 end it at 7, and 4 and 8 end it at 12.
    co_await AnswerOrTimeUp([this] { return ChosenSum() >= task.target.value; });
    // This covers the cards that were not tapped as well: none may keep this handler when it is
    // returned to Cards.
    for (auto& card : m_answerBoxes) {
        card->p_clickable = false;
        card->UserClicked.RemoveAll(this);
    }
}

void Game_10_TGE::UserClickedAnswerBox(boxClass& card, const MyEventArgs& args) {
    // Switched off first, so that one card enters chosen only once.
    card.p_clickable = false;
    chosen.push_back(args.Number);
    view->PutOnBowl(card, cardFlies);
    Sound::PlayOnce(p_audio_boxImpact, 0.5f);
}

// Without a tap the sum is 0, which Judge takes as too little.
int Game_10_TGE::ChosenSum() const { return std::reduce(chosen.begin(), chosen.end()); }

void Game_10_TGE::Judge() {
    int target = task.target.value, sum = ChosenSum();
    m_player_correct = sum == target;
    if (m_player_correct) p_script_scale->SetScaleStatus(Scale::Neutral, 1, false);
    else p_script_scale->SetScaleStatus(sum < target ? Scale::Left : Scale::Right, -1, false);
    view->ShowWeights(true, target, sum);
}

void Game_10_TGE::ReportTask() {
    Cells columns{
        {"maxsum", MaxSumOf(task.target.value)},
        {"target", task.target.value},
        {"target_type", m_targetBox->p_boxName()},
    };
    // Each report has the same columns, whatever the level offers. With three cards in the tray,
    // stimulus4 and stimulus5 get the value 0 and the type "none"; responses that were not given
    // are 0.
    for (size_t i = 0; i < stimulusColumns; i++) {
        const boxClass* card = i < m_answerBoxes.size() ? m_answerBoxes[i].Get() : nullptr;
        columns.push_back({fmt::format("stimulus{}", i + 1), card ? card->p_value() : 0});
        columns.push_back({fmt::format("stimulus{}_type", i + 1), card ? card->p_boxName() : "none"});
    }
    for (size_t i = 0; i < responseColumns; i++)
        columns.push_back({fmt::format("response{}", i + 1), i < chosen.size() ? chosen[i] : 0});
    Report(std::move(columns));
}

void Game_10_TGE::CheckForCoachingTrigger() {
    if (SendCommonTriggers()) TxCoachingManager::SendTrigger(Trigger::spa01_Game_10_WrongAnswer);
}

void Game_10_TGE::ShowEffect() {
    if (m_player_correct) {
        p_script_scale->ShowFire();
        Sound::PlayOnce(p_audio_dragonBreath, 0.5f);
        kamila->Fade("happy");
    } else {
        p_script_scale->ShowSmoke();
        Sound::PlayOnce(p_audio_dragonSmoke, 0.5f);
    }
}
