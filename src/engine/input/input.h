#pragma once
#include "engine/input/queue.h"
#include "engine/interface/press.h"

/// What the child does with pointers and keys, as it stands in this frame. Press and release of one pointer, down and
/// up of one key never fall into the same frame, unless somebody taps faster than frames come, or a field is there; in
/// the frame after a change of the scene, what pointers do waits for the next. Pixels begin at the lower left.
///
/// Children tap everything twice. Whoever taps a control, and within 0.4 s the same place once more, means the same
/// thing: a control that has come there meanwhile takes no press. All others do: the same one, its neighbours, and
/// whatever is no `Control`, such as the places of a game, unless the tap was meant for a menu over that game. Whoever
/// goes on tapping is heard again one second after the control that answered. A swipe is no tap.
///
/// While anybody holds the input, it reaches only what runs without the time scale: menus and boxes over a game. Who
/// lies there passes itself as `by` when it asks for keys and pointers; nobody else is told of them.
namespace Input {

// ---- pauses
/// What the game has in its hands is cancelled. A finger or a key that goes down meanwhile never is the game's, not
/// even when it goes up after the pause. The hold ends with the component that set it, at the latest.
void Hold(Component& by);
void LetGo(Component& by);
bool Reaches(const Object& object);

// ---- keys
bool WentDown(Key key, const Component* by = nullptr);  // in this frame
bool IsDown(Key key, const Component* by = nullptr);
bool WentUp(Key key);
const std::string& Typed();  // characters of this frame
/// Keys and characters of this frame in their order, repeated ones too.
const std::vector<InputEvent>& Strokes(const Component* by = nullptr);
bool AnythingWentDown(const Component* by = nullptr);  // some key or pointer, in this frame
bool KeyboardIsShown();                                // the system's on-screen keyboard

// ---- pointers
struct Pointer {
    int number = 0;  // 0 = the mouse or the first finger
    Vec2 pixels;
    Vec2 begin;  // where it last went down
    bool down = false, wentDown = false, wentUp = false;
};
/// Those that are down or went up; the mouse always.
const std::vector<Pointer>& Pointers(const Component* by = nullptr);
void SeveralPointers(bool allowed);
void ShowPointer(bool shown);

// ---- who gets a press
Object* Under(Vec2 pixels);     // whose handlers a press there would reach, or what stops it there
bool IsSecondTap(Vec2 pixels);  // a press there now would mean what was tapped just before, and reach nobody
Object* Held();                 // what is being pressed now
Object* Dragged();              // what is being dragged now
/// Takes an object out of the hand that presses or drags it: nothing is clicked or dropped.
void TakeFromHand(const Object& object);
/// A pointer's place in the units in which the object's own `Position` is told, and back.
Vec2 PlaceFor(const Object& object, Vec2 pixels);
Vec2 PixelsOf(const Object& object, Vec2 place);

extern Event<const Press&> Released;  // every release, wherever it is, after its object's own calls
enum class Direction { Left, Right, Up, Down };
/// At the release: the length in scene units, at least 30, and what was pressed, if anything.
extern Event<Direction, float, Object*> Swiped;

}  // namespace Input
