#pragma once
#include "engine/animation/particles.h"
#include "framework/loops/training_game.h"
#include "games/math_training/shared/balance.h"
#include "games/math_training/which_is_more/which_is_more_tasks.h"

/// Scene "Game_3_MVA". Two cards with numbers, points or calculations: the child taps the greater one, then both fall
/// onto a balance.
class Game_3_MVA : public TrainingGame {
public:
    Game_3_MVA()
        : TrainingGame({.music = 1, .nextRoundAfter = 2.5f, .comfortLevelling = true, .firstTapCounts = false}) {}

    bool IsWaitingForAnswer() const { return right && right->p_clickable; }
    Ref<boxClass> Greater() const { return left->p_value() > right->p_value() ? left : right; }
    Ref<boxClass> Smaller() const { return Greater() == left ? right : left; }

private:
    using Card = math_training::which_is_more::Card;

    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void GenerateRandomBlock();
    void ShowOutcome(bool inTime);
    Ref<boxClass> ShowCard(const Card& shown, float x);
    void DropCards(float seconds);  // into the bowls
    Task ClearTable();
    void ReturnCards();

    std::deque<math_training::which_is_more::Pair> m_rounds;  // the rest of the block
    Ref<boxClass> left, right;

    Ref<Scale> p_script_scale;
    Ref<Object> question;  // asks again when the child hesitates in the tutorial
    Ref<Object> dragon;    // watches
    Ref<Particles> birds;  // fly until the first task
    std::shared_ptr<const SoundClip> p_audio_impact, p_audio_dragonBreath, p_audio_dragonSmoke, p_audio_clickBox;

    SCENE_VALUES(Game_3_MVA, TrainingGame, p_script_scale, question, dragon, birds, p_audio_impact,
                 p_audio_dragonBreath, p_audio_dragonSmoke, p_audio_clickBox)
};
