#pragma once
#include "engine/clock.h"
#include "engine/scene/component.h"

/// Lets another component carry a task, so that it ends also when who waits for it is gone:
///
///     bool saved = co_await RunOn(client, Save());
template <class T> TaskOf<T> RunOn(Ref<Component> component, TaskOf<T> task);

template <class T> Task KeepResult(TaskOf<T> task, std::shared_ptr<std::optional<T>> result) {
    *result = co_await task;
}

template <class T> TaskOf<T> RunOn(Ref<Component> component, TaskOf<T> task) {
    auto result = std::make_shared<std::optional<T>>();
    co_await component->Start(KeepResult(std::move(task), result));
    co_return std::move(**result);
}

/// For who waits for a task, but no longer than so many seconds of real time: `co_await Until(IsOver(load, 1))`.
inline auto IsOver(TaskHandle task, double patience) {
    double begun = Clock::RealSeconds();
    return [=] { return !task.IsRunning() || Clock::RealSeconds() - begun > patience; };
}
