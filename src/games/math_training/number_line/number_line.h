#pragma once
#include "framework/loops/training_game.h"
#include "games/math_training/shared/line.h"

/// A card sinks through the sea. The child moves it to where its number lies and lets it fall onto the line, or touches
/// the line there. Right ones put food into the chest, and every eighth time a fish comes to eat it.
class Game_1_ZS1 : public TrainingGame {
public:
    Game_1_ZS1() : TrainingGame({.music = 0.2f, .beginsAfter = 2, .nextRoundAfter = 1.5f}) {}

    /// The card that waits until the child lets it fall, or none. In the tutorial it has its place already.
    boxClass* WaitingCard() const { return isWaiting ? card.Get() : nullptr; }
    Ref<Zahlenstrahl> p_script_strahl;

private:
    struct Drop {               // one task
        int number;             // where it belongs
        std::string text, box;  // what the card shows, and its template
    };

    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void GenerateRandomBlock();
    Drop NextDrop();
    Task BringCard(Drop drop);
    void ShowLine(int greatest);
    void TouchLine(float x);
    void LetGoAt(const Press& press);
    void LateFrame() override;
    float Inside(float x) const;
    bool IsLetGo() const;
    Task Practise();
    void Sink();
    float Top() const;     // where the middle of the card begins to sink
    float Ground() const;  // and where it is when the card lies on the line
    Task Fall();
    Task SpawnFoodToChest();
    Task FeedFishAllTheFoods();

    std::vector<Drop> m_rounds;  // the rest of the block, the next one last

    Ref<boxClass> card;
    bool isWaiting = false;      // for the child to let it fall
    bool m_strahlClick = false;  // it shall fall
    bool isHeld = false;         // by a finger
    float cameAt = 0;            // x
    bool WasMoved() const { return std::abs(card->Middle().x - cameAt) > 1; }
    bool knowsHow = false;  // the child has let one fall
    int m_chosenNumber = -1;
    std::vector<Loan> food;  // a crumb for each right answer since a fish came

    std::shared_ptr<const SoundClip> p_audio_waterSplash, p_audio_munch, p_audio_foodMove, p_audio_foodSpawn,
        p_audio_fischswim;
    Ref<Object> m_go_foodTarget;  // the chest
    Ref<Object> invitation;       // lets the line shine, and says what to do with it when the child hesitates

    SCENE_VALUES(Game_1_ZS1, TrainingGame, p_script_strahl, p_audio_waterSplash, p_audio_munch, p_audio_foodMove,
                 p_audio_foodSpawn, p_audio_fischswim, m_go_foodTarget, invitation)
};
