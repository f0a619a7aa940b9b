#pragma once
#include "engine/input/hand.h"
#include "engine/scene/component.h"
#include "framework/answer_plan.h"

/// Plays its scene like a child, for trial runs. Every scene that waits for a child has one beside what it plays. It
/// may look at the scene, but acts only with finger and keys. In scripts:
///
///     play 80          until the scene ends, right in 80 of 100 tasks
///     play 80 30       for 30 seconds
///
/// By itself it taps whatever leads on: objects tagged "GoesOn", such as the play button after a tutorial or the check
/// mark of a coaching. A scene that asks for more has a player of its own:
///
///     class SortingPlayer : public Player {
///         Task Play() override {
///             if (!Need<Sorting>().IsWaiting()) co_return;
///             co_await Seconds{2};                                     // it thinks
///             co_await Tap(AnswersRight() ? Need<Sorting>().RightShelf() : Need<Sorting>().WrongShelf());
///         }
///         SCENE_VALUES(SortingPlayer, Player)
///     };
class Player : public Component {
public:
    /// Plays from now on, right in so many of a hundred tasks.
    void Begin(int percent);
    void Rest();

    // ---- for the autopilot
    /// The same with answers drawn block by block, each compared with the game's verdict. A scene that doesn't end in
    /// time is ended, with an error.
    void AutoPlay(int correctPercentage);
    static inline Event<const std::string&, const std::string&> Reported;  // once a scene: its name, and the result
    virtual std::string GetSceneName() const;
    /// How fast time may run so that it misses nothing.
    float GreatestSpeed() const;

protected:
    /// Does what the scene waits for, if it waits for anything. Called again and again while nothing leads on.
    virtual Task Play() { co_return; }

    virtual float GetFailSafeTime() const;  // seconds
    virtual void OnBeforeFailSafeEnd() {}
    virtual std::string ResultData() const { return plan ? plan->ResultData() : ""; }

    /// Whether the next answer should be right; to be asked once a task.
    bool AnswersRight();
    void AnswersAsItComes();  // in its place, where a task can't be got wrong

    /// Each does nothing where a child could not press now.
    Task Tap(Ref<Object> object);
    Task Drag(Ref<Object> object, Vec2 place);         // in the units of its `Position`
    Task DragAlong(std::vector<Ref<Object>> objects);  // down on the first, over all others, up on the last
    Task Press(Key key);
    Task Type(std::string text);  // with hardware keys
    /// On the `QaKeyboard`, with its shift key where that is needed.
    Task TapLetters(std::string text);
    Task TapKey(std::string key);  // "enter", "delete", or a label

private:
    void Disabled() override { FinishWork(); }
    void Destroyed() override { SendResult(); }
    Task PlayOn();
    Task FailSafe();
    void SendResult();
    Task UntilNoSecondTap(Ref<Object> object);
    Task Do(Hand::Work work);
    void FinishWork();  // no finger stays down

    Hand::Work underWay;
    int rightOfHundred = 100;
    int credit = 0;  // grows with each task by that; a right answer takes 100
    bool isAtTask = false;
    std::optional<AnswerPlan> plan;  // under the autopilot
    bool resultSend = false;

    SCENE_VALUES(Player, Component)
};
using TxAutopilotPlayer = Player;
