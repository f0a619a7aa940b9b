#pragma once
#include "framework/loops/training_game.h"
#include "games/math_training/letter_lanterns/lantern.h"
#include "games/math_training/letter_lanterns/letter_lanterns_tasks.h"
#include "games/math_training/letter_lanterns/letter_tile.h"
#include <map>

/// Scene "Game_6_NB2". A letter is spoken at each lantern of a row. Then one of them glows: which letter was its own?
/// A task asks that up to three times, and is right when all answers are.
class Game_6_NB2 : public TrainingGame {
public:
    using Quiz = math_training::letter_lanterns::Quiz;
    Game_6_NB2() : TrainingGame({.music = 0.15f, .nextRoundAfter = 1}) {}

    bool IsWaitingForAnswer() const { return m_userCanClick; }
    const Quiz& CurrentQuiz() const { return quiz; }
    Mahjong& Tile(char letter) const { return *m_mahjongs[math_training::letter_lanterns::letters.find(letter)]; }
    const std::vector<Ref<Laterne>>& Lanterns() const { return m_lanterns; }  // from left to right

private:
    void Begin() override;
    Task TutorialSteps() override;
    void ResetTutorialView() override;
    Task Round() override;
    void OnFrame() override { Checkkeyboard(); }

    Task Ask(int question);
    void L_UserClicked(const MyEventArgs& answer);
    void Checkkeyboard();
    void SaveRow();

    void LoadLetters();
    void PlayLetter(char letter);

    void InstatiateAndDistributeLanterns(int count);
    void InstatiateAndDistributeKeys();
    void Raise(char letter);
    void ShowResult(char chosen, char correct);
    void ResetMahjongPos();

    Quiz quiz;
    bool m_userCanClick = false;

    std::vector<Ref<Laterne>> m_lanterns;
    std::vector<Ref<Mahjong>> m_mahjongs;  // in the order of the letters
    std::map<char, std::shared_ptr<const SoundClip>> p_audio_letters;
    Ref<Object> glitzer;
    Ref<SoundSource> p_audio_source;  // says the letters
    std::shared_ptr<const SoundClip> p_audio_ding, p_audio_roundstart_gong, p_audio_cardclick_pop;

    SCENE_VALUES(Game_6_NB2, TrainingGame, glitzer, p_audio_source, p_audio_ding, p_audio_roundstart_gong,
                 p_audio_cardclick_pop)
};
