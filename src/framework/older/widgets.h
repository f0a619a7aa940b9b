#pragma once
#include "engine/animation/character.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/press.h"
#include "engine/sound/sound.h"
#include "framework/event_args.h"

// Small things for scenes without the HUD. The developers' scene "Workshop" shows them.

/// A bar that shrinks with the time that is left, and tells it in minutes and seconds.
class ClockBar : public Component {
public:
    void ResetTimer(int TimerSeconds);  // and pauses
    void StartTimer() { m_isPaused = false; }
    Event<ClockBar&, const MyEventArgs&> TimesUp;
    bool m_isPaused = true, m_timeIsUp = true, m_hidden = false;

private:
    void Started() override { clockFGMaxWidth = clockFG->Scale().x; }
    void EveryFrame() override;
    void CountDown();

    Ref<Object> clockBG, clockFG;
    Ref<Text> textmesh;
    float timeRemaining = 0, startTime = 100, percent = 0, clockFGMaxWidth = 1;

    SCENE_VALUES(ClockBar, Component, clockBG, clockFG, textmesh, m_hidden, ResetTimer, StartTimer)
};

/// Explains something aloud, and asks whether to play or to hear it again.
class HelpBox : public Component {
public:
    Event<HelpBox&, const MyEventArgs&> HelpClicked;  // 1: play, 2: repeat
    void DisableCheckmark();

private:
    void Started() override;
    void Answer(int number);

    Ref<class Button> pScriptTobixButtonPlay, pScriptTobixButtonRepeat;
    std::shared_ptr<const SoundClip> p_audio_explanation, p_audio_notAllowed;
    Ref<SoundSource> p_audio_source;
    bool disabled = false;

    SCENE_VALUES(HelpBox, Component, pScriptTobixButtonPlay, pScriptTobixButtonRepeat, p_audio_explanation,
                 p_audio_notAllowed, p_audio_source, DisableCheckmark)
};

/// Lets the character beside it talk at the least sound of a voice, for a second at a time.
class TalkAnimationAutomatorClient : public Component {
    void Started() override;
    void EveryFrame() override;

    std::string talkAnimation = "talk", idleAnimation = "idle";
    Ref<Character> bAnim;
    bool isTalking = false;
    float cd = 0;

    SCENE_VALUES(TalkAnimationAutomatorClient, Component, talkAnimation, idleAnimation)
};

/// The sound of a foot.
class PlaySteps : public Component {
public:
    void PlayStep() { Sound::PlayOnce(step, 0.66f); }

private:
    std::shared_ptr<const SoundClip> step;

    SCENE_VALUES(PlaySteps, Component, step, PlayStep)
};

/// Changes between window and full screen, and shows which one the next press brings.
class FullScreenButton : public Component, public PressHandler {
    void Started() override;
    void Pressed(const Press&) override;

    Ref<Object> pSpriteFullscreen, pSpriteWindowmode;
    std::shared_ptr<const SoundClip> cSound;

    SCENE_VALUES(FullScreenButton, Component, pSpriteFullscreen, pSpriteWindowmode, cSound)
};

/// Hides itself at its start. Once it is shown again, a window keeps the size that it had then.
class FullScreenControl : public Component {
    void Started() override;
    void EveryFrame() override;

    Vec2 startSize;

    SCENE_VALUES(FullScreenControl, Component)
};

/// Five words of the games, in languages of their own.
struct Loc {
    static inline int Language = 0;  // German, English, French

    static const char* GameStart() { return std::array{"Spiel start", "Game start", "Début de la jeu"}.at(Language); }
    static const char* GameCorrect() { return std::array{"Richtig", "Correct", "Correctement"}.at(Language); }
    static const char* GameWrong() { return std::array{"Falsch", "Wrong", "Mal"}.at(Language); }
    static const char* GameTooLate() { return std::array{"Zu langsam", "Too slow", "Trop lent"}.at(Language); }
    static const char* GameOver() { return std::array{"Spiel Ende", "Game over", "Jeu est terminé"}.at(Language); }
};
