#pragma once
#include "engine/input/queue.h"
#include "engine/interface/press.h"

/// What the child does with pointers and keys, as it stands in this frame. Press and release of one pointer, down and
/// up of one key never fall into the same frame; in the frame after a change of the scene, what pointers do waits for
/// the next. Pixels begin at the lower left.
namespace Input {

// ---- keys
bool WentDown(Key key);  // in this frame
bool IsDown(Key key);
bool WentUp(Key key);
const std::string& Typed();                // characters of this frame
const std::vector<InputEvent>& Strokes();  // keys and characters of this frame in their order, repeated ones too
bool AnythingWentDown();                   // some key or pointer, in this frame
bool KeyboardIsShown();                    // the system's on-screen keyboard

// ---- pointers
struct Pointer {
    int number = 0;  // 0 = the mouse or the first finger
    Vec2 pixels;
    bool down = false, wentDown = false, wentUp = false;
};
const std::vector<Pointer>& Pointers();  // those that are down or went up; the mouse always
void SeveralPointers(bool allowed);
void ShowPointer(bool shown);

// ---- who gets a press
Object* Under(Vec2 pixels);  // whose handlers a press there would reach, or what stops it there
Object* Held();              // what is being pressed now
Object* Dragged();           // what is being dragged now
/// Takes an object out of the hand that presses or drags it: nothing is clicked or dropped.
void TakeFromHand(const Object& object);
/// A pointer's place in the units in which the object's own `Position` is told, and back.
Vec2 PlaceFor(const Object& object, Vec2 pixels);
Vec2 PixelsOf(const Object& object, Vec2 place);

extern Event<const Press&> Released;  // every release, wherever it is, after its object's own calls
enum class Direction { Left, Right, Up, Down };
extern Event<Direction, float> Swiped;  // at the release; length in scene units, at least 30

}  // namespace Input
