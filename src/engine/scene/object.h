#pragma once
#include "engine/math.h"
#include "engine/scene/ref.h"
#include <string>
#include <string_view>
#include <vector>

class Component;
class Object;
struct ComponentType;

enum class Hidden { Left, Included };  // whether a search sees hidden objects
enum class Keep { World, Local };      // what stays the same under a new parent

/// What an object's place is counted from where that is not its parent's place. A component that derives from this
/// beside `Component` decides it for its object: on a canvas, the anchors do.
class PlaceOrigin {
public:
    virtual ~PlaceOrigin() = default;
    virtual Vec2 Origin() const = 0;      // in the parent's units; call `Object::OriginMoved` when it changes
    virtual void Adopt(Object& child) {}  // one without an origin was put below it
};

/// An object of the scene: a name, a place in the tree and in space, and components that make it something.
///
/// Lists of children and components may be walked while they change: the walk sees what was there when it began.
class Object final : public Referable {
public:
    std::string name;
    std::string layer = "Default";  // which cameras show it; what is made below an object begins with its layer
    std::vector<std::string> tags;
    bool HasTag(std::string_view tag) const;

    // ---- being active: itself and all its parents
    bool IsShown() const { return shown; }    // the own flag
    bool IsActive() const { return active; }  // with all parents
    void Show(bool shown = true);
    void Hide() { Show(false); }

    // ---- the tree
    Object* Parent() const { return parent; }
    const std::vector<Object*>& Children() const { return children; }
    Object* Child(int index) const;                        // throws when there is none
    Object* Child(std::string_view path) const;            // "Canvas/Image"; none when absent
    void Parent(Object* parent, Keep keep = Keep::World);  // nullptr: top of the active scene
    int Index() const;                                     // among its siblings
    void Index(int index);                                 // counted from the end below 0
    void ToFront() { Index(-1); }                          // last sibling: on a canvas, on top
    void ToBack() { Index(0); }
    bool IsBelow(const Object& other) const;
    bool IsBefore(const Object& other) const;  // in tree order, parents before their children
    /// Grows whenever a child is added, removed, shown, hidden or moved among its siblings.
    uint32_t ChildrenChanged() const { return childrenChanged; }

    // ---- place, angles in degrees as they were set, scale; local and in the world
    Vec3 Position() const;
    void Position(Vec3 world);
    Vec3 LocalPosition() const;
    void LocalPosition(Vec3 place);
    Vec3 Angles() const;  // own and all parents' angles, axis by axis
    void Angles(Vec3 world);
    Vec3 LocalAngles() const { return angles; }
    void LocalAngles(Vec3 degrees);
    Vec3 Scale() const { return scale; }
    void Scale(Vec3 scale);
    void Scale(float all) { Scale({all, all, all}); }
    const Matrix& World() const;  // made anew only after something moved
    uint32_t Moved() const;       // grows whenever `World` changes
    /// The place as scene data tells it: on a canvas from the anchors, elsewhere the same as the local position.
    Vec3 Place() const { return place; }
    void Place(Vec3 place);
    void OriginMoved();  // what the place is counted from has changed

    // ---- components
    template <class T> T* Get() const;                                   // the first of that type, none when absent
    template <class T> T& Need() const;                                  // throws, naming what is missing
    template <class T> T* GetBelow(Hidden hidden = Hidden::Left) const;  // on it or below, in tree order
    template <class T> std::vector<T*> AllBelow(Hidden hidden = Hidden::Left) const;
    template <class T> T* GetAbove() const;  // on it or above
    template <class T> T& Add();             // `Created` runs inside
    Component* Add(std::string_view type);   // none when there is no such component
    Component& Add(const ComponentType& type);
    const std::vector<Component*>& Components() const { return components; }

    /// Calls the operation of that name on every component that has it; tells whether one had.
    bool Send(std::string_view operation);

    /// Survives scene changes, with everything below it. Only for root objects.
    void KeepAcrossScenes();
    /// Runs by real time, with everything below it: menus and boxes over a frozen game.
    void RunWithoutTimeScale(bool without = true) { unscaled = without; }
    bool RunsWithoutTimeScale() const;

private:
    friend class SceneTree;
    friend class SceneReader;
    friend struct TaskPromise;
    friend struct TreeCopy;
    Object() = default;
    ~Object() override;
    void MarkMoved();
    Vec3 WorldScale() const;

    Object* parent = nullptr;
    std::vector<Object*> children;
    std::vector<Component*> components;
    PlaceOrigin* origin = nullptr;
    Vec3 place, angles, scale{1, 1, 1};
    mutable Matrix world;
    mutable uint32_t moved = 0;
    mutable bool worldIsOld = true;  // then those of all objects below are old as well
    bool shown = true, active = false;
    bool unscaled = false, survives = false;
    bool doomed = false;  // goes at the end of the frame
    enum class Stage : uint8_t {
        Made,
        InScene,
        Leaving
    } stage = Stage::Made;  // only in the scene it is shown and moved
    uint32_t childrenChanged = 0;
    uint32_t running = 0;  // coroutines of its components: see Component
};

// ---- making and removing

/// A new, empty object; at the top of the active scene without a parent.
Object& MakeObject(std::string name, Object* parent = nullptr);
/// A copy of an object as it is now, or of a template by its asset name; named like it with "(Clone)" behind. It has
/// the source's local place, and stands at the top of the active scene without a parent. Throws for an unknown
/// template.
Object& Copy(const Object& source, Object* parent = nullptr);
Object& CopyTemplate(std::string_view name, Object* parent = nullptr);

/// At the end of the frame; until then the object is found and counted. Nothing happens for none.
void Destroy(Object* object);
void Destroy(Component* component);
/// Before this statement ends: where the rest of the call collects or counts what is left.
void DestroyNow(Object* object);
void DestroyAfter(Object* object, float seconds);

// ---- how components are found

/// Calls `visit` for an object and all below it, parents first, until it returns true. Tells whether it did.
template <class Visit> bool VisitTree(Object& top, Hidden hidden, Visit&& visit) {
    if (hidden == Hidden::Left && !top.IsActive()) return false;
    if (visit(top)) return true;
    for (Object* child : top.Children())
        if (VisitTree(*child, hidden, visit)) return true;
    return false;
}

[[noreturn]] void ThrowMissingComponent(const Object& object, const std::type_info& type);

template <class T> T* Object::Get() const {
    for (Component* component : components)
        if (T* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
}
template <class T> T& Object::Need() const {
    if (T* found = Get<T>()) return *found;
    ThrowMissingComponent(*this, typeid(T));
}
template <class T> T* Object::GetBelow(Hidden hidden) const {
    T* found = nullptr;
    VisitTree(const_cast<Object&>(*this), hidden, [&](Object& each) { return (found = each.Get<T>()) != nullptr; });
    return found;
}
template <class T> std::vector<T*> Object::AllBelow(Hidden hidden) const {
    std::vector<T*> found;
    VisitTree(const_cast<Object&>(*this), hidden, [&](Object& each) {
        for (Component* component : each.components)
            if (T* one = dynamic_cast<T*>(component)) found.push_back(one);
        return false;
    });
    return found;
}
template <class T> T* Object::GetAbove() const {
    for (const Object* each = this; each; each = each->parent)
        if (T* found = each->Get<T>()) return found;
    return nullptr;
}
