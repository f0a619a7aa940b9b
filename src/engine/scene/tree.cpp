/*
 * Keeps the tree of objects and takes components through their life, from making to freeing.
 * Showing and hiding first set the `active` flags of a whole tree and gather the components
 * concerned; `Wake` and `PutToSleep` then make the calls. Started and the frame calls walk the
 * tree in order. Destroying has three steps: `DestroyLater` notes, `RemoveDestroyed` makes the
 * last calls and takes things out of the tree, and `FreeRemoved` gives back the memory.
 */
#include "engine/scene/tree.h"
#include "engine/input/events.h"
#include "engine/log.h"
#include "engine/scene/guard.h"
#include "engine/tasks/task_list.h"
#include <algorithm>

// The life of a component, and what it is told:
//
//                      shown            next frame            hidden         shown             end of the frame
//     stands  ──Created──Enabled──→ new ──Started──→ runs ──Disabled──→ still ──Enabled──→ …   ──Disabled──Destroyed──→
//     gone
//
// Each call may show, hide, move, make and destroy anything. So flags are always set for a whole tree first, then the
// calls are made from a list, and each component is looked at again when its turn comes. Memory is freed only at the
// top of a frame, so that plain pointers in such lists stay good.

static void CollectComponents(Object& top, std::vector<Component*>& all) {
    VisitTree(top, Hidden::Included, [&](Object& object) {
        all.insert(all.end(), object.Components().begin(), object.Components().end());
        return false;
    });
}

// ---- making

Object& SceneTree::NewObject(std::string name) {
    Object& object = *new Object;
    // Registered at once, since `MustBeThere` and `PutAside` take an object without a slot for one
    // that is gone.
    References::Register(object);
    object.name = std::move(name);
    return object;
}

Component& SceneTree::NewComponent(const ComponentType& type, Object& on) {
    Component& component = *type.make();
    References::Register(component);
    Attach(component, type, on);
    return component;
}

void SceneTree::Attach(Component& component, const ComponentType& type, Object& to) {
    component.type = &type;
    component.host = &to;
    if (auto* origin = dynamic_cast<PlaceOrigin*>(&component)) to.origin = origin;
    Append(to.components, &component);
    Changed(&to);
    // On an inactive object nothing is called yet; the component gets its `Created` when the
    // object becomes active.
    if (to.active) Wake({&component});
}

void SceneTree::Enter(const std::vector<Object*>& tops, Object* parent) {
    for (Object* top : tops) {
        top->parent = parent;
        Append(Siblings(*top), top);
        top->MarkMoved();
        // Below a parent that is leaving, the new objects are leaving too, and so never become
        // active.
        SetStage(*top, parent ? parent->stage : stageAtTop);
    }
    for (Object* top : tops) Adopt(*top);
    Changed(parent);
    Components changed;
    // All tops are made active before the first call, so that a `Created` in one finds the others
    // active as well.
    for (Object* top : tops) SetActive(*top, changed);
    Wake(changed);
}

void SceneTree::Adopt(Object& top) {
    VisitTree(top, Hidden::Included, [](Object& object) {
        if (object.parent && object.parent->origin && !object.origin) object.parent->origin->Adopt(object);
        return false;
    });
}

void SceneTree::SetStage(Object& top, Stage stage) {
    // The top's stage stands for its whole tree: when it is right already, nothing below is looked
    // at.
    if (top.stage == stage) return;
    VisitTree(top, Hidden::Included, [&](Object& object) { return object.stage = stage, false; });
}

// ---- being active

void SceneTree::SetActive(Object& object, Components& changed) {
    // When the result stays the same, the children aren't visited, as nothing changed for them. A
    // child that is itself hidden stays inactive when its parent is shown, and its own tree is
    // skipped.
    bool active = object.shown && object.stage == Stage::InScene && (!object.parent || object.parent->active);
    if (active == object.active) return;
    object.active = active;
    changed.insert(changed.end(), object.components.begin(), object.components.end());
    for (Object* child : object.children) SetActive(*child, changed);
}

void SceneTree::Update(Object& top) {
    Components changed;
    // What changes below changes the same way as the top, because a child can't be active under an
    // inactive parent. So the list goes as a whole either to `Wake` or to `PutToSleep`.
    SetActive(top, changed);
    if (top.active) Wake(changed, &top);
    else PutToSleep(changed);
}

void SceneTree::Update(Component& component) {
    if (component.IsActive()) Wake({&component});
    else if (component.enabled) TellDisabled(component);  // its tasks go on
}

void SceneTree::Wake(const Components& those, const Object* shown) {
    // Every `Created` comes before the first `Enabled`, so that an `Enabled` can use what the
    // others of the list have set up. If one `Created` hides the object of a later component, that
    // one is passed over and gets its `Created` when it is shown again.
    for (Component* each : those) {
        if (!each->host->active || each->created || each->destroyed) continue;
        each->created = true;
        Guarded(each, [&] { each->Created(); });
        if (each->host == shown && !shown->IsShown())
            LogWarning("'{}' was hidden from the start, but {} hides it in Created: save it active", shown->name,
                       each->type->name);
    }
    for (Component* each : those) {
        // Keeps the calls in turn when a tree is shown again in the midst of being hidden. Say A
        // and B go to sleep and A's `Disabled` shows the tree: this gives B its `Disabled` and
        // then its `Enabled`, and the loop in `PutToSleep` finds that B owes nothing any more.
        if (each->owesDisabled) TellDisabled(*each);
        if (!each->IsActive() || !each->created || each->enabled || each->destroyed) continue;
        each->enabled = true;
        // Tells `Start` that there is something to look for. A component that was started earlier
        // and is only shown again doesn't count.
        newOnes |= !each->started;
        Guarded(each, [&] { each->Enabled(); });
    }
}

void SceneTree::PutToSleep(const Components& those) {
    if (those.empty()) return;
    // Noted for all before the first call. Those that aren't enabled owe nothing, so they get no
    // second `Disabled`.
    for (Component* each : those) each->owesDisabled = each->enabled;
    for (Component* each : those) TaskList::Stop(*each);
    Input::CancelHidden();
    for (Component* each : those)
        if (each->owesDisabled) TellDisabled(*each);
}

void SceneTree::TellDisabled(Component& component) {
    // Cleared before the call, so that a `Disabled` which shows or hides its own object meets the
    // new state and isn't called twice.
    component.enabled = component.owesDisabled = false;
    Guarded(&component, [&] { component.Disabled(); });
}

void SceneTree::MustBeThere(const Object& object) {
    if (!References::SlotOf(object)) throw MissingReference("Object '" + object.name + "' was destroyed");
}

// ---- frame calls

void SceneTree::Changed(Object* parent) {
    // Lists made of the tree compare this number to see whether they are out of date, so whatever
    // changes the tree has to pass here.
    changes++;
    if (parent) parent->childrenChanged++;
}

void SceneTree::Start() {
    for (int round = 0; newOnes && round < 100; round++) {  // a scene that makes new things without end has to share
        // Cleared before the walk: a component enabled by a `Started` sets it again and gets its
        // turn in the next round of the same call. What is left after 100 rounds waits for the
        // next call, as the flag stays set.
        newOnes = false;
        Components waiting;
        for (Object* root : roots)
            VisitTree(*root, Hidden::Left, [&](Object& object) {
                for (Component* each : object.components)
                    if (each->enabled && !each->started) waiting.push_back(each);
                return false;
            });
        for (Component* each : waiting) {
            if (!each->IsActive() || each->started || each->destroyed) continue;
            each->started = true;
            Guarded(each, [&] { each->Started(); });
        }
    }
}

void SceneTree::CallInOrder(uint8_t which, void (Component::*call)()) {
    // One list serves all three frame calls and is made anew only after a change. It holds hidden
    // components too; whether one is active, started and wants this call is asked at its turn.
    // What a call adds to the tree isn't reached before the next list is made.
    if (inOrderSince != changes) {
        inOrderSince = changes;
        inOrder.clear();
        for (Object* root : roots) CollectComponents(*root, inOrder);
        std::erase_if(inOrder, [](Component* each) { return !each->frameCalls; });
    }
    for (Component* each : inOrder) {
        if (!(each->frameCalls & which) || !each->started || !each->IsActive() || each->destroyed) continue;
        Guarded(each, [&] { (each->*call)(); });
        // It wants no frame calls any more. The 0 differs from `changes`, so the next call makes
        // the list without it.
        if (!each->frameCalls) inOrderSince = 0;
    }
}

void SceneTree::PhysicsStep() { CallInOrder(Component::InPhysicsStep, &Component::PhysicsStep); }
void SceneTree::EveryFrame() { CallInOrder(Component::InEveryFrame, &Component::EveryFrame); }
void SceneTree::LateFrame() { CallInOrder(Component::InLateFrame, &Component::LateFrame); }

// ---- removing

void SceneTree::DestroyLater(Object& object) {
    if (object.doomed || object.stage == Stage::Leaving) return;
    // The flag keeps an object from being listed twice, however often it is destroyed in one
    // frame.
    object.doomed = true;
    doomedObjects.push_back(&object);
}

void SceneTree::DestroyLater(Component& component) {
    if (component.doomed || component.destroyed) return;
    component.doomed = true;
    doomedComponents.push_back(&component);
}

bool SceneTree::IsDoomed(const Object& object) { return object.doomed || (object.parent && IsDoomed(*object.parent)); }

void SceneTree::Remove(Object& top) {
    if (top.stage != Stage::Leaving) RemoveTogether({&top}, {});
}

void SceneTree::RemoveScene() { RemoveTogether({}, {}, With::TheScene); }
void SceneTree::RemoveAll() { RemoveTogether({}, {}, With::Everything); }

void SceneTree::RemoveDestroyed() {
    // What is destroyed by a `Disabled` or `Destroyed` goes in a next round.
    for (int round = 0; round < 100 && !(doomedObjects.empty() && doomedComponents.empty()); round++) {
        Objects tops;
        // The list is taken out first, so that what the calls below destroy gathers in an empty
        // one. An object that went meanwhile leaves an empty reference, and one below a doomed
        // parent goes with that parent.
        for (Ref<Object>& object : std::exchange(doomedObjects, {})) {
            if (object && object->stage != Stage::Leaving && !(object->parent && IsDoomed(*object->parent)))
                tops.push_back(object.Get());
        }
        Components parts;
        for (Ref<Component>& component : std::exchange(doomedComponents, {}))
            if (component && !component->destroyed) parts.push_back(component.Get());
        RemoveTogether(std::move(tops), parts);
    }
}

/// All `Disabled`, all `Destroyed`, the same for what was made or moved below meanwhile, and only then are they gone.
void SceneTree::RemoveTogether(Objects tops, const Components& parts, With with) {
    const Stage usualStage = stageAtTop;
    for (int round = 0;; round++) {
        // Taken anew in each round, because a `Disabled` or `Destroyed` can put new objects at the
        // top.
        if (with != With::Those) tops = roots;
        if (with == With::TheScene) std::erase_if(tops, [](Object* root) { return root->survives; });
        Components leaving = parts, changed;
        for (Component* part : parts) part->leaving = true;
        for (Object* top : tops) {
            SetStage(*top, Stage::Leaving);
            // Leaving makes the tree inactive. `changed` isn't needed here, since `PutToSleep`
            // gets all of `leaving`.
            SetActive(*top, changed);
            CollectComponents(*top, leaving);
        }
        // Only what came since the last round is left. If one of three components makes an object
        // with one component below its own while it is destroyed, the rounds handle three, then
        // one, then none, and end. Objects without components end them at once and are still put
        // aside below.
        std::erase_if(leaving, [](Component* each) { return each->destroyed; });
        if (leaving.empty()) break;

        if (round == 10) {
            LogWarning("'{}' makes new objects while it is destroyed, again and again", leaving.front()->host->name);
            stageAtTop = Stage::Leaving;  // what it makes now gets no calls, and so comes to an end
        }
        PutToSleep(leaving);
        for (Component* each : leaving) {
            if (each->destroyed) continue;
            // Set before the call, so that a removal started inside `Destroyed` passes over this
            // component. One that never had its `Created` gets no `Destroyed` either.
            each->destroyed = true;
            if (each->created) Guarded(each, [&] { each->Destroyed(); });
            each->gone = true;
            TaskList::Stop(*each);  // those that it started meanwhile
        }
    }
    stageAtTop = usualStage;
    for (Component* part : parts) PutAside(*part);
    for (Object* top : tops) PutAside(*top);
}

void SceneTree::PutAside(Component& component) {
    // Without a slot it was put aside already, perhaps by a removal within a call. Listing it
    // again would free it twice.
    if (!References::SlotOf(component)) return;
    Object& host = *component.host;
    Change(host.components, [&](Components& list) { std::erase(list, &component); });
    // For anything but a `PlaceOrigin` the cast gives null, so this changes something only if the
    // component was the host's origin.
    if (host.origin == dynamic_cast<PlaceOrigin*>(&component)) host.origin = nullptr;
    Changed(&host);
    References::Drop(component, host.name);
    removedComponents.push_back(&component);
}

void SceneTree::PutAside(Object& top) {
    if (!References::SlotOf(top)) return;
    Change(Siblings(top), [&](Objects& list) { std::erase(list, &top); });
    Changed(top.parent);
    // Cleared only now, as the lines above still need the former parent for its list and its
    // count.
    top.parent = nullptr;
    VisitTree(top, Hidden::Included, [](Object& object) {
        for (Component* component : object.components) References::Drop(*component, object.name);
        References::Drop(object, object.name);
        return false;
    });
    // Only the top is listed, although the references to everything below it are dropped too.
    removedTops.push_back(&top);
}

void SceneTree::FreeRemoved() {
    formerLists.clear();
    std::erase_if(removedComponents, [](Component* each) {
        // Kept in the list while it runs and tried again at the next call.
        if (each->running) return false;
        delete each;
        return true;
    });
    std::erase_if(removedTops, [](Object* top) {
        // One running object anywhere below keeps the whole tree, because it is freed as one.
        if (VisitTree(*top, Hidden::Included, [](Object& object) { return object.running > 0; })) return false;
        delete top;
        return true;
    });
}

// ---- calls that other parts of the engine make

static void TellAll(Object& object, auto call) {
    // Unlike the frame calls, this doesn't ask for `started`, so a component can hear of a contact
    // before its `Started`.
    for (Component* each : object.Components())
        if (each->IsActive() && !each->IsGone()) Guarded(each, [&] { call(*each); });
}

void SceneTree::TellTriggerEntered(Object& object, Object& other) {
    TellAll(object, [&](Component& each) { each.TriggerEntered(other); });
}
void SceneTree::TellCollisionEntered(Object& object, Object& other) {
    TellAll(object, [&](Component& each) { each.CollisionEntered(other); });
}
