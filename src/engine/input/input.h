#pragma once
#include "engine/interface/press.h"

/// Keys by the names that scenes and scripts use; letters go by the key's label.
enum class Key : int {
    Backspace = 8, Tab = 9, Return = 13, Escape = 27, Space = 32, Asterisk = 42, Alpha0 = 48, Alpha9 = 57,
    A = 97, Z = 122, Delete = 127, Keypad0 = 256, Keypad9 = 265, Up = 273, Down, Right, Left, PageUp = 280, Help = 315, Menu = 319
};

namespace Input {
bool WentDown(Key key);              // in this frame
bool IsDown(Key key);
bool WentUp(Key key);
const std::string& Typed();          // characters of this frame
bool AnythingWentDown();             // some key or pointer

struct Pointer { int number; Vec2 pixels; bool down, wentDown, wentUp; };
const std::vector<Pointer>& Pointers();
void SeveralPointers(bool allowed);

extern Event<const Press&> Released;             // every release, wherever
enum class Direction { Left, Right, Up, Down };
extern Event<Direction, float> Swiped;           // at the release; length in scene units, at least 30

Object* Under(Vec2 pixels);                      // what a press there would reach
Object* Held();                                  // what is being pressed now
bool KeyboardIsShown();                          // the system's on-screen keyboard
void ShowPointer(bool shown);
} // namespace Input
