#pragma once
#include "engine/animation/character.h"
#include "framework/loops/training_game.h"
#include "games/math_training/dragon_boat/boat.h"
#include "games/math_training/dragon_boat/dragon_boat_tasks.h"

/// Scene "Game_7_MVE". Dragon boats bring an addition or a subtraction into Captain Pelle's harbour, and the child taps
/// its result on a scroll. Then the dragons breathe fire, or only smoke, and sail on.
class Game_7_MVE : public TrainingGame {
public:
    Game_7_MVE() : TrainingGame({.music = 0.8f, .nextRoundAfter = 2.5f, .completesTweens = false}) {}

    bool IsWaitingForAnswer() const { return gameUi->p_script_clock->m_active; }
    const std::vector<Ref<boxClass>>& Answers() const { return m_boxes_answer; }  // from right to left
    bool IsRight(const boxClass& answer) const { return answer.p_value() == task.Result(); }

private:
    void Begin() override { scrollStartPos = p_sprite_scroll->Position(); }
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void BC_UserClicked(boxClass& card, const MyEventArgs& args);
    void ReportTask();
    void SendBoatOff();

    void LoadBoat(const math_training::dragon_boat::Level& level);
    void LayAnswers(const char* kind);
    void MarkAnswers();
    void ReturnAnswers();
    void MoveScroll(float height, const TweenOptions& how);

    math_training::dragon_boat::Generator generator;
    math_training::dragon_boat::Cargo task;
    int m_playerChosenNumber = 0;  // none
    bool alreadyClicked = false;   // since the clock was last started

    std::vector<Ref<boxClass>> m_boxes_calc, m_boxes_answer;  // in a subtraction, the first two stay out of view
    Ref<boxClass> subtraction_box;                            // and this one is on the boat
    Vec3 scrollStartPos;

    Ref<boatController> p_boatController;
    Ref<Object> p_sprite_scroll;
    Ref<Text> p_txt_calculation;
    Ref<Character> captain;
    std::shared_ptr<const SoundClip> p_audio_paper, p_audio_carddlick;

    SCENE_VALUES(Game_7_MVE, TrainingGame, p_boatController, p_sprite_scroll, p_txt_calculation, captain, p_audio_paper,
                 p_audio_carddlick)
};
