#pragma once
#include <string>

class Component;

/// Logs the exception that is being caught, with the component that it happened to (or none).
void LogCaught(const Component* component);

/// A call of the frame loop into the code of a component: what it throws ends this call alone and is logged.
template <class Call> void Guarded(const Component* component, Call&& call) {
    try {
        call();
    } catch (...) {
        LogCaught(component);
    }
}
