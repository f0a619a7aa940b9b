/*
 * Keeps the handlers of an event in the order they were added and calls them, while they may add,
 * remove or raise again themselves. Removing only empties a handler's `call`; `Tidy` erases such
 * entries once no raise is running, so positions hold during the loop.
 */
#include "engine/scene/event.h"
#include "engine/scene/component.h"
#include "engine/scene/guard.h"
#include <algorithm>

struct EventCore::Handler {
    Ref<Component> owner;
    // Tells a handler added without an owner, which stays, from one whose owner has gone: `owner`
    // is empty in both.
    bool hasOwner;
    Key key;
    std::shared_ptr<void> call;  // none once it was removed

    bool IsThere() const { return call && (!hasOwner || (owner && !owner->IsGone())); }
};

struct EventCore::List {
    std::vector<Handler> handlers;
    // A count, since a handler may raise the same event again; only the outermost raise brings it
    // back to 0.
    int raising = 0;  // while the event is raised, removed handlers keep their place

    void Tidy() {
        if (!raising) std::erase_if(handlers, [](const Handler& handler) { return !handler.IsThere(); });
    }
};

void EventCore::Add(Component* owner, const Key& key, std::shared_ptr<void> handler) {
    if (!list) list = std::make_shared<List>();
    list->Tidy();
    list->handlers.push_back({owner, owner != nullptr, key, std::move(handler)});
}

void EventCore::Remove(Component* owner, const Key& key) {
    if (!list) return;
    // Emptied entries are passed over, so a second removal during a raise reaches the second of
    // two equal handlers.
    auto same = [&](const Handler& handler) { return handler.call && handler.owner == owner && handler.key == key; };
    auto found = std::find_if(list->handlers.begin(), list->handlers.end(), same);
    if (found == list->handlers.end()) return;
    found->call = nullptr;
    list->Tidy();
}

void EventCore::RemoveAll(Component* owner) {
    if (!list) return;
    for (Handler& handler : list->handlers)
        if (handler.owner == owner) handler.call = nullptr;
    list->Tidy();
}

void EventCore::Clear() {
    if (!list) return;
    for (Handler& handler : list->handlers) handler.call = nullptr;
    list->Tidy();
}

bool EventCore::HasHandlers() const {
    return list && std::any_of(list->handlers.begin(), list->handlers.end(), [](auto& each) { return each.IsThere(); });
}

// Needs a list, so `Event::Raise` asks `HasHandlers` first.
void EventCore::Raise(const std::function<void(void*)>& call) const {
    std::shared_ptr<List> raised = list;  // a handler may destroy the event
    raised->raising++;
    // The count is taken once: with 3 handlers at the start, a fourth added on the way waits for
    // the next raise.
    for (size_t i = 0, count = raised->handlers.size(); i < count; i++) {
        if (!raised->handlers[i].IsThere()) continue;
        std::shared_ptr<void> handler = raised->handlers[i].call;  // the list may grow, and the handler remove itself
        Component* owner = raised->handlers[i].owner.Get();
        // What a handler throws ends here, so the loop goes on and `raising` is counted down
        // again.
        Guarded(owner, [&] { call(handler.get()); });
    }
    raised->raising--;
    raised->Tidy();
}
