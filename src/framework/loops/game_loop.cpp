#include "framework/loops/game_loop.h"
#include "app/resources/resource.h"
#include "app/sound/voice.h"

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

Task GameLoop::BeginTasks() {
    gameUi->TutorialActive = false;
    userInputEnabled = false;  // a skipped tutorial may have waited for it
    if (!usePostTutorial) co_return;
    co_await NextFrame();
    if (Speak(VoiceOf("_posttutorial"))) co_await PostTutorialSteps();
    LocalizationManager::Stop();
}

Task GameLoop::Play() {
    co_await BeginTasks();
    for (; !endOfTraining; co_await NextFrame()) {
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

Task GameLoop::WaitForUserInput(bool checkForTimeIsUp) {
    userInputEnabled = true;
    co_await NextFrame();
    co_await Until([=, this] { return !userInputEnabled || (checkForTimeIsUp && gameUi->p_clock_timeisup()); });
    userInputEnabled = false;
}

void GameLoop::DataSave(int level, bool accurate, float elapsedMilliseconds) {
    Cells row{{"level", level + 1},
              {"response_time", gameUi->Clock_GetTimeTakenInMs()},
              {"accurate", accurate},
              {"elapsed_training_time", elapsedMilliseconds}};
    for (Cell& cell : AddCustomDataForDataSave()) row.push_back(std::move(cell));
    TxGameManager::instance().txDataSave.AddTask(row);
}
