#pragma once
#include "framework/loops/training_game.h"
#include "games/math_training/number_sequence/number_sequence_view.h"

/// Scene "Game_16". Four stones of Bramm's bridge carry a row of numbers that rises or falls in even steps. One is
/// missing: which of three others fills the gap?
class Game_16 : public TrainingGame {
public:
    Game_16() : TrainingGame({.music = 0.2f, .nextRoundAfter = 0.5f, .helpsBeforeEnd = true}) { isSkippable = false; }

    bool IsWaitingForAnswer() const { return Answers()[0]->p_clickable; }
    const std::vector<Ref<boxClass>>& Answers() const { return view->Answers(); }  // from left to right
    bool IsRight(const boxClass& answer) const { return answer.p_value() == zielzahl; }

private:
    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override { view->Clear(); }

    void GenerateBlock();
    Task Round() override;
    void ShowAnswer();
    void CheckForCoachingTrigger() override;

    std::vector<math_training::number_sequence::g16Task> tasks;  // the rest of the block
    int zielzahl = 0;                                            // the missing number
    std::vector<int> answers;
    Ref<boxClass> dieseBox;  // the one that was tapped, if any

    Ref<BridgeView> view;
    Ref<Object> butterfly;
    Ref<SoundSource> p_audio_source;
    std::shared_ptr<const SoundClip> hammerTime, stoneDrop, stoneDrag, stoneBreak;

    SCENE_VALUES(Game_16, TrainingGame, view, butterfly, p_audio_source, hammerTime, stoneDrop, stoneDrag, stoneBreak)
};
