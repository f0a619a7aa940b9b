#pragma once
#include "flow/game_manager.h"
#include "framework/hud/ui_control.h"
#include "framework/tutorial/tutorial_box.h"

/// What all games share: a tutorial that the child can hear again or skip, and the way out.
///
///     Introduce ─► Tutorial ─► play or repeat? ─► Play ─► the results are saved, the scene ends
///                   │   ▲            │             ▲
///                   │   └── repeat ──┘             │
///                   └──────────── skip ────────────┘
///
/// Their scenes have a "UI_CONTROL", a hidden "TutorialBox", and the game as the last object.
class Game : public Component {
public:
    Ref<UIControl> gameUi;  // the HUD

    /// Until the voice comes to its next timing mark, or to its end. One that passed since the last wait counts. Each
    /// new clip on the main channel begins afresh.
    Task Mark();
    void ForgetMark() { marked = false; }  // one that has passed does not count

protected:
    // ---- what a game tells
    /// Shows what the voice speaks of:
    ///
    ///     co_await Mark();               // "Look, here comes a card."
    ///     card = Show("boxText", 12);
    ///     co_await Mark();
    virtual Task TutorialSteps() = 0;
    /// Takes away whatever those steps have left, at their end and when they are skipped.
    virtual void ResetTutorialView() = 0;

    // ---- what it can use
    void AddCoin() { gameUi->p_coins(gameUi->p_coins() + 1); }

    // ---- for the frames of the games
    static Object& InScene(const std::string& name);  // hidden or not; throws when it is missing
    virtual void Prepare() = 0;                       // before anything else
    virtual Task Introduce() = 0;
    virtual std::string TutorialVoice() const = 0;
    virtual Task Play() = 0;  // all tasks; when it returns or fails, the game is over

    Task Tutorial();
    /// In the middle of the game, which goes on behind it with all that the child has earned.
    virtual Task TutorialAgain();
    bool Speak(const std::string& clip);  // tells whether there is such a clip

    bool isSkippable = true;          // the tutorial shows its button for that
    bool completesTweens = true;      // when the tutorial is skipped
    float repeatsAfter = 0;           // seconds until the tutorial is heard again
    bool repeatsByReloading = false;  // then the whole scene begins anew, unless the tasks have begun
    float playsAfter = 0;             // seconds between the tutorial and the tasks
    bool isDemo = false;              // stays in its scene

private:
    void Started() final;
    Task Run();
    Task Explain();
    Task PlayToTheEnd();
    Task RepeatAndPlayOn();
    void LeaveTutorial();
    void SkipTutorial();
    void RepeatTutorial();
    TaskOf<bool> WantsToPlay();

    Ref<TutorialBox> tutBox;
    TaskHandle running;
    bool marked = false;     // since the last wait for it
    bool hasSpoken = false;  // the voice is at its end

    SCENE_VALUES(Game, Component, isDemo)
};
