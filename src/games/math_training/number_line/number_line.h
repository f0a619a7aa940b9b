#pragma once
#include "framework/loops/training_game.h"
#include "games/math_training/number_line/number_line_tasks.h"
#include "games/math_training/number_line/number_line_view.h"
#include "games/math_training/shared/line.h"

/// Scene "Game_1_ZS1". A card sinks through the sea. The child moves it to where its number lies and lets it fall onto
/// the line. Right ones put food into the chest, and every eighth time a fish comes to eat it.
class Game_1_ZS1 : public TrainingGame {
public:
    Game_1_ZS1() : TrainingGame({.music = 0.2f, .beginsAfter = 2, .nextRoundAfter = 1.5f, .comfortLevelling = true}) {}

    /// The card that waits until the child lets it fall, or none. In the tutorial it has its place already.
    boxClass* WaitingCard() const { return isWaiting ? card.Get() : nullptr; }
    const Zahlenstrahl& Line() const { return *p_script_strahl; }

private:
    using Drop = math_training::number_line::Drop;

    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    Task Practise();
    Drop NextDrop();
    void BringCard(const Drop& drop);
    void ShowLine(int greatest);
    Task LetChildPlace();
    bool IsLetGo() const;
    void Sink();
    float Top() const;     // where the middle of the card begins to sink
    float Ground() const;  // and where it is when the card lies on the line
    Task Fall();

    std::vector<Drop> m_rounds;  // the rest of the block, the next one last
    int m_chosenNumber = -1;

    Ref<boxClass> card;
    bool isWaiting = false;      // for the child to let it fall
    bool m_strahlClick = false;  // it shall fall
    float cameAt = 0;            // x
    bool knowsHow = false;       // the child has let one fall

    Ref<Zahlenstrahl> p_script_strahl;
    Ref<FishFeeding> feeding;
    Ref<Object> invitation;  // lets the line shine, and says what to do with it when the child hesitates
    std::shared_ptr<const SoundClip> p_audio_waterSplash;

    SCENE_VALUES(Game_1_ZS1, TrainingGame, p_script_strahl, feeding, invitation, p_audio_waterSplash)
};
