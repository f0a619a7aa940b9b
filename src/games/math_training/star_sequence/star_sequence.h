#pragma once
#include "framework/loops/training_game.h"
#include "games/math_training/star_sequence/star_field.h"

/// Scene "Game_4_COR". Stars light up one after the other, and the child taps them in the same order, or backwards
/// while the reverse sign is there.
class Game_4_COR : public TrainingGame {
public:
    Game_4_COR() : TrainingGame({.music = 0.05f, .beginsAfter = 3, .nextRoundAfter = 2}) {}

    /// The places of this task in the order in which they are to be tapped.
    const std::vector<int>& RightTaps() const { return rightTaps; }
    const Starfield& Field() const { return *p_script_starfield; }

private:
    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;

    Task Demonstrate(std::vector<int> stars, std::vector<int> taps);
    void Turn(bool reverse, float volume);
    void Tapped(int position);
    void ReportTask();

    std::vector<int> m_reversePositions;  // tasks of this block that are played backwards, from 0
    std::vector<int> m_starPositions;     // as they light up
    std::vector<int> rightTaps, m_clickedPositions;
    Ref<Starfield> p_script_starfield;
    Ref<Object> tutStars;  // twinkle until the field is there
    std::shared_ptr<const SoundClip> p_audio_reverseChange;

    SCENE_VALUES(Game_4_COR, TrainingGame, p_script_starfield, tutStars, p_audio_reverseChange)
};
