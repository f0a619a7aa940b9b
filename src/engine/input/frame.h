#pragma once
#include "engine/input/queue.h"
#include <set>

class Component;

// The two halves that make a frame's input out of its events.

namespace Input {
bool IsHeld();                            // by a pause
bool LiesOverGame(const Component* one);  // and so is told everything
}  // namespace Input

/// Tables of keys that the program asks.
namespace KeyFrame {
void Begin();
void Handle(const InputEvent& event);
const std::set<Key>& Down();
void TakeFromGame();  // a hold begins
}  // namespace KeyFrame

/// Pointers that call the handlers of what lies below them.
namespace PointerFrame {
void Begin();
void Handle(const InputEvent& event);
void End();
void CancelHidden();
void ReleaseAll();
void TakeFromGame();
bool AnyWentDown(const Component* by);
}  // namespace PointerFrame
