#pragma once
#include "engine/interface/press.h"
#include <vector>

/// Who lies under a pointer, and who takes what it does there.
namespace Hit {

/// The topmost thing that takes presses: of the canvases over everything, then of the cameras, the last drawn first, in
/// each its canvases before its press areas. None where nothing does.
Object* Top(Vec2 pixels);

/// The nearest object with a handler that `takes` says yes to: on a canvas the object or a parent, in the scene itself.
Object* Nearest(Object* object, bool (PressHandler::*takes)() const);

/// The switched-on handlers of an object.
std::vector<PressHandler*> HandlersOf(const Object& object);

/// Whether the groups above an object let presses through to it; its own one does not count.
bool IsReached(const Object& object);

}  // namespace Hit
