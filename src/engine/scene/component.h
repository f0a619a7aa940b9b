#pragma once
#include "engine/scene/describe.h"
#include "engine/scene/event.h"
#include "engine/scene/object.h"
#include "engine/tasks/task.h"

/// A piece of behaviour on a scene object. Override the calls that you need:
///
///     Created     once, when all objects of its scene or copy stand and hold their scene values
///     Enabled     at every change to being active; its counterpart is Disabled
///     Started     once, before the first frame call of any kind, never inside the statement that made the object
///     EveryFrame  in scene order, after input; LateFrame after tweens and tasks; PhysicsStep in fixed steps
///     Destroyed   once, with references among what goes together still good
///
/// A component that hides its own object in `Created` is saved active, or `Created` comes only when it is first shown.
/// Copies are made by the ordinary copy constructor; `Created` runs on them again, so it looks before it builds
/// something below itself.
class Component : public Referable {
public:
    /// The object that this component is on. Not there yet in the constructor.
    Object& object() const { return *host; }
    /// Another component on the same object: `Get<Sprite>()`, none when absent; `Need<Sprite>()` throws.
    template <class T> T* Get() const { return host->Get<T>(); }
    template <class T> T& Need() const { return host->Need<T>(); }

    /// Switches this component alone off and on; its object stays, its tasks go on.
    bool IsOn() const { return on; }
    void SwitchOn(bool on);
    /// On, and its object active with all its parents.
    bool IsActive() const { return on && !leaving && host->IsActive(); }

    /// Starts a task that belongs to this component: it runs at once up to its first wait and is cut off when this
    /// component's object is hidden or destroyed. `client->Start(client->Save())` outlives the scene that asks for it.
    TaskHandle Start(Task task);
    template <class T> TaskHandle Start(TaskOf<T> task) { return Start(WithoutResult(std::move(task))); }
    /// Ends every running task of that operation that was started on this component: `StopTask<&Game::Tutorial>()`.
    template <auto operation> void StopTask() { StopTask(OperationName<operation>()); }
    void StopTasks();

    /// A call after game time; it ends only with its component, not when the object is hidden.
    void After(float seconds, std::function<void()> call);
    /// First after `first` seconds, then every `every` seconds, at most once a frame.
    void Repeat(float first, float every, std::function<void()> call);
    void CancelCalls();

    /// The length of this frame by this component's clock: game time, or real time where its object runs without scale.
    float FrameTime() const;

    /// Its `Destroyed` has run: it gets no more calls.
    bool IsGone() const { return gone; }

protected:
    Component() = default;
    Component(const Component& source) : Referable(source), on(source.on) {}

    virtual void Created() {}
    virtual void Enabled() {}
    virtual void Started() {}
    virtual void Disabled() {}
    virtual void Destroyed() {}

    virtual void TriggerEntered(Object& other) {}
    virtual void CollisionEntered(Object& other) {}

private:
    // The frame loop asks each component once; those that leave these as they are, are not asked again.
    virtual void EveryFrame() { frameCalls &= ~InEveryFrame; }
    virtual void LateFrame() { frameCalls &= ~InLateFrame; }
    virtual void PhysicsStep() { frameCalls &= ~InPhysicsStep; }

    void StopTask(std::string_view name);
    template <auto operation> static constexpr std::string_view OperationName() {
        std::string_view text = __PRETTY_FUNCTION__;  // "… [operation = &Game::Tutorial]"
        text = text.substr(0, text.find_last_of("];"));
        return text.substr(text.find_last_of(":& ") + 1);
    }

    friend class SceneTree;
    friend struct TaskList;
    friend struct TaskPromise;
    friend struct TreeCopy;
    friend const ComponentType& TypeOf(const Component& component);

    enum FrameCalls : uint8_t { InEveryFrame = 1, InLateFrame = 2, InPhysicsStep = 4 };

    const ComponentType* type = nullptr;
    Object* host = nullptr;
    uint32_t running = 0;  // coroutines of this component whose memory is still there: it needs this one's
    uint32_t tasks = 0;    // started on this component
    uint8_t frameCalls = InEveryFrame | InLateFrame | InPhysicsStep;
    bool on = true;
    bool created = false;  // these tell which calls it got
    bool enabled = false;
    bool started = false;
    bool doomed = false;   // goes at the end of the frame
    bool leaving = false;  // is going now, on its own
    bool destroyed = false;
    bool owesDisabled = false;  // it is not active any more, its `Disabled` is still to come
    bool gone = false;

    BOOST_DESCRIBE_CLASS(Component, (), (), (), (on))
};

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wundefined-var-template"  // it stands beside the component's code
template <class T> T& Object::Add() { return static_cast<T&>(Add(ComponentTypeOf<T>::type)); }
#pragma clang diagnostic pop
