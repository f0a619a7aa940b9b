#pragma once
#include "engine/animation/character.h"
#include "framework/loops/training_game.h"
#include "framework/numbers/number_words.h"

/// Which of three cards shows as many points as the one above them? Right ones bring bamboo, and after each block the
/// panda behind the hedge comes to eat it.
class Game_12 : public TrainingGame {
public:
    Game_12() : TrainingGame({.music = 0.2f, .endsBetweenRounds = true}) {}

    Ref<boxClass> boxTop;
    std::vector<Ref<boxClass>> boxesBtm;  // from left to right
    bool IsRight(const boxClass& box) const { return box.p_value() == boxTop->p_value(); }

private:
    struct Quantities {  // one task
        int top;
        std::vector<int> bottom;
    };

    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void GenerateBlock();
    void ShowTop(int quantity);
    void ShowBottom(const std::vector<int>& quantities);
    void MarkBoxes();
    void MoveBoxesAway();
    void ReturnBoxes();
    Task ThrowBamboo();
    Task Reward();
    void MovePanda(float height);

    std::vector<Quantities> lstTasks;  // the rest of the block, the next one last
    int userClickedNumber = -1;        // none
    int correctCount = 0;              // in this block

    Ref<Character> TarnukAnimation;  // the panda
    Ref<NumToStringAndAudioNew> counting;
    std::shared_ptr<const SoundClip> cSound, bambooWoosh, tarnukEat;

    SCENE_VALUES(Game_12, TrainingGame, TarnukAnimation, counting, cSound, bambooWoosh, tarnukEat)
};
