#pragma once
#include "engine/drawing/sprite.h"
#include "engine/interface/canvas.h"
#include "engine/tweens/tween.h"

/// What Tobix shows and says. The children of its object are the slides; what is hidden in a slide comes with the marks
/// of its clip, one after the other.
///
///     { "TxCoachingPrefab": { "optionalAudioFilePerSlide": ["txr/coachings/coaching_i1a_1"] },
///       "children": [ { "name": "slide 1", "children": [ { "name": "card", "active": false, "Sprite": { … } } ] } ] }
class TxCoachingPrefab : public Component {
public:
    std::vector<std::string> optionalAudioFilePerSlide;  // "" for a silent one
    bool isRepeatTutorial = false;                       // offers the tutorial of the running game

    SCENE_VALUES(TxCoachingPrefab, Component, optionalAudioFilePerSlide, isRepeatTutorial)
};

/// The screen on which Tobix helps, over a game that waits. He comes and says hello, shows his slides, wishes good
/// luck, and the child goes on when it likes to.
class TxCoachingFrame : public Component {
public:
    /// An instruction teaches something and can be seen again; an advice is short.
    void Show(const std::string& coaching, bool isInstruction);
    Event<> Finished;
    Event<> TutorialWanted;  // before that: the child wants the game to be explained once more

    std::vector<std::string> introSounds, outroSounds;  // below "txr/coachings/"; none: his usual words
    Ref<Sprite> fillingArrow;  // with one, it fills until the next slide comes, and a pressed arrow turns at once

    // ---- its buttons
    void OnShowNextSlide();
    void OnShowPreviousSlide();
    void OnRepeatCoaching();
    void OnRepeatTutorial();
    void OnEndCoaching();

private:
    struct Slide {
        Ref<CanvasGroup> group;
        std::vector<Ref<Object>> steps;  // hidden at first
        std::string clip;
    };

    void Created() override;
    void Started() override;
    void Disabled() override;
    void LoadCoaching(const std::string& name);
    Task Begin();
    Task PlaySlides();
    Task LeaveTimeToLook();
    TweenHandle PlaceGuide(bool hasPanelToHimself);  // in the middle, or beside slides and buttons
    Task Leave();
    Task Say(std::string clip);
    void Turn(Object& arrow);
    void ShowSlide(int number);
    bool ShowNextStep();  // false when all are there

    Ref<Sprite> fadeBg;                 // dims the game
    Ref<Object> panel, putContentHere;  // what the slides lie on, and their place on it
    Ref<Object> guide;
    Ref<Object> dots, previousArrow, nextArrow;
    Ref<Object> buttonsEnd, repeatCoaching, repeatTutorial;

    float darkness = 0, guidePlace = 0;  // as the scene has them
    bool isInstruction = false;
    std::vector<Slide> slides;
    static constexpr int none = -1;
    int currentSlide = none;
    bool buttonPressed = false, goesBack = false;  // during this slide

    SCENE_VALUES(TxCoachingFrame, Component, introSounds, outroSounds, fillingArrow, fadeBg, panel, putContentHere,
                 guide, dots, previousArrow, nextArrow, buttonsEnd, repeatCoaching, repeatTutorial, OnShowNextSlide,
                 OnShowPreviousSlide, OnRepeatCoaching, OnRepeatTutorial, OnEndCoaching)
};

/// A coaching that stands alone: the frame beside it shows it at once, and no manager hears of it.
class TxCoaching : public Component {
public:
    void ShowCoaching();

private:
    void Enabled() override { Start(ShowWhenReady()); }
    Task ShowWhenReady();

    std::string slides;  // their template

    SCENE_VALUES(TxCoaching, Component, slides, ShowCoaching)
};
