#pragma once
#include "engine/scene/component.h"
#include <memory>
#include <vector>

/// Keeps the tree of all objects and makes the calls of their components' lives. What scenes, objects, copies and the
/// frame loop have in common; games never need it.
class SceneTree {
    using Stage = Object::Stage;

public:
    // ---- making
    static Object& NewObject(std::string name);  // stands outside of the scene, without a parent
    static Component& NewComponent(const ComponentType& type, Object& on);
    static void Attach(Component& component, const ComponentType& type, Object& to);
    /// Puts new trees in, at the top or below a parent: all `Created`, then all `Enabled`.
    static void Enter(const std::vector<Object*>& tops, Object* parent = nullptr);
    /// On a canvas everything gets a rectangle, and so on wherever a parent's origin asks for it.
    static void Adopt(Object& top);
    static void SetStage(Object& top, Stage stage);

    // ---- being active
    /// Called after the own flag or the parent of an object changed: sets the flags of all below, then makes the calls.
    static void Update(Object& top);
    static void Update(Component& component);

    // ---- the tree
    /// Throws when the object was removed: someone still had a plain pointer to it.
    static void MustBeThere(const Object& object);
    /// The top: objects of the active scene and those that survive scenes.
    static const std::vector<Object*>& Roots() { return roots; }
    static std::vector<Object*>& Siblings(const Object& object) {
        return object.parent ? object.parent->children : roots;
    }
    /// Notes a change that matters for the order of calls, for drawing and for the layout of the parent.
    static void Changed(Object* parent);
    static uint64_t Changes() { return changes; }
    /// Changes a list of children or components so that whoever is walking it still sees the former one.
    template <class T> static void Change(std::vector<T*>& list, auto edit);
    template <class T> static void Append(std::vector<T*>& list, T* item);

    // ---- the steps of a frame
    static void FreeRemoved();  // at the very top, when no call can be on the way
    static void Start();
    static void PhysicsStep();
    static void EveryFrame();
    static void LateFrame();
    static void RemoveDestroyed();

    // ---- removing
    static void DestroyLater(Object& object);
    static void DestroyLater(Component& component);
    static bool IsDoomed(const Object& object);  // itself or a parent
    static void Remove(Object& top);             // now
    static void RemoveScene();                   // everything but what survives
    static void RemoveAll();

    // ---- calls that other parts of the engine make
    static void TellTriggerEntered(Object& object, Object& other);
    static void TellCollisionEntered(Object& object, Object& other);

private:
    using Objects = std::vector<Object*>;
    using Components = std::vector<Component*>;

    static void SetActive(Object& object, Components& changed);
    static void Wake(const Components& those, const Object* shown = nullptr);
    static void PutToSleep(const Components& those);
    static void TellDisabled(Component& component);
    static void CallInOrder(uint8_t which, void (Component::*call)());
    enum class With { Those, TheScene, Everything };
    static void RemoveTogether(Objects tops, const Components& parts, With with = With::Those);
    static void PutAside(Object& top);
    static void PutAside(Component& component);

    static inline Objects roots;
    static inline Stage stageAtTop = Stage::InScene;  // of what enters without a parent
    static inline uint64_t changes = 1;
    static inline bool newOnes = false;       // some component may wait for its `Started`
    static inline Components inOrder;         // those with frame calls, in scene order
    static inline uint64_t inOrderSince = 0;  // the state of the tree that this list was made from
    static inline std::vector<Ref<Object>> doomedObjects;
    static inline std::vector<Ref<Component>> doomedComponents;
    static inline Objects removedTops;  // their memory stays until none of their code runs
    static inline Components removedComponents;
    static inline std::vector<std::shared_ptr<void>> formerLists;
};

template <class T> void SceneTree::Change(std::vector<T*>& list, auto edit) {
    auto former = std::make_shared<std::vector<T*>>(list);
    former->swap(list);
    edit(list);
    formerLists.push_back(std::move(former));
}
template <class T> void SceneTree::Append(std::vector<T*>& list, T* item) {
    if (list.size() < list.capacity()) list.push_back(item);
    else
        Change(list, [&](auto& items) {
            items.reserve(items.size() * 2 + 1);
            items.push_back(item);
        });
}
