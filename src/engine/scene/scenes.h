#pragma once
#include "engine/scene/component.h"

/// The running scene and what can be found in it. Searches go in tree order, depth first, persistent objects included.
namespace Scenes {

/// Asks for a scene; it comes in the next frame, after input. Of several asked for, the last counts. A scene that can't
/// be read changes nothing: the running one goes on, and the log says why. Loading the running scene by its name begins
/// it anew.
void Load(std::string_view name);
const std::string& ActiveName();
/// Seconds of game time since the running scene was loaded.
float Seconds();

extern Event<const std::string&> Loaded;  // for every scene, after its objects are created and before they start
extern Event<> ActiveChanged;             // likewise, after `Loaded`

Object* Find(std::string_view name, Hidden hidden = Hidden::Left);
Object* FindTagged(std::string_view tag);
std::vector<Object*> AllTagged(std::string_view tag);
const std::vector<Object*>& Roots();
template <class T> T* First(Hidden hidden = Hidden::Left);
template <class T> std::vector<T*> All(Hidden hidden = Hidden::Left);

/// All active ones as well, found anew only after the tree changed: for what asks in every frame.
template <class T> const std::vector<T*>& Standing();
/// Grows whenever an object or component is added, removed, shown, hidden or changes its turn: for lists made of the
/// tree.
uint64_t Changes();

// ---- for the frame loop
void ChangeIfAsked();
void EndAll();  // removes everything, persistent objects included

template <class T> T* First(Hidden hidden) {
    for (Object* root : Roots())
        if (T* found = root->GetBelow<T>(hidden)) return found;
    return nullptr;
}
template <class T> std::vector<T*> All(Hidden hidden) {
    std::vector<T*> all;
    for (Object* root : Roots())
        for (T* each : root->AllBelow<T>(hidden)) all.push_back(each);
    return all;
}
template <class T> const std::vector<T*>& Standing() {
    static std::vector<T*> all;
    static uint64_t since = 0;
    if (since != Changes()) {
        since = Changes();
        all = All<T>();
    }
    return all;
}

}  // namespace Scenes
