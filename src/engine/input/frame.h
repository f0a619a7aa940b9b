#pragma once
#include "engine/input/queue.h"
#include <set>

// The two halves that make a frame's input out of its events.

/// A table of keys that the program asks.
namespace KeyFrame {
void Begin();
void Handle(const InputEvent& event);
const std::set<Key>& Down();
}  // namespace KeyFrame

/// Pointers that call the handlers of what lies below them.
namespace PointerFrame {
void Begin();
void Handle(const InputEvent& event);
void End();
void CancelHidden();
void ReleaseAll();
bool AnyWentDown();
}  // namespace PointerFrame
