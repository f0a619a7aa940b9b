/*
 * Hands a component's switching, tasks and timed calls on to `SceneTree` and `TaskList`, and picks
 * the clock for its frame time. The logging half of `Guarded` stands here too.
 */
#include "engine/scene/component.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "engine/scene/guard.h"
#include "engine/scene/tree.h"
#include "engine/tasks/task_list.h"

void Component::SwitchOn(bool to) {
    if (to == on || destroyed) return;
    // Set before the tree is told, so that `IsActive` already gives the new answer during
    // `Update`.
    on = to;
    SceneTree::Update(*this);
}

TaskHandle Component::Start(Task task) { return TaskList::Start(*this, std::move(task)); }
void Component::StopTask(std::string_view name) { TaskList::Stop(*this, name); }
void Component::StopTasks() { TaskList::Stop(*this); }

void Component::After(float seconds, std::function<void()> call) {
    // An interval of 0 makes it a single call.
    TaskList::Call(*this, *host, seconds, 0, std::move(call));
}
void Component::Repeat(float first, float every, std::function<void()> call) {
    TaskList::Call(*this, *host, first, every, std::move(call));
}
void Component::CancelCalls() { TaskList::CancelCalls(*this); }

float Component::FrameTime() const {
    return host->RunsWithoutTimeScale() ? Clock::MovingFrameTime() : Clock::FrameTime();
}

// Call it only inside a `catch` block: the bare `throw` raises the current exception again to sort
// it by type, and without one it would end the program.
void LogCaught(const Component* component) {
    std::string context;
    if (component) context = TypeOf(*component).name + " '" + component->object().name + "'";
    try {
        throw;
    } catch (const std::exception& error) {
        LogException(error, "", context);
    } catch (...) {
        LogError("{}: an unknown exception", context);
    }
}
