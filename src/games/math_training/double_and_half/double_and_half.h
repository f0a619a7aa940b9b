#pragma once
#include "framework/loops/training_game.h"
#include "games/math_training/double_and_half/camp.h"

/// Scene "Game_13". Which of three cards is the double of the one above, or its half? Each right answer is a log, and
/// after a block a flame spirit fetches them.
class Game_13 : public TrainingGame {
public:
    Game_13() : TrainingGame({.music = 0.3f, .nextRoundAfter = 0.2f, .helpsBeforeEnd = true}) {}

    bool IsWaitingForAnswer() const { return !Answers().empty() && Answers()[0]->p_clickable; }
    const std::vector<Ref<boxClass>>& Answers() const { return camp->Answers(); }  // from left to right
    bool IsRight(const boxClass& answer) const { return answer.p_value() == task.Right(); }

private:
    using Question = math_training::double_and_half::Question;

    Task TutorialSteps() override;
    Task Demonstrate(Question example);
    void ResetTutorialView() override;

    void GenerateBlockNew();
    Task Round() override;
    void Ask();
    SpiritCamp::CardSet DrawCardSet() const;
    void ShowTap();
    void CheckForCoachingTrigger() override;
    Task EatSounds();

    std::deque<Question> lstTasks;  // the rest of the block
    Question task{};
    int answerFromUser = -1;  // none
    int playerCorrect = 0;    // in this block

    Ref<SpiritCamp> camp;
    Ref<SoundSource> p_audio_source, p_audio_source2;
    std::shared_ptr<const SoundClip> fluteUp, fire01;    // of a doubling task
    std::shared_ptr<const SoundClip> fluteDown, fire02;  // of a halving task
    std::shared_ptr<const SoundClip> cSound, volcano, laugh, eat;

    SCENE_VALUES(Game_13, TrainingGame, camp, p_audio_source, p_audio_source2, fluteUp, fire01, fluteDown, fire02,
                 cSound, volcano, laugh, eat)
};
