#pragma once
#include "engine/tasks/task.h"
#include <vector>

/// All started tasks and delayed calls, and the one place where they go on. For the frame loop and the scene tree.
struct TaskList {
    static TaskHandle Start(Component& owner, Task task);
    static void Call(Referable& owner, Object& clock, float first, float every, std::function<void()> call);
    static void CancelCalls(const Referable& owner);

    /// Step 7 of a frame: tasks whose wait is over and delayed calls, first the timed ones in the order of their times.
    static void EndWaits();
    /// Step 12: tasks that wait for the end of the frame.
    static void EndOfFrame();

    /// Ends the tasks of a component, or those of a name.
    static void Stop(const Component& owner, std::string_view name = {});
    static void Stop(StartedTask& task);

private:
    friend struct TaskWait;
    static void GoOn(StartedTask& task);
    static void Finish(StartedTask& task);
};
