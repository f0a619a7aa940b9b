#pragma once
#include "app/scenes/scene_restart.h"
#include "assessment/coin_hunt/coin_hunt_result.h"
#include "assessment/coin_hunt/coin_hunt_tasks.h"
#include "assessment/coin_hunt/coin_hunt_view.h"
#include "backend/results/game_summaries.h"
#include "engine/data/mixed_value.h"

/// Scene "Lerntest2", the coin hunt in Mulli's mine: 90 seconds each of additions, subtractions, and rows of numbers
/// that do or don't ascend. A right answer wins the bonus, a wrong one loses it, and the bonus shrinks while the child
/// thinks.
///
///     Welcome ── Tutorial ── TutorialZahlenreihen ── LernTest ── End ── a new badge
///                   └─────────────┴───── skip ─────────┘
class LerntestNeu : public Component, public SceneRestart {
public:
    using Generator = assessment::coin_hunt::LerntestNumberGenerator;

    void OnNumberDown(int digit);
    void OnYesNoDown(bool yes);
    void OnSkipButton();

    bool IsWaitingForAnswer() const { return !inputDone; }
    const Generator& Tasks() const { return lng; }

    std::string SetupRound(Generator::RoundType kind);  // shows a new task, and tells it
    void SetBonusCoinsAndTimeBar(double seconds);       // since the task came
    bool CheckResult() const;
    int AddCoins(bool correct);  // tells the bonus, below 0 for a wrong answer

    void SaveRoundData(const std::string& calculation, const std::string& answer, int reactionTime,
                       bool answerWasCorrect, int coinsEarned);
    void DataSave();

private:
    void Created() override;
    void Started() override;
    void EveryFrame() override;
    bool MayRestart() const override { return !isCredited; }

    Task Welcome();
    Task Tutorial();
    Task TutorialZahlenreihen();
    Task ShowTheKey();
    Task Explain(std::string clip);
    Task Mark();  // until the voice reaches the next one, or its end
    TaskOf<bool> WantsItAgain();

    Task LernTest();
    Task Round(Generator::RoundType kind);
    Task End();

    Ref<SoundSource> bgmSource;

    Ref<LerntestUiController> ltuc;
    Ref<LerntestAuswertungsUi> lau;
    Generator lng;
    bool localizationTrigger = false;

    // ---- the task
    bool inputDone = true;  // also while there is none
    std::string answer;     // the digits, or "yes" or "no"
    bool userAnswerToRowOrder = false;
    int bonusCoins = 0;

    // ---- the whole hunt
    int totalAmount = 0;  // never below 0
    bool isCredited = false;
    NubbetMathSummaryData summary;  // counts the answers as they come
    std::vector<MixedRow> lerntest2_data;
    std::vector<int> timesOfCorrect, timesOfWrong;  // milliseconds

    SCENE_VALUES(LerntestNeu, Component, bgmSource, OnNumberDown, OnYesNoDown, OnSkipButton)
};
