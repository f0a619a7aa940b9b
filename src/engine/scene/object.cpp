/*
 * Carries out what is asked of an object: finding, reordering and reparenting it, placing it, and
 * making or removing objects. Sibling lists are changed through `SceneTree`, which is also told
 * when something about the children changed. Place, angles and scale are stored relative to the
 * parent; a setter stores the value and marks the matrices from there down as old, and `World`
 * makes them anew when they are read. Reparenting joins both halves: it reads the world values,
 * relinks the object and sets the values again.
 */
#include "engine/scene/object.h"
#include "engine/log.h"
#include "engine/scene/tree.h"
#include "engine/tasks/task_list.h"
#include <algorithm>
#include <fmt/format.h>

// An object owns its components and children, so a whole subtree goes with it, its own components
// first. Nothing here takes it out of its parent's list; that has to be done before.
Object::~Object() {
    for (Component* component : components) delete component;
    for (Object* child : children) delete child;
}

bool Object::HasTag(std::string_view tag) const { return std::find(tags.begin(), tags.end(), tag) != tags.end(); }

void Object::Show(bool to) {
    if (to == shown) return;
    shown = to;
    SceneTree::Changed(parent);
    SceneTree::Update(*this);
}

// ---- the tree

Object* Object::Child(int index) const {
    if (index < 0 || index >= int(children.size()))
        throw std::out_of_range(
            fmt::format("'{}' has {} children, none with the index {}", name, children.size(), index));
    return children[index];
}

// Siblings may share a name, so a match without the rest of the path is not the end: for "a/b"
// with two children "a", the second is tried when the first has no "b".
Object* Object::Child(std::string_view path) const {
    size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash);
    for (Object* child : children) {
        if (child->name != first) continue;
        if (slash == path.npos) return child;
        if (Object* found = child->Child(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

void Object::Parent(Object* to, Keep keep) {
    // Without a word, nothing happens to an object that is not in the scene yet or is leaving it.
    if (to == parent || stage != Stage::InScene) return;
    if (to) SceneTree::MustBeThere(*to);
    if (to == this || (to && to->IsBelow(*this)))
        throw std::logic_error(fmt::format("'{}' can't go below itself", name));
    // The world values depend on the parents, so they must be read before the links change.
    Vec3 oldPosition = Position(), oldAngles = Angles(), oldScale = WorldScale();

    // `Siblings` goes by the present parent: the object must leave the old list before `parent` is
    // set, and be appended after.
    SceneTree::Change(SceneTree::Siblings(*this), [&](auto& list) { std::erase(list, this); });
    SceneTree::Changed(parent);
    parent = to;
    // Survival is for root objects and is not carried over: after any move it must be asked for
    // again, even at the top.
    survives = false;
    SceneTree::Append(SceneTree::Siblings(*this), this);
    SceneTree::Changed(parent);
    SceneTree::Adopt(*this);
    if (parent) SceneTree::SetStage(*this, parent->stage);
    // With `Keep::Local` no setter runs below, yet the matrix is wrong under the new parent.
    MarkMoved();

    if (keep == Keep::World) {
        // World scale 2 under a parent of world scale 4 becomes an own scale of 0.5. On an axis
        // where the parent has 0 no value could restore the old one, and 0 avoids the division.
        Vec3 above = parent ? parent->WorldScale() : Vec3(1, 1, 1);
        auto ratio = [](float whole, float part) { return part == 0 ? 0 : whole / part; };
        Scale({ratio(oldScale.x, above.x), ratio(oldScale.y, above.y), ratio(oldScale.z, above.z)});
        Angles(oldAngles);
        Position(oldPosition);
    }
    SceneTree::Update(*this);
}

// Counted by a walk through the siblings, so the cost grows with their number.
int Object::Index() const {
    auto& siblings = SceneTree::Siblings(*this);
    return int(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::Index(int index) {
    if (stage != Stage::InScene) return;
    int count = int(SceneTree::Siblings(*this).size());
    // Of 5 siblings, -1 means 4 and -2 means 3; -9 ends at 0 and 9 at 4.
    index = std::clamp(index < 0 ? count + index : index, 0, count - 1);
    if (index == Index()) return;
    // The object is taken out first, so `index` is its final position: B moved to 2 in A B C D
    // gives A C D, then A C B D.
    SceneTree::Change(SceneTree::Siblings(*this), [&](auto& list) {
        std::erase(list, this);
        list.insert(list.begin() + index, this);
    });
    SceneTree::Changed(parent);
}

// An object is not below itself.
bool Object::IsBelow(const Object& other) const {
    for (const Object* above = parent; above; above = above->parent)
        if (above == &other) return true;
    return false;
}

void Object::KeepAcrossScenes() {
    if (parent) LogWarning("'{}' can't survive its scene, because it is below '{}'", name, parent->name);
    else if (stage != Stage::Leaving) survives = true;
}

bool Object::IsBefore(const Object& other) const {
    if (this == &other || other.IsBelow(*this)) return this != &other;
    // Both climb until they are siblings, whose indices then decide: for A/B/x and A/C/y these are
    // B and C. If this object lies below the other, both climbs end at the same object and the
    // answer is false.
    const Object *mine = this, *theirs = &other;  // up to the first common parent
    while (mine->parent && !other.IsBelow(*mine->parent)) mine = mine->parent;
    while (theirs->parent != mine->parent) {
        theirs = theirs->parent;
        if (!theirs) return false;
    }
    return theirs != mine && mine->Index() < theirs->Index();
}

bool Object::RunsWithoutTimeScale() const { return unscaled || (parent && parent->RunsWithoutTimeScale()); }

// ---- place, angles, scale

/// An object whose matrix is old has only such objects below it, so the way down ends at the first one.
void Object::MarkMoved() {
    // Several moves between two reads walk the subtree once. This relies on `World` renewing the
    // parents before it clears an object's own flag.
    if (worldIsOld) return;
    worldIsOld = true;
    for (Object* child : children) child->MarkMoved();
}

// Climbs to the nearest parent whose matrix is still good and renews those on the way back.
// `moved` counts renewals, not changes: two moves without a read between them count once.
const Matrix& Object::World() const {
    if (worldIsOld) {
        Matrix own = Matrix::Of(LocalPosition(), angles, scale);
        world = parent ? parent->World() * own : own;
        worldIsOld = false;
        moved++;
    }
    return world;
}

uint32_t Object::Moved() const {
    // A move that nobody has read yet is not counted, so the matrix is renewed first.
    World();
    return moved;
}

void Object::Place(Vec3 to) {
    if (to == place) return;
    place = to;
    MarkMoved();
}
void Object::OriginMoved() { MarkMoved(); }

Vec3 Object::Position() const {
    if (!worldIsOld) return world.shift;
    return parent ? parent->World() * LocalPosition() : LocalPosition();  // the matrix may not be needed at all
}
// With an origin at 300, place 10 is local position 310; setting 310 stores 10 again.
Vec3 Object::LocalPosition() const { return origin ? place + Vec3(origin->Origin()) : place; }
void Object::LocalPosition(Vec3 to) { Place(origin ? to + -Vec3(origin->Origin()) : to); }
void Object::Position(Vec3 to) { LocalPosition(parent ? parent->World().Inverse() * to : to); }

// Sums are not wrapped: 350 under a parent at 20 reads as 370, and setting 370 stores 350 again.
Vec3 Object::Angles() const { return parent ? parent->Angles() + angles : angles; }
void Object::Angles(Vec3 to) { LocalAngles(parent ? to + -parent->Angles() : to); }
void Object::LocalAngles(Vec3 to) {
    if (to == angles) return;
    angles = to;
    MarkMoved();
}

void Object::Scale(Vec3 to) {
    if (to == scale) return;
    scale = to;
    MarkMoved();
}
Vec3 Object::WorldScale() const { return parent ? parent->WorldScale() * scale : scale; }

// ---- components

Component& Object::Add(const ComponentType& type) {
    SceneTree::MustBeThere(*this);
    return SceneTree::NewComponent(type, *this);
}

Component* Object::Add(std::string_view type) {
    const ComponentType* named = ComponentType::Named(type);
    return named ? &Add(*named) : nullptr;
}

bool Object::Send(std::string_view operation) {
    bool had = false;
    // `|=` does not stop at the first success, so the later components are called too.
    for (Component* component : Components()) had |= CallOperation(*component, operation);
    return had;
}

void ThrowMissingComponent(const Object& object, const std::type_info& type) {
    throw MissingReference(fmt::format("'{}' has no {}", object.name, ReadableName(type)));
}

// ---- making and removing

Object& MakeObject(std::string name, Object* parent) {
    // Checked before the new object exists, so that a throw leaves none behind.
    if (parent) SceneTree::MustBeThere(*parent);
    Object& object = SceneTree::NewObject(std::move(name));
    if (parent) object.layer = parent->layer;
    SceneTree::Enter({&object}, parent);
    return object;
}

void Destroy(Object* object) {
    if (object) SceneTree::DestroyLater(*object);
}
void Destroy(Component* component) {
    if (component) SceneTree::DestroyLater(*component);
}
void DestroyNow(Object* object) {
    if (object) SceneTree::Remove(*object);
}
void DestroyAfter(Object* object, float seconds) {
    // The reference reads none if the object has gone before the time is up, and `Destroy` ignores
    // that.
    if (object) TaskList::Call(*object, *object, seconds, 0, [object = Ref(object)] { Destroy(object.Get()); });
}
