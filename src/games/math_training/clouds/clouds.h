#pragma once
#include "framework/buttons/tobix_button.h"
#include "framework/loops/training_game.h"
#include "games/math_training/clouds/clouds_tasks.h"
#include "games/math_training/clouds/clouds_view.h"

/// Scene "Game_5_NB1". One cloud after the other flashes. Is it the same as N flashes before? N is the level, and the
/// sun shows it. After a mistake the last N flashes are seen again, without questions.
class Game_5_NB1 : public TrainingGame {
public:
    Game_5_NB1() : TrainingGame({.music = 0.2f, .beginsAfter = 3, .nextRoundAfter = 1, .completesTweens = false}) {}

    bool IsWaitingForAnswer() const {
        return pScriptTobixButtonYes->TakesClick() && pScriptTobixButtonNo->TakesClick();
    }
    bool IsTarget() const { return m_cloudsPlayed.back() == NBack(); }  // of an open question
    Object& ButtonFor(bool yes) const { return (yes ? pScriptTobixButtonYes : pScriptTobixButtonNo)->object(); }

private:
    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;

    Task Demonstrate(int cloud, int n, float seconds, std::optional<bool> answer = {});
    static void PauseVoice(float seconds);

    void GenerateBlock();
    int GetBlockData(int position);
    Task BringClouds();
    Task FlashUntilQuestion();
    Task Ask();
    void ReadKeys();
    void EnableButtons(bool enabled);
    void SaveRow();
    int NBack() const { return m_cloudsPlayed.rbegin()[m_targetNum]; }

    math_training::clouds::Block m_currentClouds, m_lastClouds;
    int m_cloudsIndex = 0;            // of the next flash; below 0 it lies in the block before
    std::vector<int> m_cloudsPlayed;  // since the last mistake, the newest last
    int m_targetNum = 0;              // N; none before the first round
    std::optional<bool> saidYes;
    enum class RoundStatus { First, AfterRight, AfterWrong } m_roundStatus = RoundStatus::First;

    Ref<CloudsView> view;
    Ref<Sun> p_script_sun;
    Ref<tobixButton> pScriptTobixButtonYes, pScriptTobixButtonNo;
    std::shared_ptr<const SoundClip> p_audio_dubistdran;

    SCENE_VALUES(Game_5_NB1, TrainingGame, view, p_script_sun, pScriptTobixButtonYes, pScriptTobixButtonNo,
                 p_audio_dubistdran)
};
