#pragma once
#include "engine/scene/component.h"

/// The running scene and what can be found in it. Searches go in tree order, depth first, persistent objects included.
namespace Scenes {

/// Asks for a scene; it comes at the start of the next frame. Of several asked for, the last counts. A scene that
/// can't be read changes nothing: the running one goes on, and the log says why.
void Load(std::string_view name);
const std::string& ActiveName();
/// Seconds of game time since the running scene was loaded.
float Seconds();

extern Event<const std::string&> Loaded;   // for every scene, after its objects are created and before they start
extern Event<> ActiveChanged;

Object* Find(std::string_view name, Hidden hidden = Hidden::Left);
Object* FindTagged(std::string_view tag);
std::vector<Object*> AllTagged(std::string_view tag);
std::vector<Object*> Roots();
template <class T> T* First(Hidden hidden = Hidden::Left);
template <class T> std::vector<T*> All(Hidden hidden = Hidden::Left);

} // namespace Scenes
