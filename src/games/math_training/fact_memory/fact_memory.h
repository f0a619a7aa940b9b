#pragma once
#include "framework/buttons/tobix_button.h"
#include "framework/loops/training_game.h"
#include "framework/numbers/number_words.h"
#include "games/math_training/fact_memory/chest.h"
#include "games/math_training/fact_memory/door.h"
#include "games/math_training/fact_memory/fact_memory_view.h"

/// Scenes "Game_11_FME" and "Game_18_FME2". A sum is presented and goes away; the child types its three numbers from
/// memory. A right answer opens the door and earns a key, and after sixteen sums the keys open a chest.
class FactMemory : public TrainingGame {
public:
    bool IsWaitingForAnswer() const { return !answer.m_playerClicked; }
    const math_training::fact_memory::Sum& Asked() const { return answer.sum; }
    Ref<StoneKeyboard> p_script_keyboard;
    Ref<tobixButton> pTobixButton;  // confirms

    // ---- for scenes to bind
    void ActivateLens(int field);
    void HideLenses();

protected:
    /// How the two games differ.
    struct Settings {
        bool speaks;                                // on some levels; then there is no coaching
        float showsResult, chestComes, chestOpens;  // seconds
    };
    explicit FactMemory(const Settings& settings);

    // ---- for the tutorials
    void ShowExample();
    void AskForExample();
    void TypeExample(int field);
    Task RewardExample();
    static inline const math_training::fact_memory::Sum example{4, 2, 6, "+"};

    float Say(const math_training::fact_memory::Sum& sum);  // gives the seconds that it takes
    Ref<FactMemoryView> view;

private:
    void Begin() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void GenerateBlock();
    Task Present();
    Task Talk(float seconds);
    Task TakeAnswer();
    void ManageInput();
    void Judge();
    void React(bool right);
    void SaveRound();
    Task Reward();
    void OpenChest(int winsLastBlock);

    Settings settings;
    math_training::fact_memory::Generator generator;
    std::deque<math_training::fact_memory::Round> m_rounds;  // the rest of the block, the present one first
    math_training::fact_memory::Answer answer;
    std::vector<int> m_input;  // digits that are not in the fields yet
    int m_roundCoins = 0;      // right answers in this block

    Ref<KeyDoor> door;
    Ref<KeyChest> chest;
    Ref<Character> keeper;                 // of the door
    std::vector<Ref<Character>> watchers;  // he, and all that is "happy" or "sad" with him
    Ref<NumToStringAndAudioNew> calcSpeeker;
    Ref<Particles> notes;             // come from the keeper while he speaks
    Ref<SoundSource> p_audio_source;  // the tutorial's cheer
    std::vector<std::shared_ptr<const SoundClip>> p_audio_showCalc;

    SCENE_VALUES(FactMemory, TrainingGame, p_script_keyboard, pTobixButton, view, door, chest, keeper, watchers,
                 calcSpeeker, notes, p_audio_source, p_audio_showCalc, ActivateLens, HideLenses)
};

/// Before the temple: the sum is seen.
class Game_11_FME : public FactMemory {
public:
    Game_11_FME() : FactMemory({.speaks = false, .showsResult = 4, .chestComes = 3.1f, .chestOpens = 4.5f}) {}

private:
    Task TutorialSteps() override;

    SCENE_VALUES(Game_11_FME, FactMemory)
};

/// In Bramm's cave: the sum is heard, seen, or both.
class Game_18_FME2 : public FactMemory {
public:
    Game_18_FME2() : FactMemory({.speaks = true, .showsResult = 1, .chestComes = 4.1f, .chestOpens = 2.5f}) {}

private:
    Task TutorialSteps() override;

    SCENE_VALUES(Game_18_FME2, FactMemory)
};
