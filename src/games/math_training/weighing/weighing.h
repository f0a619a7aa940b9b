#pragma once
#include "engine/animation/character.h"
#include "framework/loops/training_game.h"
#include "games/math_training/weighing/weighing_view.h"

/// Scene "Game_10_TGE". A card lies on the left bowl of Kamila's balance. The child taps cards in the tray, which go
/// onto the right one, until that holds as much, or more.
class Game_10_TGE : public TrainingGame {
public:
    Game_10_TGE() : TrainingGame({.music = 0.3f, .nextRoundAfter = 2}) {}

    bool IsWaitingForAnswer() const { return gameUi->p_script_clock->m_active; }
    const math_training::weighing::Weighing& CurrentTask() const { return task; }
    const std::vector<Ref<boxClass>>& Answers() const { return m_answerBoxes; }  // in the order of the task's

private:
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void ShowTask();
    Task LetChildChoose();
    void UserClickedAnswerBox(boxClass& card, const MyEventArgs& args);
    int ChosenSum() const;
    void Judge();
    void ReportTask();
    void ShowEffect();

    std::deque<math_training::weighing::Weighing> m_rounds;  // the rest of the block
    math_training::weighing::Weighing task;
    Ref<boxClass> m_targetBox;
    std::vector<Ref<boxClass>> m_answerBoxes;
    std::vector<int> chosen;  // values on the right bowl, as they were tapped

    Ref<Scale> p_script_scale;
    Ref<WeighingView> view;
    Ref<Character> kamila;
    std::shared_ptr<const SoundClip> p_audio_dragonBreath, p_audio_dragonSmoke, p_audio_boxImpact;

    SCENE_VALUES(Game_10_TGE, TrainingGame, p_script_scale, view, kamila, p_audio_dragonBreath, p_audio_dragonSmoke,
                 p_audio_boxImpact)
};
