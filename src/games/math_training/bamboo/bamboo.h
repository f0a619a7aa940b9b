#pragma once
#include "framework/loops/training_game.h"
#include "games/math_training/bamboo/bamboo_tasks.h"
#include "games/math_training/bamboo/bamboo_view.h"

/// Scene "Game_12". Which of three cards shows as many points as the one above them? Right ones bring bamboo, and after
/// each block the panda behind the hedge comes to eat it.
class Game_12 : public TrainingGame {
public:
    Game_12() : TrainingGame({.music = 0.2f, .endsBetweenRounds = true}) {}

    bool IsWaitingForAnswer() const { return !boxesBtm.empty() && boxesBtm[0]->p_clickable; }
    const std::vector<Ref<boxClass>>& Answers() const { return boxesBtm; }  // from left to right
    const boxClass& Target() const { return *boxTop; }
    bool IsRight(const boxClass& answer) const { return answer.p_value() == boxTop->p_value(); }

private:
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void GenerateBlock();
    void ShowTap();
    Task Reward();

    void ShowTop(int quantity);
    void ShowBottom(const std::vector<int>& quantities);
    void MarkBoxes();
    void MoveBoxesAway();
    void ReturnBoxes();

    std::deque<math_training::bamboo::Quantities> lstTasks;  // the rest of the block
    math_training::bamboo::Quantities task;
    int userClickedNumber = -1;  // none
    int correctCount = 0;        // in this block

    Ref<boxClass> boxTop;
    std::vector<Ref<boxClass>> boxesBtm;
    Ref<BambooView> view;
    std::shared_ptr<const SoundClip> cSound;  // of a tap

    SCENE_VALUES(Game_12, TrainingGame, view, cSound)
};
