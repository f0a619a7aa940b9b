#pragma once
#include "engine/input/keys.h"
#include "engine/math.h"
#include <string>

union SDL_Event;

/// Where input comes in: from the window, and from scripts that act like a person. Both go the same way: everything is
/// queued here and taken up at the start of a frame.
namespace Input {

/// Tells whether the event was one of ours.
bool Take(const SDL_Event& event);

bool HasTouchScreen();

void PointerDown(int pointer, Vec2 pixels);
void PointerMoved(int pointer, Vec2 pixels);
void PointerUp(int pointer, Vec2 pixels);
void PointerGone(int pointer);  // a finger was lifted; a mouse stays
void WheelTurned(Vec2 notches);
void KeyDown(Key key);
void KeyUp(Key key);
void TextTyped(std::string text);

/// Step 1 of a frame: takes up what is queued and calls the handlers.
void BeginFrame();
/// Cancels what is pressed and is not active any more; called whenever objects were hidden, before they are told.
void CancelHidden();
/// Lets go of everything: the window lost the focus, the app went to the background.
void CancelAll();

/// A field is typed in: devices without keys show theirs. The place is where the words stand, in pixels.
void OpenKeyboard(Rect place);
void CloseKeyboard();
void SimulateKeyboard(bool simulated);  // for tests: as on a tablet

}  // namespace Input
