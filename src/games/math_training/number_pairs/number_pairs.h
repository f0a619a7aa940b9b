#pragma once
#include "framework/loops/training_game.h"
#include "games/math_training/number_pairs/kitchen.h"
#include "games/math_training/number_pairs/number_pairs_tasks.h"
#include "games/math_training/number_pairs/tube.h"

/// What the two builds of game 9 share. A tube slides in, partly filled: which of nine others fills it up to the
/// target? The children play `Game_9_ZFR`.
class NumberPairs : public TrainingGame {
public:
    bool IsWaitingForAnswer() const { return m_userCanClick; }
    int Missing() const { return target - number; }
    virtual Tube& ChoiceOf(int number) const = 0;

protected:
    NumberPairs(const Frame& frame, int variantCounter) : TrainingGame(frame), blocks(variantCounter) {}

    // ---- what each build does in its own way
    enum class Lesson { First, Again, Smaller };     // the tutorial's three examples
    virtual void PrepareExample(Lesson lesson) = 0;  // dots or potions, and the choices
    virtual void ShowNextBox(int holds, float seconds) = 0;
    virtual void Pour(int choice) = 0;  // into the present tube

    void SetTargetNumber(int sum);
    void SlideIn(Tube& tube, float width, float seconds);  // from the left, to where it stands
    /// Until `Choose` or the end of the time; then `m_chosenNumber` is -1. Judges the answer.
    Task TakeAnswer();
    bool Choose(int choice);  // tells whether it counts
    void SaveTask(bool inDigits);

    math_training::number_pairs::Blocks blocks;
    int target = 10, number = 0;  // of the present task
    int m_chosenNumber = -1;
    Ref<PotionKitchen> kitchen;

private:
    Task TutorialSteps() final;
    void PointAtChoice(int choice);

    bool m_userCanClick = false;
    std::shared_ptr<const SoundClip> p_audio_slide, p_audio_ClickSound;

    SCENE_VALUES(NumberPairs, TrainingGame, kitchen, p_audio_slide, p_audio_ClickSound)
};
