/*
 * Runs a game from its story to its last task in one coroutine: take a task, show it, wait for the
 * answer or the clock, judge, give feedback, record, clear away. The rules of each kind of game
 * come in through the virtuals called at these steps. Two flags guard the input: `inputIsOpen`
 * lasts until the wait has ended, `userInputEnabled` falls as soon as the answer is complete. Both
 * are closed before each task, so nothing left over counts as its answer.
 */
#include "framework/loops/game_loop.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"
#include "engine/clock.h"

void GameLoop::Prepare() {
    gameUi->p_show_timer_bar(gameUsesTaskTimer);
    TxGameManager::PlayMusic(TxResource::Load<SoundClip>(Sounds() + "ambient/" + Scenes::ActiveName(), true), true,
                             0.2f);
}

static Task Silence() {
    co_await Until([] { return !LocalizationManager::IsPlayingOrPaused(); });
}

Task GameLoop::Introduce() {
    co_await Seconds(2);
    gameUi->skipBTN->Show();
    if (Speak(VoiceOf("_story"))) co_await Silence();
}

Task GameLoop::PostTutorialSteps() { co_await Silence(); }

Task GameLoop::ShortTutorial() {
    co_await TutorialAgain();
    co_await BeginTasks();
}

Task GameLoop::TutorialAgain() {
    if (!tobixTut) {
        tobixTut = &InScene("tobix_Tut").Need<TutorialInstruction>();
        tobixTut->Checked.Add(this, [this] { instructionChecked.Set(); });
    }
    gameUi->TutorialActive = true;
    // Cleared before the instruction starts, not after: a confirmation given while
    // `StartInstruction` still runs then counts, and one from an earlier explanation does not.
    instructionChecked.Clear();
    co_await tobixTut->StartInstruction();
    co_await instructionChecked;
    tobixTut->object().Hide();
    co_await Game::TutorialAgain();
}

Task GameLoop::BeginTasks() {
    if (tobixTut) tobixTut->object().Hide();  // he may have been skipped
    gameUi->TutorialActive = false;
    CloseInput();  // a skipped tutorial may have waited for it
    if (!usePostTutorial) co_return;
    co_await NextFrame();
    if (Speak(VoiceOf("_posttutorial"))) co_await PostTutorialSteps();
    LocalizationManager::Stop();
}

Task GameLoop::Play() {
    co_await BeginTasks();
    for (; !endOfTraining; co_await NextFrame()) {
        CloseInput();
        TakeTask();
        co_await ShowTask();
        BeginAnswer();
        if (gameUsesTaskTimer) {
            gameUi->Clock_SetTimer(taskTime);
            gameUi->Clock_StartTimer();
        }
        co_await WaitForUserInput(true);
        if (gameUsesTaskTimer) gameUi->Clock_StopTimer();
        Judge();
        co_await ShowFeedback();
        Record();
        UpdateDebugControl();
        co_await ResetTaskView();
        co_await EndTask();
    }
}

void GameLoop::OpenInput() {
    if (!std::exchange(inputIsOpen, true)) openedAt = Scenes::Seconds();
    userInputEnabled = true;
}

Task GameLoop::WaitForUserInput(bool checkForTimeIsUp) {
    // A game may have opened it in `ShowTask`. Opening again would raise `userInputEnabled` and
    // lose an answer that has already come.
    if (!inputIsOpen) OpenInput();
    co_await NextFrame();
    co_await Until([=, this] { return !userInputEnabled || (checkForTimeIsUp && gameUi->p_clock_timeisup()); });
    answeredAt = Scenes::Seconds();
    CloseInput();
}

// Without the task clock, an input opened at 12 s and answered at 13.5 s gives 1500.
int GameLoop::ResponseTime() const {
    return gameUsesTaskTimer ? gameUi->Clock_GetTimeTakenInMs() : Clock::Milliseconds(answeredAt - openedAt);
}

void GameLoop::DataSave(int level, bool accurate, float elapsedMilliseconds) {
    Cells row{{"level", level + 1},
              {"response_time", ResponseTime()},
              {"accurate", accurate},
              {"elapsed_training_time", elapsedMilliseconds}};
    for (Cell& cell : AddCustomDataForDataSave()) row.push_back(std::move(cell));
    TxGameManager::instance().txDataSave.AddTask(row);
}
