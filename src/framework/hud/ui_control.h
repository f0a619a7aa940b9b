#pragma once
#include "engine/animation/character.h"
#include "framework/hud/points.h"
#include "framework/hud/sandclock.h"
#include "framework/tutorial/spoken_hint.h"

/// What lies over every game: the faces of Orvela and Morwick, who are glad with the child, coins and gems, the clock,
/// a button to pause, or to skip the tutorial. It never decides anything about a task.
///
///     { "template": "UI_CONTROL" }       games find it by that name
class UIControl : public Component {
public:
    // ---- the tutorial
    /// While set, the help box asks whether to skip the tutorial. Games clear it when theirs has ended or was skipped.
    bool TutorialActive = true;
    Event<> SkipTutorial;
    Event<> RepeatTutorial;  // for a game that is under way; without a listener the scene begins anew
    Ref<Object> skipBTN;     // games show it during their tutorial

    void ShowHelp();
    void HideHelp();     // go on, or skip
    void RestartGame();  // or the tutorial alone

    // ---- the task's clock
    void Clock_SetTimer(float TimerSeconds) { p_script_clock->SetTimer(TimerSeconds); }
    void Clock_StartTimer() { p_script_clock->StartTimer(); }
    void Clock_StopTimer() { p_script_clock->StopTimer(); }
    void p_clock_paused(bool paused) { paused ? Clock_StopTimer() : Clock_StartTimer(); }
    float Clock_GetTimer() const { return p_script_clock->GetTimer(); }
    bool p_clock_timeisup() const { return p_script_clock->m_timeIsOver; }  // until it is set again
    int Clock_GetTimeTakenInMs() const;
    void p_show_timer_bar(bool shown) { p_script_clock->SetTimerBarActive(shown); }
    /// How much of the game is left, 0 to 100.
    void SetHourglassPercent(float percentTimeLeft) { p_script_clock->SetHourglassPercent(percentTimeLeft); }

    // ---- the answer
    /// Both are glad or curious for so long, and one of them says something.
    void SetFaces(bool Happy, float Time, bool muteAudioFeedback = false);
    bool p_hide_portraits() const { return hidesPortraits; }
    void p_hide_portraits(bool hide);

    int p_coins() const { return p_script_points->m_coinValue(); }
    void p_coins(int coins);
    int p_gems() const { return p_script_points->m_gemValue(); }
    void p_gems(int gems) { p_script_points->m_gemValue(gems); }

    const std::string& p_text_message() const { return p_textmesh_message->Words(); }
    void p_text_message(const std::string& words);  // hidden while there are none
    static Vec3 RandomScreenPos();                  // pixels, well inside the edges

    Ref<Sandclock> p_script_clock;
    Ref<Points> p_script_points;

private:
    void Started() override;
    void PlayFaces(const char* clip);
    Task ShowFaces(bool happy, float seconds);

    Ref<Character> m_boneanim_orvela, m_boneanim_morwick;
    std::vector<Ref<Object>> portraits;  // with their frames
    Ref<Text> p_textmesh_message;
    Ref<Object> p_gameobject_helpbox;
    Ref<SpokenHint> p_script_helpVoice;
    std::string p_audio_help, p_audio_pause;  // what it says in the tutorial, and in the game
    Ref<Sprite> helpRepeat;                   // restarts the game, which costs nothing during the tutorial
    std::shared_ptr<const Picture> explainsAgain, startsOver;
    std::vector<std::string> p_audio_correct, p_audio_wrong;  // praise and comfort, without their language ending
    std::shared_ptr<const SoundClip> p_audio_coin;

    bool hidesPortraits = false;
    TaskHandle faces;

    SCENE_VALUES(UIControl, Component, TutorialActive, skipBTN, ShowHelp, HideHelp, RestartGame, p_script_clock,
                 p_script_points, m_boneanim_orvela, m_boneanim_morwick, portraits, p_textmesh_message,
                 p_gameobject_helpbox, p_script_helpVoice, p_audio_help, p_audio_pause, helpRepeat, explainsAgain,
                 startsOver, p_audio_correct, p_audio_wrong, p_audio_coin)
};
