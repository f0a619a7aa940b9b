#pragma once
#include "engine/scene/ref.h"
#include <functional>

class Component;

/// What all events share: the list of handlers, which outlives its event while that is being raised.
class EventCore {
    // to be filled by the implementation: handlers known by component and member function
};

/// Something that happens, and who wants to hear of it.
/// A subscription ends with the component that made it. The same handler added twice runs twice. Handlers may come and
/// go while the event is raised: gone ones are not called any more, new ones from the next time. Copies start empty.
template <class... Args> class Event {
public:
    /// `event.Add(this, &Game::OnConfirm)`
    template <class Owner> void Add(Owner* owner, void (Owner::*handler)(Args...));
    /// For a few words in place: `event.Add(this, [this](int value) { ... })`. Ends with its owner or `RemoveAll(owner)`.
    void Add(Component* owner, std::function<void(Args...)> handler);
    /// Of a handler added twice, one stays.
    template <class Owner> void Remove(Owner* owner, void (Owner::*handler)(Args...));
    void RemoveAll(Component* owner);
    void Clear();
    bool HasHandlers() const;

    void Raise(Args... args) const;
};
