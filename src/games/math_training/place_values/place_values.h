#pragma once
#include "games/math_training/place_values/place_values_view.h"
#include "games/math_training/shared/typing_game.h"

/// Scene "Game_14". Blocks of a thousand, a hundred, ten and one lie in trays on Kamila's counter, and the child types
/// the number that they show. They are gone with its first digit.
class Game_14 : public TypingGame {
public:
    Game_14() : TypingGame({.music = 0.3f, .nextRoundAfter = 0.2f, .helpsBeforeEnd = true}, 0.5f) {}

    /// For developers: answers with what the trays show, and lets the game go on for ever.
    void AutomaticallyEnterNumbersForTesting();

private:
    void Begin() override;
    Task TutorialSteps() override;
    Task ExplainPlace(int place, int digit);
    void ResetTutorialView() override { view->Clear(); }

    void GenerateBlock();
    Task Round() override;
    void OnKey() override { Sound::PlayOnce(keyclack); }
    void OnDigit(int place, int digit) override;
    void CheckForCoachingTrigger() override;

    std::vector<int> tasks;  // the rest of the block

    Ref<PlaceValuesView> view;
    Ref<NumToStringAndAudioNew> numToAudio;
    Ref<Object> sand;  // blows until there is a task
    std::shared_ptr<const SoundClip> keyclack;

    SCENE_VALUES(Game_14, TypingGame, view, numToAudio, sand, keyclack, AutomaticallyEnterNumbersForTesting)
};
