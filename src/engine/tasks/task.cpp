#include "engine/tasks/task.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "engine/scene/component.h"
#include "engine/scene/guard.h"
#include "engine/tasks/task_list.h"
#include <algorithm>
#include <fmt/format.h>

static constexpr double never = 1e30;

// How a task runs. `Start` makes one record for it; tasks that it awaits are nested in it and need none:
//
//     StartedTask ──code──→ Tutorial ──awaits──→ Grow ──awaits──→ TaskWait (lies in Grow's memory)
//          └──────────────────────────────────wait──────────────────↑
//
// `GoOn` is the only place that runs a record. It returns when the innermost task has begun another wait, or when all
// have ended. A record that is stopped in the middle of its own step is only marked; `GoOn` then drops it after the
// step.

struct StartedTask : std::enable_shared_from_this<StartedTask> {
    StartedTask(Component& owner, Task task) : owner(owner), code(std::move(task)) {}

    Component& owner;          // its memory stays while the task does; afterwards it may be gone
    std::optional<Task> code;  // none once it has ended or was stopped
    std::string name;

    TaskWait* wait = nullptr;      // none while it runs
    std::coroutine_handle<> next;  // where it goes on after the wait
    uint64_t frame = 0;            // in which the wait began
    uint64_t order = 0;            // of all waits
    double end = never;            // of a timed one
    bool unscaled = false;         // the clock that it goes by

    bool stopped = false, done = false;
    std::exception_ptr error;
    std::vector<std::shared_ptr<StartedTask>> waiters;
};

namespace {

struct DelayedCall {
    Ref<Referable> owner;
    bool unscaled;
    double end;
    float every;  // 0 = once
    std::function<void()> call;
    uint64_t frame, order;
};

// References in both lists are shared, so that they hold while the list grows in the middle of a step.
std::vector<std::shared_ptr<StartedTask>> tasks;
std::vector<std::shared_ptr<DelayedCall>> calls;
uint64_t orders = 0;
std::exception_ptr lastLogged;

double Now(bool unscaled) { return unscaled ? Clock::MovingSeconds() : Clock::Seconds(); }

/// "Grow" of "Task Card::Grow(Ref<Object>, float)".
std::string NameIn(std::string_view function) {
    function = function.substr(0, function.find('('));
    return std::string(function.substr(function.find_last_of(": ") + 1));
}

}  // namespace

// ---- started tasks

TaskHandle TaskList::Start(Component& owner, Task task) {
    auto started = std::make_shared<StartedTask>(owner, std::move(task));
    TaskPromise& promise = started->code->code.promise();
    promise.started = started.get();
    started->name = NameIn(promise.place.function_name());
    started->next = started->code->code;
    tasks.push_back(started);
    owner.tasks++;

    GoOn(*started);
    if (started->code && (owner.destroyed || !owner.object().IsActive())) {
        if (!owner.destroyed)
            LogWarning("{} was started on '{}', which is hidden, and ends at its first wait", started->name,
                       owner.object().name);
        Stop(*started);
    }
    TaskHandle handle;
    handle.task = std::move(started);
    return handle;
}

void TaskList::GoOn(StartedTask& task) {
    std::shared_ptr<StartedTask> kept = task.shared_from_this();
    task.wait = nullptr;
    task.end = never;
    std::exchange(task.next, nullptr).resume();
    if (task.code->code.done()) Finish(task);
    else if (task.stopped) Stop(task);
}

/// Whoever waits for it goes on in the same moment and takes over its error.
void TaskList::Finish(StartedTask& task) {
    task.done = true;
    task.error = task.code->code.promise().error;
    Component& owner = task.owner;
    bool takenOver = false;
    task.code.reset();
    for (auto& waiter : std::exchange(task.waiters, {}))
        if (waiter->wait && waiter->wait->task.get() == &task) {
            takenOver = true;
            GoOn(*waiter);
        }
    if (task.error && !takenOver && task.error != lastLogged) {
        lastLogged = task.error;
        try {
            std::rethrow_exception(task.error);
        } catch (...) {
            LogCaught(&owner);
        }
    }
    owner.tasks--;
}

void TaskList::Stop(StartedTask& task) {
    task.stopped = true;
    if (!task.code || !task.wait) return;  // it has ended, or is in the middle of a step
    task.wait = nullptr;
    task.waiters.clear();  // they stay suspended
    auto code = std::exchange(task.code, std::nullopt);
    code.reset();  // what lies in the task's memory is destroyed and may call anything
    task.owner.tasks--;
}

void TaskList::Stop(const Component& owner, std::string_view name) {
    if (!owner.tasks) return;
    std::vector<std::shared_ptr<StartedTask>> those;
    for (auto& task : tasks)
        if (task->code && &task->owner == &owner && (name.empty() || task->name == name)) those.push_back(task);
    for (auto& task : those) Stop(*task);
}

bool TaskHandle::IsRunning() const { return task && task->code && !task->stopped; }
void TaskHandle::Stop() {
    if (task) TaskList::Stop(*task);
}

// ---- waits

TaskWait TaskPromise::Wait(TaskWait::Kind kind, const std::source_location& here, float seconds) {
    TaskWait wait;
    wait.kind = kind;
    wait.seconds = seconds;
    wait.waiter = this;
    wait.place = here;
    return wait;
}

bool TaskWait::await_ready() {
    if (kind == ForCondition) return isOver(*this);
    if (kind != ForTask || !task) return kind == ForTask;
    if (!task->done && task->stopped && !task->code) kind = ForEver;
    return task->done;
}

bool TaskWait::IsOver() {
    if (kind != ForCondition) return false;
    try {
        return isOver(*this);
    } catch (...) {
        error = std::current_exception();
        return true;
    }
}

void TaskWait::await_suspend(std::coroutine_handle<> code) noexcept {
    StartedTask& started = *waiter->started;
    started.wait = this;
    started.next = code;
    started.frame = Clock::Frame();
    started.order = ++orders;
    if (kind == ForTime) {
        started.unscaled = started.owner.object().RunsWithoutTimeScale();
        started.end = Now(started.unscaled) + std::max(0.0f, seconds);
    }
    if (kind == ForTask) task->waiters.push_back(started.shared_from_this());
}

void TaskWait::await_resume() {
    if (kind == ForTask && task) error = task->error;
    if (error) std::rethrow_exception(error);
}

// ---- delayed calls

void TaskList::Call(Referable& owner, Object& clock, float first, float every, std::function<void()> call) {
    bool unscaled = clock.RunsWithoutTimeScale();
    calls.push_back(std::make_shared<DelayedCall>(DelayedCall{&owner, unscaled, Now(unscaled) + std::max(0.0f, first),
                                                              every, std::move(call), Clock::Frame(), ++orders}));
}

void TaskList::CancelCalls(const Referable& owner) {
    for (auto& call : calls)
        if (call->owner == &owner) call->owner = nullptr;
}

// ---- the steps of a frame

void TaskList::EndWaits() {
    struct Due {
        double late;
        uint64_t order;
        std::shared_ptr<StartedTask> task;
        std::shared_ptr<DelayedCall> call;
    };
    static std::vector<Due> due;  // keeps its memory from frame to frame
    const uint64_t frame = Clock::Frame();
    const double now[] = {Clock::Seconds() + Clock::tolerance, Clock::MovingSeconds() + Clock::tolerance};

    for (auto& task : tasks)
        if (task->end <= now[task->unscaled] && task->frame < frame)
            due.push_back({now[task->unscaled] - task->end, task->order, task, nullptr});
    for (auto& call : calls)
        if (call->frame < frame && now[call->unscaled] >= call->end)
            due.push_back({now[call->unscaled] - call->end, call->order, nullptr, call});
    std::sort(due.begin(), due.end(),
              [](const Due& a, const Due& b) { return a.late != b.late ? a.late > b.late : a.order < b.order; });
    for (auto& [late, order, task, call] : due) {
        if (task) {
            if (task->wait && task->order == order) GoOn(*task);
        } else if (call->owner) {
            if (call->every > 0) call->end = std::max(call->end + call->every, now[call->unscaled] - Clock::tolerance);
            Guarded(dynamic_cast<Component*>(call->owner.Get()), call->call);
            if (call->every <= 0) call->owner = nullptr;
        }
    }
    due.clear();

    const uint64_t last = orders;  // what begins to wait from here on is asked in the next frame
    for (size_t i = 0; i < tasks.size(); i++) {
        StartedTask& task = *tasks[i];
        if (task.end != never || !task.wait || task.order > last) continue;
        if (task.wait->kind == TaskWait::ForFrame ? task.frame < frame : task.wait->IsOver()) GoOn(task);
    }
    std::erase_if(tasks, [](auto& task) { return !task->code; });
    std::erase_if(calls, [](auto& call) { return !call->owner; });
}

void TaskList::EndOfFrame() {
    const uint64_t last = orders;
    for (size_t i = 0; i < tasks.size(); i++) {
        StartedTask& task = *tasks[i];
        if (task.wait && task.wait->kind == TaskWait::ForEndOfFrame && task.order <= last) GoOn(task);
    }
}

// ---- the rest

void TaskPromise::Hold(Component* of) {
    component = of;
    component->running++;
    component->object().running++;
}
void TaskPromise::LetGo() {
    component->running--;
    component->object().running--;
}

std::string WaitingTasks() {
    static const char* const kinds[] = {"the next frame", "the end of the frame",   "a time", "a condition",
                                        "a task",         "a task that was stopped"};
    std::string lines;
    for (auto& task : tasks)
        if (task->wait) {
            const TaskWait& wait = *task->wait;
            std::string_view file = wait.place.file_name();
            lines += fmt::format("{} on '{}' waits for {} in {}, {}:{}\n", task->name, task->owner.object().name,
                                 kinds[wait.kind], NameIn(wait.waiter->place.function_name()),
                                 file.substr(file.rfind('/') + 1), wait.place.line());
        }
    return lines;
}
