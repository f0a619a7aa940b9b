/*
 * Runs a quiz with four shells: a pool supplies the questions of a level, the view shows one with
 * shuffled answers, and a tap or the clock ends the wait. chooseQuestion fills question and
 * answers, which RightShell, the tap handler and the report read, so it has to run before them.
 * Round raises userMayClick, and the first tap or TimeOut lowers it; both set the verdict that
 * ReportAnswer saves.
 */
#include "games/math_training/oracle/oracle.h"
#include "app/sound/voice.h"
#include "engine/log.h"
#include "engine/random.h"
#include <algorithm>

COMPONENT(Game_19)

using namespace math_training::oracle;

// Seconds.
constexpr float beforeAnswer = 2, answerTime = 90, shellsMoveAfter = 3, showsResult = 5, leaves = 1, rests = 1;

void Game_19::Begin() {
    std::ranges::sort(levelings);
    view->Clear();
    view->Tapped.Add(this, &Game_19::HandleUserClicked);
    oracleAnim->Play("Idle");
    gameUi->SkipTutorial.Add(this, [this] {
        p_audio_source->Stop();
        LocalizationManager::StopAll();
        view->Clear();
    });
}

Task Game_19::TutorialSteps() {
    co_await Mark();
    chooseQuestion();
    view->LowerQuestion(3);
    co_await Mark();
    view->RaiseShells(1.5f, 0);
    co_await Mark();
    view->ShowBorders(RightShell());
    view->Reveal(RightShell(), 1);
    p_audio_source->Play(crab);
    co_await Mark();
    view->Leave(3, 1);
    Start(ClearWhenPlayed());
}

Task Game_19::ClearWhenPlayed() {
    Ref<TutorialBox> box = &InScene("TutorialBox").Need<TutorialBox>();
    co_await NextFrame();  // until then it has the answer to the tutorial before
    co_await Until([&] { return box->p_tutorialstatus == 1; });
    view->Clear();
    // No counter from 0 up equals -1, so the next chooseQuestion forgets the questions asked so
    // far.
    _currentBlock = -1;
}

// ---- the questions

void Game_19::GenerateBlock() {
    taskLevel = m_block->m_level();
    _currentBlock = m_block->m_blockCounter;
    pool.Load(taskLevel < std::ssize(levelings) ? LoadQuestions(levelings[taskLevel]) : std::vector<Question>{});
    gameUi->Clock_StopTimer();
}

/// A new level counts from the next question on, not from the next block.
void Game_19::chooseQuestion() {
    if (m_block->m_blockCounter != _currentBlock) pool.ForgetBlock();
    // Draw needs a question to be left, so an empty pool is refilled first; a changed level
    // replaces even a full one.
    if (pool.Left() == 0 || m_block->m_level() != taskLevel) GenerateBlock();
    Log("Available questions: {}", pool.Left());
    question = pool.Draw();
    answers = question.answers;
    // Only the copy is shuffled: question.answers[0] stays the right one, and RightShell looks for
    // its text here.
    Random().Shuffle(answers);
    view->Write(question.text, answers);
}

int Game_19::RightShell() const { return int(std::ranges::find(answers, question.answers[0]) - answers.begin()); }

Task Game_19::Round() {
    oracleAnim->Play("Idle");
    co_await NextFrame();
    TxCoachingManager::NextRound();
    chooseQuestion();
    view->LowerQuestion(2);
    view->RaiseShells(2, 1);
    p_audio_source2->Play(oskar);
    co_await Seconds(beforeAnswer);

    userMayClick = true;
    view->Block(false);
    StartClock(answerTime);
    co_await AnswerOrTimeUpClockGoesOn([this] { return !userMayClick; });
    // If the flag is still raised here, the time ran out without a tap.
    if (userMayClick) TimeOut();
    view->Block(true);
    view->ShowBorders(RightShell());
    ReportAnswer();
    // After a right tap the shell waits 3 seconds and rises for 2, so it arrives as these 5 end;
    // the others need 3 + 3, and Leave cuts them short.
    co_await Seconds(showsResult);

    oracleAnim->Play("Idle2");
    view->Leave(1.5f, 0);
    co_await Seconds(leaves);
    view->Clear();
    co_await Seconds(rests);
    gameUi->Clock_StopTimer();
}

void Game_19::HandleUserClicked(int shell) {
    if (!std::exchange(userMayClick, false)) return;
    _response = answers[shell];
    m_player_correct = _response == question.answers[0];
    view->Reveal(m_player_correct ? std::optional(shell) : std::nullopt, shellsMoveAfter);
    p_audio_source->Play(m_player_correct ? crab : wood);
    oracleAnim->Play(m_player_correct ? "Idle_happy" : "Idle_sad");
    ShowVerdict();
}

void Game_19::TimeOut() {
    TxCoachingManager::SendTrigger(Trigger::ga02_3xNoAnswer);
    // Without these resets the round would be saved with the verdict and response of the one
    // before.
    userMayClick = m_player_correct = false;
    _response.clear();
    ShowVerdict();
}

void Game_19::ReportAnswer() {
    DataSave({
        {"text", question.text},
        {"type", question.type},
        {"correct_answer", question.answers[0]},
        {"answer_1", answers[0]},
        {"answer_2", answers[1]},
        {"answer_3", answers[2]},
        {"answer_4", answers[3]},
        {"response", _response},
    });
    AddRound();
    if (!m_player_correct) TxCoachingManager::SendTrigger(Trigger::tutorial_All_Wrong);
}
