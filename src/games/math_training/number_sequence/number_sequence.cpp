/*
 * Plays rounds in which one of three falling boxes has to fill the gap in a row of numbers. Round
 * takes the first task of the block, drawing a new block when none is left, and hands it to the
 * view. After the choice or the time-out it shows the verdict, reports the round and clears the
 * bridge. zielzahl, answers and dieseBox carry the round's state over to ShowAnswer and the
 * coaching triggers.
 */
#include "games/math_training/number_sequence/number_sequence.h"
#include "app/settings/build_settings.h"
#include "engine/log.h"
#include "framework/exercises/answers.h"

COMPONENT(Game_16)

using namespace math_training::number_sequence;

// Seconds.
constexpr float answersFall = 1.2f, thudAfter = 1.1f, beforeAnswer = 2;
// stoneFlies outlasts the flight in FillGap, which takes 0.2 + 2 = 2.2 seconds.
constexpr float stoneFlies = 2.3f, grindsAfter = 1.5f, showsMistake = 2, showsRow = 1;
constexpr float tooFast = 1.1f;

void Game_16::Begin() {
    view->Clear();
    gameUi->SkipTutorial.Add(this, [this] { butterfly->Show(); });
}

Task Game_16::TutorialSteps() {
    butterfly->Show();
    co_await Mark();
    butterfly->Hide();
    // The example's correctNum stays 0, so MarkAnswers is given the 3 directly further down.
    view->Show({{1, 2, g16Task::missing, 4}}, {6, 5, 3}, 2);
    for (int stone = 0; stone < 4; stone++) {
        co_await Mark();
        view->PulseStone(stone);
    }
    co_await Mark();
    view->PulseAnswers();
    co_await Mark();
    view->MarkAnswers(3);
    co_await Mark();
    co_await Mark();
}

// ---- the tasks

void Game_16::GenerateBlock() {
    taskLevel = m_block->m_level();
    tasks = DrawBlock(LevelAt(taskLevel), m_block->m_blockSize);
    if (!VelmorSettings::IsDebugBuild()) return;
    for (const g16Task& task : tasks) Log("Task: {}", fmt::join(task.numbers, " "));
}

Task Game_16::Round() {
    if (tasks.empty()) GenerateBlock();
    zielzahl = tasks.front().correctNum;
    answers = DrawAnswers(tasks.front());
    view->Show(tasks.front(), answers, answersFall);
    tasks.erase(tasks.begin());
    p_audio_source->Play(hammerTime);
    After(thudAfter, [this] { p_audio_source->Play(stoneDrop); });
    // The boxes land after 1.2 seconds, so they are at rest before an answer is taken.
    co_await Seconds(beforeAnswer);

    dieseBox = co_await Choice(Answers(), LevelAt(taskLevel).time);
    // Without a tap dieseBox is empty, which counts as wrong and is reported as -1.
    m_player_correct = dieseBox && IsRight(*dieseBox);
    ShowAnswer();
    Report({
        {"stimulus1", view->ValueOf(0)},
        {"stimulus2", view->ValueOf(1)},
        {"stimulus3", view->ValueOf(2)},
        {"stimulus4", view->ValueOf(3)},
        {"answer1", answers[0]},
        {"answer2", answers[1]},
        {"answer3", answers[2]},
        {"response", dieseBox ? dieseBox->p_value() : -1},
    });
    co_await Seconds(m_player_correct ? stoneFlies : showsMistake);
    co_await Seconds(showsRow);
    view->Clear();
}

void Game_16::ShowAnswer() {
    view->MarkAnswers(zielzahl);
    ShowVerdict();
    if (m_player_correct) {
        view->FillGap(*dieseBox);
        After(grindsAfter, [this] { p_audio_source->Play(stoneDrag); });
    } else {
        if (dieseBox) view->Refuse(*dieseBox);
        p_audio_source->Play(stoneBreak);
    }
}

/// Unlike in other games, a time-out tells nothing else, not even on the first levels.
void Game_16::CheckForCoachingTrigger() {
    TxCoachingManager::NextRound();
    if (m_player_correct) return;
    // Returning here keeps a time-out from reaching the checks below, which need a tapped box.
    // Those checks do not exclude each other, so one wrong answer can send several triggers.
    if (gameUi->p_clock_timeisup()) return TxCoachingManager::SendTrigger(Trigger::ga02_3xNoAnswer);
    if (IsOnFirstLevels()) TxCoachingManager::SendTrigger(Trigger::tutorial_All_Wrong);
    if (WasFasterThan(tooFast)) TxCoachingManager::SendTrigger(Trigger::ga03_TooFast);
    if (dieseBox->p_value() == NearestWrong(answers, zielzahl)) TxCoachingManager::SendTrigger(Trigger::ga01_close);
    TxCoachingManager::SendTrigger(Trigger::i5_Game_16_WrongAnswer);
}
