#pragma once
#include "framework/buttons/tobix_button.h"
#include "framework/loops/training_game.h"
#include "games/math_training/shared/line.h"
#include "games/math_training/three_cards/three_cards_view.h"

/// Scene "Game_2_ZS3". Three cards slide onto a frozen lake, each in its lane. The child moves each one over its place
/// on the number line, and confirms.
class Game_2_ZS3 : public TrainingGame {
public:
    Game_2_ZS3() : TrainingGame({.music = 0.8f, .beginsAfter = 2}) {}

    bool IsWaitingForAnswer() const { return m_script_lineController->userMayClick; }
    const Zahlenstrahl& Line() const { return *p_script_strahl; }  // it tracks the cards
    const auto& TaskLevel() const { return math_training::three_cards::LevelAt(taskLevel); }
    Object& ConfirmButton() const { return pScriptTobixButton->object(); }

private:
    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void CheckForCoachingTrigger() override;

    void ReachFor(int card);
    void ShowSlide(int card);
    Task LetChildPlace();
    void LetCardsMove(bool may);
    void Confirm();
    void ShowButton();
    void Judge();
    void ReportTask();

    std::deque<math_training::three_cards::Triple> m_rounds;  // the rest of the block
    bool m_player_answered = false, m_buttonShown = false;
    std::vector<float> m_answers;  // where the cards lay, in numbers; -1 beside the line
    std::vector<bool> corrects;

    Ref<Zahlenstrahl> p_script_strahl;
    Ref<zs3linecontroller> m_script_lineController;
    Ref<tobixButton> pScriptTobixButton;
    Ref<ThreeCardsView> view;

    SCENE_VALUES(Game_2_ZS3, TrainingGame, p_script_strahl, m_script_lineController, pScriptTobixButton, view)
};
