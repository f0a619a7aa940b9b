#pragma once
#include "games/math_training/dictation/dictation_tasks.h"
#include "games/math_training/dictation/dictation_view.h"
#include "games/math_training/shared/typing_game.h"

/// Scene "Game_15". A sleepy door in the temple says a number, once, and opens when the child has typed it. It trains
/// the numbers that German speaks in another order than they are written.
class Game_15 : public TypingGame {
public:
    Game_15() : TypingGame({.music = 0.1f, .helpsBeforeEnd = true}, 1) {}

private:
    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;

    void GenerateBlock();
    Task Round() override;
    void Present(const math_training::dictation::game15Levelling& level);
    void OnDigit(int place, int digit) override;
    void CheckForCoachingTrigger() override;

    std::vector<int> tasks;  // the rest of the block

    Ref<DictationView> view;
    Ref<NumToStringAndAudioNew> numberMachine2;
    Ref<boxClass> inputBox;  // shows the right number in the end
    Ref<boxClass> wordBox;   // shows it from the beginning, where a level wants that
    Ref<Object> keys;        // the keyboard, held by its middle
    Ref<Object> lampglow;    // until there is a task

    SCENE_VALUES(Game_15, TypingGame, view, numberMachine2, inputBox, wordBox, keys, lampglow)
};
