#pragma once
#include "engine/scene/ref.h"
#include <coroutine>
#include <functional>
#include <string_view>

/// Work that goes on over several frames, written as it is told:
///
///     Task Game::Tutorial() {
///         voice->Play("txr/games/game_1");
///         co_await Seconds(1.5f);
///         co_await Grow(card);          // nested: belongs to this task alone
///     }
///
/// A task starts when it is awaited, or when a component starts it: `Start(Tutorial())`. Operations of components only:
/// no lambdas, no reference parameters (the compiler says so).
class [[nodiscard]] Task {
public:
    struct promise_type;
};

/// A task that hands one value to its waiter: `int sum = co_await Count();`
template <class T> class [[nodiscard]] TaskOf {
public:
    struct promise_type;
};

/// A started task: can be asked, stopped, and waited for. Who waits for a task that was stopped stays suspended.
class TaskHandle {
public:
    bool IsRunning() const;
    void Stop();
};

// ---- what a task can wait for, beside tasks, handles, tweens and anything that has `bool IsDone() const`

auto NextFrame();                     // never in the frame in which the wait began
auto EndOfFrame();                    // after drawing
auto Seconds(float time);             // by the clock of the task's owner; 0 waits a frame
template <class Condition> auto Until(Condition condition);   // tested at once, then each frame

/// A mark that something has happened. Can be given away as a callback and set before, during or after the wait.
class Signal {
public:
    void Set() const;
    void Clear();
    bool IsSet() const;
    void operator()() const { Set(); }
};

/// Who waits where, one line a task, with file and line of each wait: for the log when a script times out.
std::string WaitingTasks();
