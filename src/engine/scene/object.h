#pragma once
#include "engine/math.h"
#include "engine/scene/ref.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Component;
class Rectangle;

enum class Hidden { Left, Included };    // whether a search sees hidden objects
enum class Keep { World, Local };        // what stays the same under a new parent

/// An object of the scene: a name, a place in the tree and in space, and components that make it something.
class Object final : public Referable {
public:
    std::string name;
    std::string layer = "Default";
    std::vector<std::string> tags;
    bool HasTag(std::string_view tag) const;

    // ---- being active: itself and all its parents
    bool IsShown() const { return shown; }       // the own flag
    bool IsActive() const { return active; }     // with all parents
    void Show(bool shown = true);
    void Hide() { Show(false); }

    // ---- the tree
    Object* Parent() const { return parent; }
    const std::vector<Object*>& Children() const { return children; }
    Object* Child(int index) const;                        // throws when there is none
    Object* Child(std::string_view path) const;            // "Canvas/Image"; none when absent
    void Parent(Object* parent, Keep keep = Keep::World);  // nullptr: top of the active scene
    int Index() const;                                     // among its siblings
    void Index(int index);
    void ToFront() { Index(-1); }                          // last sibling: on a canvas, on top
    void ToBack() { Index(0); }
    bool IsBelow(const Object& other) const;

    // ---- place, angles in degrees as they were set, scale; local and in the world
    Vec3 Position() const;
    void Position(Vec3 world);
    Vec3 LocalPosition() const;
    void LocalPosition(Vec3 place);
    Vec3 Angles() const;
    void Angles(Vec3 world);
    Vec3 LocalAngles() const { return angles; }
    void LocalAngles(Vec3 degrees);
    Vec3 Scale() const { return scale; }
    void Scale(Vec3 scale);
    void Scale(float all) { Scale({all, all, all}); }
    const Matrix& World() const;                           // made anew only after something moved
    uint32_t Moved() const;                                // grows whenever `World` changes

    // ---- components
    template <class T> T* Get() const;                     // the first of that type, none when absent
    template <class T> T& Need() const;                    // throws, naming what is missing
    template <class T> T* GetBelow(Hidden hidden = Hidden::Left) const;       // on it or below, in tree order
    template <class T> std::vector<T*> AllBelow(Hidden hidden = Hidden::Left) const;
    template <class T> T* GetAbove() const;                // on it or above
    template <class T> T& Add();                           // `Created` runs inside
    Component* Add(std::string_view type);
    const std::vector<Component*>& Components() const { return components; }

    /// Calls the operation of that name on every component that has it; tells whether one had.
    bool Send(std::string_view operation);

    /// Survives scene changes, with everything below it. Only for root objects.
    void KeepAcrossScenes();
    /// Runs by real time, with everything below it: menus and boxes over a frozen game.
    void RunWithoutTimeScale(bool without = true);
    bool RunsWithoutTimeScale() const;

private:
    friend class SceneTree;
    friend class Component;
    Object() = default;
    ~Object() override = default;

    Object* parent = nullptr;
    std::vector<Object*> children;
    std::vector<Component*> components;
    Rectangle* rectangle = nullptr;   // on a canvas, the place follows from anchors
    Vec3 place, angles, scale{1, 1, 1};
    bool shown = true, active = false;
};

// ---- making and removing

/// A new, empty object; at the top of the active scene without a parent.
Object& MakeObject(std::string name, Object* parent = nullptr);
/// A copy of an object as it is now, or of a loaded template by its asset name; named like it with "(Clone)" behind.
Object& Copy(const Object& source, Object* parent = nullptr);
Object& CopyTemplate(std::string_view name, Object* parent = nullptr);

/// At the end of the frame; until then the object is found and counted.
void Destroy(Object* object);
void Destroy(Component* component);
/// Before this statement ends: where the rest of the call collects or counts what is left.
void DestroyNow(Object* object);
void DestroyAfter(Object* object, float seconds);
