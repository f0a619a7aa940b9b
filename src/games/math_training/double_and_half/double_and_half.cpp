/*
 * Runs the tutorial and the timed rounds of doubling and halving, with SpiritCamp doing all that
 * is seen. A round takes the next question, drawing a new block when none is left, deals the
 * cards, waits for a choice, marks it, reports it and clears the camp. Right answers are counted
 * over the block and turned into logs after its last task. Sounds with a delay run beside the
 * round, which stops both audio sources before it ends.
 */
#include "games/math_training/double_and_half/double_and_half.h"
#include "engine/assets/assets.h"
#include "engine/log.h"
#include "framework/exercises/answers.h"

COMPONENT(Game_13)

using namespace math_training::double_and_half;

// Seconds.
constexpr float cardsArrive = 1.3f, showsTap = 1, showsResult = 1.5f, cardsLeave = 1.5f, betweenTasks = 0.3f;
constexpr float fireAfter = 2, laughAfter = 2.5f;
// The 9 seconds cover 3 in which the wood slides in and 6 in which the spirit carries it off.
constexpr float showsWood = 9, spiritPasses = 6;

// ---- the tutorial

Task Game_13::TutorialSteps() {
    camp->IntroduceSpirits();
    co_await Mark();
    // Half of 4 is 2, the third card.
    co_await Demonstrate({4, true, {6, 5, 2}});
    camp->HideMarks();
    camp->TakeCardsAway({0.5f, 1}, {0.5f, 2});
    // The double of 4 is 8, the middle card. Dealing it also gives back the cards of the first
    // example.
    co_await Demonstrate({4, false, {7, 8, 5}});
}

Task Game_13::Demonstrate(Question example) {
    camp->ShowSpirits(example.divide);
    camp->ShowLabel(example.divide);
    co_await Mark();
    camp->Deal(example, SpiritCamp::CardSet::PairsAbove);
    camp->BringCards({0, 1.2f}, {1, 1.2f});
    co_await Mark();
    camp->MarkTop(true);
    camp->MarkAnswers(example.Right());
    co_await Mark();
}

void Game_13::ResetTutorialView() {
    camp->Clear();
    camp->HideSpirits();
}

// ---- the tasks

void Game_13::GenerateBlockNew() {
    // Kept for the whole block, so that clock, cards and time limit fit the questions drawn for
    // it, even if the block's level changes meanwhile.
    taskLevel = m_block->m_level();
    lstTasks = DrawBlock(LevelAt(taskLevel), m_block->m_blockSize);
}

Task Game_13::Round() {
    if (lstTasks.empty()) GenerateBlockNew();
    task = lstTasks.front();
    lstTasks.pop_front();
    gameUi->Clock_SetTimer(LevelAt(taskLevel).seconds);
    Ask();
    // The answers start after 0.3 seconds and rise for 1, so they stand still when the choice
    // begins.
    co_await Seconds(cardsArrive);

    Ref<boxClass> chosen = co_await Choice(Answers(), LevelAt(taskLevel).seconds);
    // Without a choice the response is -1, which no card carries, and the round counts as wrong.
    answerFromUser = chosen ? chosen->p_value() : -1;
    m_player_correct = chosen && IsRight(*chosen);
    ShowFaces(m_player_correct);
    camp->MarkTop(m_player_correct);
    camp->ShowCounters();
    // Without a tap there is neither its sound nor the pause, and the right answer is marked at
    // once.
    if (chosen) {
        ShowTap();
        co_await Seconds(showsTap);
    }
    camp->MarkAnswers(task.Right());
    if (m_player_correct) {
        AddCoin();
        playerCorrect++;
    }
    co_await Seconds(showsResult);

    camp->TakeCardsAway({0.2f, 0.8f}, {0.2f, 1});
    camp->StopSmoke();
    // Must be read before Clear gives the cards back, as Top needs a dealt card.
    bool hasDots = camp->Top().p_boxName().find("20") != std::string::npos;
    Report({
        {"stimulus", task.BoxTop},
        {"answer1", task.answers[0]},
        {"answer2", task.answers[1]},
        {"answer3", task.answers[2]},
        {"boxtype", hasDots ? "Punkte" : "Text"},
        {"calctype", task.divide ? "divi" : "multi"},
        {"response", answerFromUser},
    });
    co_await Seconds(cardsLeave);

    camp->HideLabel();
    if (lstTasks.empty()) {
        // Hands over the count and sets it to 0 for the next block in one step.
        camp->ShowWood(std::exchange(playerCorrect, 0), spiritPasses);
        Start(EatSounds());
        co_await Seconds(showsWood);
    } else {
        co_await Seconds(betweenTasks);
    }
    p_audio_source->Stop();
    p_audio_source2->Stop();
    camp->Clear();
}

void Game_13::Ask() {
    Log("{}, {}", fmt::join(task.answers, ", "), task.BoxTop);
    camp->ShowSpirits(task.divide);
    camp->ShowLabel(task.divide);
    camp->Deal(task, DrawCardSet());
    camp->BringCards({0, 1}, {0.3f, 1});
    p_audio_source->Play(task.divide ? fluteDown : fluteUp);
    After(fireAfter, [this] { p_audio_source2->Play(task.divide ? fire02 : fire01); });
}

/// The double is the one whose dots lie in pairs.
SpiritCamp::CardSet Game_13::DrawCardSet() const {
    Shown shown = LevelAt(taskLevel).shown;
    // With Either, one draw in two gives digits, and the rest go on to the dots.
    if (shown == Shown::Digits || (shown == Shown::Either && Random().Index(2))) return SpiritCamp::CardSet::Digits;
    // When halving, the card above is the double. When doubling, all three answers lie in pairs,
    // so the dots do not give away the right one.
    return task.divide ? SpiritCamp::CardSet::PairsAbove : SpiritCamp::CardSet::PairsBelow;
}

void Game_13::ShowTap() {
    p_audio_source->Play(m_player_correct ? volcano : cSound);
    if (!m_player_correct) return;
    camp->Cheer();
    // The laugh falls together with the cards' leaving, after 1 + 1.5 seconds.
    After(laughAfter, [this] { p_audio_source2->Play(laugh); });
}

void Game_13::CheckForCoachingTrigger() {
    // SendCommonTriggers stands first so that it runs after every answer; the second test only
    // decides about the extra trigger.
    if (SendCommonTriggers() && answerFromUser == NearestWrong(task.answers, task.Right()))
        TxCoachingManager::SendTrigger(Trigger::ga01_close);
}

Task Game_13::EatSounds() {
    co_await Seconds(2.5f);
    // Played apart from the two audio sources, so their Stop at the end of the round does not
    // concern it.
    Sound::PlayOnce(eat);
    co_await Seconds(eat->length + 0.5f);
    Sound::PlayOnce(laugh);
}
