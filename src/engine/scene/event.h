#pragma once
#include "engine/scene/ref.h"
#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

class Component;

/// What all events share: the list of handlers, which outlives its event while that is being raised.
class EventCore {
public:
    using Key = std::array<char, 2 * sizeof(void*)>;  // tells one member function from another

    EventCore() = default;
    EventCore(const EventCore&) {}
    EventCore& operator=(const EventCore&) { return *this; }

    void Add(Component* owner, const Key& key, std::shared_ptr<void> handler);
    void Remove(Component* owner, const Key& key);
    void RemoveAll(Component* owner);
    void Clear();
    bool HasHandlers() const;
    void Raise(const std::function<void(void* handler)>& call) const;

private:
    struct Handler;
    struct List;
    std::shared_ptr<List> list;
};

/// Something that happens, and who wants to hear of it.
/// A subscription ends with the component that made it. The same handler added twice runs twice. Handlers may come and
/// go while the event is raised: gone ones are not called any more, new ones from the next time. What a handler throws
/// ends that handler alone. Copies start empty.
template <class... Args> class Event {
public:
    /// `event.Add(this, &Game::OnConfirm)`
    template <class Owner, class Base, class Result, class... Taken>
    void Add(Owner* owner, Result (Base::*handler)(Taken...)) {
        core.Add(owner, KeyOf(handler), Keep([owner, handler](Args... args) { (owner->*handler)(args...); }));
    }
    /// For a few words in place: `event.Add(this, [this](int value) { ... })`. Ends with its owner or
    /// `RemoveAll(owner)`; without an owner (nullptr) it stays as long as the event.
    void Add(Component* owner, std::function<void(Args...)> handler) { core.Add(owner, {}, Keep(std::move(handler))); }
    /// Of a handler added twice, one stays.
    template <class Owner, class Base, class Result, class... Taken>
    void Remove(Owner* owner, Result (Base::*handler)(Taken...)) {
        core.Remove(owner, KeyOf(handler));
    }
    void RemoveAll(Component* owner) { core.RemoveAll(owner); }
    void Clear() { core.Clear(); }
    bool HasHandlers() const { return core.HasHandlers(); }

    void Raise(Args... args) const {
        if (!core.HasHandlers()) return;
        core.Raise([&](void* handler) { (*static_cast<std::function<void(Args...)>*>(handler))(args...); });
    }

private:
    static std::shared_ptr<void> Keep(std::function<void(Args...)> handler) {
        return std::make_shared<std::function<void(Args...)>>(std::move(handler));
    }
    template <class Function> static EventCore::Key KeyOf(Function function) {
        static_assert(sizeof(function) == sizeof(EventCore::Key));
        EventCore::Key key;
        std::memcpy(key.data(), &function, sizeof(function));
        return key;
    }

    EventCore core;
};
