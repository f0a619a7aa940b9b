#pragma once
#include "app/scenes/scene_restart.h"
#include "assessment/shared/anim_fader.h"
#include "assessment/shared/space_bar.h"
#include "assessment/shared/speaker.h"

/// A scene of the math assessment in which Orvela explains something and then asks for the start. Her introduction is
/// one clip that stands still at each of its marks, until the scene has shown what comes next:
///
///     co_await Say();     up to the first mark
///     card->Show();
///     co_await Say();     up to the second
///     co_await AskForStart();
class GuidedScene : public Component, public SceneRestart {
public:
    enum class Awaited { Nothing, Speaker, Start, Backspace, Answer };
    /// What would count if the child did it now.
    Awaited Awaits() const { return IsQuiet() ? awaited : Awaited::Nothing; }

protected:
    explicit GuidedScene(std::string introduction) : introduction(std::move(introduction)) {}

    /// All that happens in the scene, from its first frame on.
    virtual Task Run() = 0;
    /// Takes the press of a key with which a developer leaves the scene.
    virtual bool ReadSkipKey();

    /// Once in a run, like by the speaker.
    bool MayRestart() const override;

    /// Nobody speaks, no rest runs, and the game isn't paused. Only then the scene goes on, or takes an answer.
    bool IsQuiet() const;
    Task Quiet();
    void Rest(float seconds);

    /// The next part of the introduction, and a silence behind it.
    Task Say(float silence = 0);
    struct Prompt {
        float delay = 0;    // until the start button comes
        float silence = 0;  // behind the last words, before it counts
        float firstReminder = 10;
    };
    /// The last part of the introduction, until the child has pressed the start button or Space.
    Task AskForStart(Prompt prompt);
    Task AskForStart() { return AskForStart(Prompt()); }

    /// The hand shows where to tap, until it is hidden or the start is asked for.
    void PointAt(Vec3 place);

    Ref<AnimFader> orvela;
    Ref<Speaker> speaker;
    Ref<Object> hand;
    Awaited awaited = Awaited::Nothing;

private:
    void Started() final;
    void EveryFrame() final;
    void Restart() final;
    void SpeakOn();
    Task ShowStartButton(float delay);
    Task SpaceTimer(float firstReminder);
    void Skip();

    Ref<SpaceBar> space;
    std::string introduction;     // the clip
    Ref<SoundSource> stillThere;  // what the reminder says
    bool hasBegunToSpeak = false;
    double restsUntil = 0;

    SCENE_VALUES(GuidedScene, Component, orvela, speaker, hand, space)
};
