#pragma once
#include "framework/loops/training_game.h"
#include "games/math_training/oracle/oracle_questions.h"
#include "games/math_training/oracle/oracle_view.h"

/// Scene "Game_19". Oskar asks a question with a gap, and one of four shells holds the answer. The questions are
/// written by people, in one file a level and language.
class Game_19 : public TrainingGame {
public:
    Game_19()
        : TrainingGame({.music = 1, .firstRoundAfter = 2, .repeatsByReloading = true, .endsBetweenRounds = true}) {
        isSkippable = false;
    }

    bool IsWaitingForAnswer() const { return userMayClick; }
    int RightShell() const;  // from the left
    Object& ButtonOf(int shell) const { return view->ButtonOf(shell); }

private:
    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override {}  // its example floats away behind the tutorial box
    Task ClearWhenPlayed();

    void GenerateBlock();
    void chooseQuestion();
    Task Round() override;
    void HandleUserClicked(int shell);
    void TimeOut();
    void ReportAnswer();

    math_training::oracle::QuestionPool pool;
    int _currentBlock = 1;  // when it was loaded
    math_training::oracle::Question question;
    std::array<std::string, 4> answers;  // as they are shown
    std::string _response;
    bool userMayClick = false;

    std::vector<std::string> levelings;  // text assets; the order of their names is that of the levels
    Ref<OracleView> view;
    Ref<Character> oracleAnim;
    Ref<SoundSource> p_audio_source, p_audio_source2;
    std::shared_ptr<const SoundClip> crab, wood, oskar;  // a right answer, a wrong one, a new question

    SCENE_VALUES(Game_19, TrainingGame, levelings, view, oracleAnim, p_audio_source, p_audio_source2, crab, wood, oskar)
};
