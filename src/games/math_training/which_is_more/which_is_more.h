#pragma once
#include "engine/animation/particles.h"
#include "framework/loops/training_game.h"
#include "games/math_training/shared/balance.h"
#include <deque>

/// Two cards with numbers, points or calculations: the child taps the greater one, then both fall onto a balance.
class Game_3_MVA : public TrainingGame {
public:
    Game_3_MVA() : TrainingGame({.music = 1, .nextRoundAfter = 1}) {}

private:
    struct Card {
        std::string kind;  // its template
        int value;
        std::string text;
    };

    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void GenerateRandomBlock();
    Ref<boxClass> ShowCard(const Card& shown, float x);
    void DropCards();  // into the bowls
    void ReturnCards();

    std::deque<std::pair<Card, Card>> m_rounds;  // the rest of the block, left and right
    Ref<boxClass> left, right;

    Ref<Scale> p_script_scale;
    Ref<Object> question;  // asks again when the child hesitates in the tutorial
    Ref<Object> dragon;    // watches
    Ref<Particles> birds;  // fly until the first task
    std::shared_ptr<const SoundClip> p_audio_impact, p_audio_dragonBreath, p_audio_dragonSmoke, p_audio_clickBox;

    SCENE_VALUES(Game_3_MVA, TrainingGame, p_script_scale, question, dragon, birds, p_audio_impact,
                 p_audio_dragonBreath, p_audio_dragonSmoke, p_audio_clickBox)
};
