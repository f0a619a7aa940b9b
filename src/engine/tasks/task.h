#pragma once
#include "engine/scene/ref.h"
#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <source_location>
#include <string>
#include <string_view>
#include <utility>

class Component;
struct StartedTask;
struct TaskPromise;
template <class T> struct PromiseOf;

/// Work that goes on over several frames, written as it is told:
///
///     Task Game::Tutorial() {
///         voice->Play("txr/games/game_1");
///         co_await Seconds(1.5f);
///         co_await Grow(card);          // nested: belongs to this task alone
///         int sum = co_await Count();   // a TaskOf<int>
///     }
///
/// A task starts when it is awaited, or when a component starts it: `Start(Tutorial())`. Operations of components and
/// plain functions can be tasks; no lambdas, no reference or pointer parameters (the compiler says so). Whatever is
/// awaited may be gone when the task goes on: keep a `Ref`, not a pointer, across a wait.
template <class T> class [[nodiscard]] TaskOf {
public:
    using promise_type = PromiseOf<T>;

    TaskOf(TaskOf&& other) noexcept : code(std::exchange(other.code, nullptr)) {}
    TaskOf& operator=(TaskOf&& other) noexcept {
        std::swap(code, other.code);
        return *this;
    }
    ~TaskOf() {
        if (code) code.destroy();
    }

private:
    friend struct TaskPromise;
    friend struct PromiseOf<T>;
    friend struct TaskList;
    explicit TaskOf(std::coroutine_handle<PromiseOf<T>> code) : code(code) {}

    std::coroutine_handle<PromiseOf<T>> code;
};
class [[nodiscard]] Task : public TaskOf<void> {
public:
    Task(TaskOf<void>&& task) : TaskOf(std::move(task)) {}
};

/// A started task: can be asked, stopped, and waited for. The waiter gets the task's error; who waits for a task that
/// was stopped or cut off stays suspended.
class TaskHandle {
public:
    TaskHandle() = default;
    TaskHandle(const TaskHandle& other) {
        if (!References::copying) task = other.task;
    }
    TaskHandle& operator=(const TaskHandle&) = default;

    bool IsRunning() const;
    void Stop();

private:
    friend struct TaskPromise;
    friend struct TaskList;
    std::shared_ptr<StartedTask> task;
};

// ---- what a task can wait for, beside tasks and handles

struct NextFrame {};   // never ends in the frame in which the wait began
struct EndOfFrame {};  // after drawing
struct Seconds {
    float time;
};                                                  // by the clock of the task's owner; 0 waits a frame
template <std::predicate Condition> struct Until {  // tested at once, then each frame
    Condition condition;
    explicit Until(Condition condition) : condition(std::move(condition)) {}
};

/// Anything that can be asked whether it is done: tweens, web requests, signals. Tested at once, then each frame.
template <class T>
concept CanBeDone = requires(const std::remove_reference_t<T>& thing) {
    { thing.IsDone() } -> std::convertible_to<bool>;
};

/// A mark that something has happened. Can be given away as a callback and set before, during or after the wait, also
/// when the waiter is gone. Stays set until it is cleared.
class Signal {
public:
    Signal() = default;
    Signal(const Signal& other) {
        if (!References::copying) mark = other.mark;
    }
    Signal& operator=(const Signal&) = default;

    void Set() const { *mark = true; }
    void Clear() const { *mark = false; }
    bool IsSet() const { return *mark; }
    bool IsDone() const { return *mark; }
    void operator()() const { Set(); }

private:
    std::shared_ptr<bool> mark = std::make_shared<bool>(false);
};

/// Who waits where, one line a task, with file and line of each wait: for the log when a script times out.
std::string WaitingTasks();

// ---- the rest lets the compiler turn functions into tasks: see task.cpp for how they run

/// A wait lies in the memory of the task that waits.
struct TaskWait {
    enum Kind : uint8_t { ForFrame, ForEndOfFrame, ForTime, ForCondition, ForTask, ForEver } kind = ForFrame;
    float seconds = 0;
    bool (*isOver)(TaskWait& wait) = nullptr;  // of a condition
    std::shared_ptr<StartedTask> task;         // that is waited for
    TaskPromise* waiter = nullptr;
    std::exception_ptr error;  // that ended the wait
    std::source_location place;

    bool IsOver();  // asked once a frame
    bool await_ready();
    void await_suspend(std::coroutine_handle<> code) noexcept;
    void await_resume();
};

template <class Condition> struct ConditionWait : TaskWait {
    Condition condition;

    ConditionWait(TaskWait wait, Condition&& condition)
        : TaskWait(std::move(wait)), condition(std::forward<Condition>(condition)) {
        kind = ForCondition;
        isOver = [](TaskWait& wait) { return bool(static_cast<ConditionWait&>(wait).condition()); };
    }
};

template <class T> struct NestedWait {
    std::coroutine_handle<PromiseOf<T>> code;

    bool await_ready() { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<> waiter) noexcept {
        code.promise().waiter = waiter;
        return code;
    }
    T await_resume() { return code.promise().Result(); }
};

struct TaskPromise {
    Component* component = nullptr;  // whose operation this is; its memory stays until the end
    StartedTask* started = nullptr;  // what this is a part of
    std::coroutine_handle<> waiter;  // the task that this one is nested in
    std::exception_ptr error;
    std::source_location place;

    TaskPromise() = default;
    TaskPromise(const TaskPromise&) = delete;
    template <class First, class... Rest> explicit TaskPromise(First& first, Rest&...) {
        if constexpr (std::is_base_of_v<Component, First>) Hold(const_cast<std::remove_const_t<First>*>(&first));
    }
    ~TaskPromise() {
        if (component) LetGo();
    }

    std::suspend_always initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept {
        struct Ends {
            std::coroutine_handle<> waiter;
            bool await_ready() noexcept { return false; }
            std::coroutine_handle<> await_suspend(std::coroutine_handle<>) noexcept {
                return waiter ? waiter : std::noop_coroutine();
            }
            void await_resume() noexcept {}
        };
        return Ends{waiter};
    }
    void unhandled_exception() noexcept { error = std::current_exception(); }

    using Here = std::source_location;
    TaskWait await_transform(NextFrame, Here here = Here::current()) { return Wait(TaskWait::ForFrame, here); }
    TaskWait await_transform(EndOfFrame, Here here = Here::current()) { return Wait(TaskWait::ForEndOfFrame, here); }
    TaskWait await_transform(Seconds wait, Here here = Here::current()) {
        return Wait(TaskWait::ForTime, here, wait.time);
    }
    TaskWait await_transform(const TaskHandle& task, Here here = Here::current()) {
        TaskWait wait = Wait(TaskWait::ForTask, here);
        wait.task = task.task;
        return wait;
    }
    template <class Condition> auto await_transform(Until<Condition> until, Here here = Here::current()) {
        return ConditionWait<Condition>(Wait(TaskWait::ForCondition, here), std::move(until.condition));
    }
    template <CanBeDone Thing> auto await_transform(Thing&& thing, Here here = Here::current()) {
        // What has a name is asked where it lies, anything else is kept with the wait.
        auto isDone =
            [thing =
                 std::conditional_t<std::is_lvalue_reference_v<Thing>,
                                    std::reference_wrapper<std::remove_reference_t<Thing>>, std::remove_cvref_t<Thing>>(
                     std::forward<Thing>(thing))] {
                if constexpr (std::is_lvalue_reference_v<Thing>) return thing.get().IsDone();
                else return thing.IsDone();
            };
        return ConditionWait<decltype(isDone)>(Wait(TaskWait::ForCondition, here), std::move(isDone));
    }
    template <class T> NestedWait<T> await_transform(const TaskOf<T>& task) {
        task.code.promise().started = started;
        return {task.code};
    }

private:
    TaskWait Wait(TaskWait::Kind kind, const std::source_location& here, float seconds = 0);
    void Hold(Component* component);
    void LetGo();
};

template <class T> struct PromiseOf : TaskPromise {
    using TaskPromise::TaskPromise;
    std::optional<T> result;

    TaskOf<T> get_return_object(std::source_location here = std::source_location::current()) {
        place = here;
        return TaskOf<T>(std::coroutine_handle<PromiseOf>::from_promise(*this));
    }
    void return_value(T value) { result = std::move(value); }
    T Result() {
        if (error) std::rethrow_exception(error);
        return std::move(*result);
    }
};
template <> struct PromiseOf<void> : TaskPromise {
    using TaskPromise::TaskPromise;

    TaskOf<void> get_return_object(std::source_location here = std::source_location::current()) {
        place = here;
        return TaskOf<void>(std::coroutine_handle<PromiseOf>::from_promise(*this));
    }
    void return_void() {}
    void Result() {
        if (error) std::rethrow_exception(error);
    }
};

template <class Parameter> constexpr bool canBeKeptByATask =
    !std::is_reference_v<Parameter> && !std::is_same_v<Parameter, std::string_view> &&
    !(std::is_pointer_v<Parameter> && std::is_class_v<std::remove_pointer_t<Parameter>>);

/// Refuses what would be gone when the task goes on. `Parameters` begin with the object whose operation the task is.
template <class... Parameters> struct TaskParameters {};
template <class First, class... Rest> struct TaskParameters<First, Rest...> {
    static_assert(
        canBeKeptByATask<First> || std::is_base_of_v<Component, std::remove_cvref_t<First>>,
        "a task is an operation of a component or a plain function: not a lambda, nor an operation of another class");
    static_assert(
        (canBeKeptByATask<Rest> && ...),
        "a task keeps its parameters: take them by value, text as std::string, objects and components as Ref");
};

template <class... Parameters> struct std::coroutine_traits<Task, Parameters...> : TaskParameters<Parameters...> {
    using promise_type = PromiseOf<void>;
};
template <class T, class... Parameters> struct std::coroutine_traits<TaskOf<T>, Parameters...>
    : TaskParameters<Parameters...> {
    using promise_type = PromiseOf<T>;
};

/// For those who start a task and don't need what it gives.
template <class T> Task WithoutResult(TaskOf<T> task) { co_await task; }
