/*
 * Holds the name and start time of the running scene, changes scenes and searches the tree. `Load`
 * only notes a name; `ChangeIfAsked` later reads the file, removes the old scene, enters the new
 * objects and raises the events, in that order. The searches by name and tag share one walk over
 * the roots.
 */
#include "engine/scene/scenes.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "engine/scene/scene_file.h"
#include "engine/scene/tree.h"
#include "engine/tweens/tween.h"

namespace {
std::string active, asked;
uint64_t askedIn = 0;  // the frame in which it was asked for
double loadedAt = 0;
}  // namespace

Event<const std::string&> Scenes::Loaded;
Event<> Scenes::ActiveChanged;

void Scenes::Load(std::string_view name) {
    asked = name;
    askedIn = Clock::Frame();
}

const std::string& Scenes::ActiveName() { return active; }
float Scenes::Seconds() { return float(Clock::Seconds() - loadedAt); }

/// The new objects stand before the old ones go, so that a mistake in the file can't leave the child without a scene.
void Scenes::ChangeIfAsked() {
    // A scene asked for in frame 12 is made in frame 13 at the earliest.
    if (asked.empty() || askedIn == Clock::Frame()) return;
    // Emptied before reading, so that a broken file is tried once, and a `Load` made during the
    // change is kept for a later frame.
    std::string name = std::exchange(asked, {});
    std::vector<Object*> objects;
    try {
        objects = SceneFile::Scene(name);
    } catch (const std::exception& error) {
        LogError("{}", error.what());
        return;
    }
    SceneTree::RemoveScene();
    Tweens::SceneEnded();
    // Name and time are set before `Enter`, whose `Created` and `Enabled` calls may already ask
    // for them.
    active = name;
    loadedAt = Clock::Seconds();
    SceneTree::Enter(objects);
    Loaded.Raise(active);
    ActiveChanged.Raise();
}

void Scenes::EndAll() {
    SceneTree::RemoveAll();
    SceneTree::FreeRemoved();
    active.clear();
    // Also drops what a `Destroyed` asked for just now.
    asked.clear();
}

// ---- finding

static Object* FindWhere(Hidden hidden, auto fits) {
    Object* found = nullptr;
    for (Object* root : SceneTree::Roots())
        if (VisitTree(*root, hidden, [&](Object& each) { return fits(each) && (found = &each); })) break;
    return found;
}

Object* Scenes::Find(std::string_view name, Hidden hidden) {
    return FindWhere(hidden, [&](Object& each) { return each.name == name; });
}
Object* Scenes::FindTagged(std::string_view tag) {
    return FindWhere(Hidden::Left, [&](Object& each) { return each.HasTag(tag); });
}
std::vector<Object*> Scenes::AllTagged(std::string_view tag) {
    std::vector<Object*> all;
    FindWhere(Hidden::Left, [&](Object& each) {
        if (each.HasTag(tag)) all.push_back(&each);
        // Never a match, so the walk goes on through all roots.
        return false;
    });
    return all;
}
const std::vector<Object*>& Scenes::Roots() { return SceneTree::Roots(); }
uint64_t Scenes::Changes() { return SceneTree::Changes(); }
