/*
 * Turns window events and scripted calls into entries of one queue, with keys, pixel places and
 * times in the engine's own terms. BeginFrame takes the queue up and hands each entry to the
 * pointer or the key side in the order it came. Nothing reaches a handler from Take itself, so
 * events may arrive at any point between frames. Holds, set by components, decide which objects
 * input reaches meanwhile, and CancelAll empties the queue and releases what is pressed.
 */
#include "engine/input/events.h"
#include "engine/clock.h"
#include "engine/drawing/screen.h"
#include "engine/input/frame.h"
#include "engine/input/input.h"
#include "engine/interface/canvas.h"
#include "engine/interface/input_field.h"
#include "engine/scene/holds.h"
#include "engine/scene/scenes.h"
#include <SDL.h>
#include <algorithm>

//   Take, KeyDown, PointerDown… ─► queue ─► BeginFrame ─┬► KeyFrame: WentDown, Typed…
//                                                       └► PointerFrame: calls PressHandlers, Released, Swiped

namespace {

using E = InputEvent;

InputQueue queue;
std::vector<SDL_FingerID> fingers;  // the place in this list is the pointer's number
double lastLook = 0;                // at what came in, by the clock's real time
int modifiers = 0;                  // as the latest key left them

// The tests run from the plainest case to the table, and what none of them knows becomes
// Key::None. Letters and other ASCII keys share their number with SDL's codes, so a cast is
// enough.
Key KeyOf(const SDL_Keysym& stroke) {
    SDL_Keycode code = stroke.sym;
    if (code >= 'a' && code <= 'z') return Key(code);
    // A letter of another script is the one that our keyboards have in its place.
    constexpr SDL_Keycode firstOfGreek = 0x370;
    bool isOnLetter = stroke.scancode >= SDL_SCANCODE_A && stroke.scancode <= SDL_SCANCODE_Z;
    // Arrows and function keys also have codes above this limit, but they carry the scancode bit
    // and are kept out by it. A Cyrillic letter on the key where a US keyboard has A gives Key::A,
    // by its position alone.
    if (code >= firstOfGreek && !(code & SDLK_SCANCODE_MASK) && isOnLetter)
        return Key(int(Key::A) + stroke.scancode - SDL_SCANCODE_A);
    if (code > 0 && code < 128) return NameOf(Key(code)).empty() ? Key::None : Key(code);
    if (code >= SDLK_F1 && code <= SDLK_F12) return Key(int(Key::F1) + code - SDLK_F1);
    // SDL numbers the keypad from 1 to 9 with 0 after them, so 0 can't join this range and stands
    // in the table.
    if (code >= SDLK_KP_1 && code <= SDLK_KP_9) return Key(int(Key::Keypad1) + code - SDLK_KP_1);
    static constexpr struct {
        SDL_Keycode code;
        Key key;
    } others[] = {
        {SDLK_KP_0, Key::Keypad0},
        {SDLK_KP_PERIOD, Key::KeypadPeriod},
        {SDLK_KP_COMMA, Key::KeypadPeriod},
        {SDLK_KP_DIVIDE, Key::KeypadDivide},
        {SDLK_KP_MULTIPLY, Key::KeypadMultiply},
        {SDLK_KP_MINUS, Key::KeypadMinus},
        {SDLK_KP_PLUS, Key::KeypadPlus},
        {SDLK_KP_ENTER, Key::KeypadEnter},
        {SDLK_KP_EQUALS, Key::KeypadEquals},
        {SDLK_UP, Key::UpArrow},
        {SDLK_DOWN, Key::DownArrow},
        {SDLK_LEFT, Key::LeftArrow},
        {SDLK_RIGHT, Key::RightArrow},
        {SDLK_INSERT, Key::Insert},
        {SDLK_HOME, Key::Home},
        {SDLK_END, Key::End},
        {SDLK_PAGEUP, Key::PageUp},
        {SDLK_PAGEDOWN, Key::PageDown},
        {SDLK_RSHIFT, Key::RightShift},
        {SDLK_LSHIFT, Key::LeftShift},
        {SDLK_RCTRL, Key::RightControl},
        {SDLK_LCTRL, Key::LeftControl},
        {SDLK_RALT, Key::RightAlt},
        {SDLK_LALT, Key::LeftAlt},
        {SDLK_HELP, Key::Help},
        {SDLK_MENU, Key::Menu},
        {SDLK_APPLICATION, Key::Menu},
        {SDLK_AC_BACK, Key::Escape},  // a tablet's back key
    };
    for (auto& other : others)
        if (other.code == code) return other.key;
    return Key::None;
}

/// Places in a window are counted from the upper left, in points, of which a pixel may be a part.
Vec2 PixelsIn(uint32_t window, int x, int y) {
    int width = 0, height = 0;
    if (SDL_Window* there = SDL_GetWindowFromID(window)) SDL_GetWindowSize(there, &width, &height);
    Vec2 screen = Screen::Size();
    if (width <= 0 || height <= 0) return {float(x), screen.y - y};
    return {x * screen.x / width, screen.y - y * screen.y / height};
}

/// By the clock's real time: on a slow device it was some time ago. Some systems tell only when it was fetched. After a
/// slow frame it was probably made soon after the last look, before anything that this one led to could be seen.
double TimeOf(const SDL_Event& event) {
    constexpr double slowFrame = 0.1;
    double told = Clock::RealSeconds() - (SDL_GetTicks() - event.common.timestamp) / 1000.0;
    // A time before the frame began is believed. A later one may only be the time of fetching and
    // is held to 0.1 s after the last look: with a last look at 10.0, 10.5 becomes 10.1, while
    // 10.03 stays.
    return told < Clock::FrameBegan() ? told : std::min(told, lastLook + slowFrame);
}

// A finger keeps its number until it is lifted, and the lowest free place is taken first. If
// fingers 0 and 1 are down and 0 is lifted, the next gets 0 and the other is still 1. Places are
// set to -1 rather than erased, since erasing would shift the numbers behind them.
int NumberOf(SDL_FingerID finger) {
    auto free = std::ranges::find(fingers, finger);
    if (free == fingers.end()) free = std::ranges::find(fingers, -1);
    if (free == fingers.end()) free = fingers.insert(free, -1);
    *free = finger;
    return int(free - fingers.begin());
}

}  // namespace

// Events that are left out on purpose, such as a mouse event made from a touch, also return true;
// false is for types not listed here.
bool Input::Take(const SDL_Event& event) {
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
        if (event.button.which == SDL_TOUCH_MOUSEID) return true;  // the finger itself is told, too
        bool down = event.type == SDL_MOUSEBUTTONDOWN;
        Vec2 at = PixelsIn(event.button.windowID, event.button.x, event.button.y);
        // The left button acts as a pointer, as a finger does, while the others are keys: right is
        // Mouse1, and any further one Mouse2.
        if (event.button.button == SDL_BUTTON_LEFT)
            queue.Add({.kind = down ? E::PointerDown : E::PointerUp, .at = at, .time = TimeOf(event)});
        else
            queue.Add({.kind = down ? E::KeyDown : E::KeyUp,
                       .key = event.button.button == SDL_BUTTON_RIGHT ? Key::Mouse1 : Key::Mouse2});
        return true;
    }
    case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID)
            PointerMoved(0, PixelsIn(event.motion.windowID, event.motion.x, event.motion.y));
        return true;
    case SDL_MOUSEWHEEL: WheelTurned({event.wheel.preciseX, event.wheel.preciseY}); return true;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
        if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) return true;  // the mouse itself is told, too
        int number = NumberOf(event.tfinger.fingerId);
        // SDL gives a finger's place as a part of the window from 0 to 1, counted from the top: y
        // = 0.25 on a screen 1000 high is 750 from the bottom.
        Vec2 screen = Screen::Size(), at{event.tfinger.x * screen.x, (1 - event.tfinger.y) * screen.y};
        if (event.type == SDL_FINGERDOWN)
            queue.Add({.kind = E::PointerDown, .pointer = number, .at = at, .time = TimeOf(event)});
        if (event.type == SDL_FINGERMOTION) PointerMoved(number, at);
        if (event.type == SDL_FINGERUP) {
            PointerUp(number, at);
            PointerGone(number);
            // Freed only after both entries are queued. They carry the number and not the finger's
            // id, so a new finger may take the place before the frame handles them.
            fingers[number] = -1;
        }
        return true;
    }
    case SDL_KEYDOWN:
        modifiers = event.key.keysym.mod;
        queue.Add({.kind = event.key.repeat ? E::KeyRepeated : E::KeyDown,
                   .key = KeyOf(event.key.keysym),
                   .shift = bool(modifiers & KMOD_SHIFT),
                   .control = bool(modifiers & KMOD_CTRL)});
        return true;
    case SDL_KEYUP:
        modifiers = event.key.keysym.mod;
        KeyUp(KeyOf(event.key.keysym));
        return true;
    case SDL_TEXTINPUT: {
        // A text event doesn't tell its modifiers, so those of the latest key are used. Text that
        // comes with Ctrl alone is dropped, and with Ctrl and Alt together it is kept.
        bool isCommand = (modifiers & KMOD_CTRL) && !(modifiers & (KMOD_ALT | KMOD_MODE));  // AltGr types
        if (!isCommand) TextTyped(event.text.text);
        return true;
    }
    }
    return false;
}

void Input::PointerDown(int pointer, Vec2 pixels) {
    queue.Add({.kind = E::PointerDown, .pointer = pointer, .at = pixels, .time = Clock::RealSeconds()});
}
void Input::PointerMoved(int pointer, Vec2 pixels) {
    queue.Add({.kind = E::PointerMoved, .pointer = pointer, .at = pixels});
}
void Input::PointerUp(int pointer, Vec2 pixels) { queue.Add({.kind = E::PointerUp, .pointer = pointer, .at = pixels}); }
void Input::PointerGone(int pointer) { queue.Add({.kind = E::PointerGone, .pointer = pointer}); }
void Input::WheelTurned(Vec2 notches) { queue.Add({.kind = E::WheelTurned, .at = notches}); }
void Input::KeyDown(Key key) { queue.Add({.kind = E::KeyDown, .key = key}); }
void Input::KeyUp(Key key) { queue.Add({.kind = E::KeyUp, .key = key}); }
void Input::TextTyped(std::string text) { queue.Add({.kind = E::Typed, .text = std::move(text)}); }

// ---- the keyboard on the screen

static bool keyboardIsSimulated = false, keyboardIsOpen = false;

void Input::SimulateKeyboard(bool simulated) { keyboardIsSimulated = simulated; }

// The open state is noted before the return, so that a simulated keyboard works on devices that
// have none. SDL counts the box from the top: on a screen 1000 high, a field from 200 to 250
// starts at 750.
void Input::OpenKeyboard(Rect place) {
    keyboardIsOpen = true;
    if (!SDL_HasScreenKeyboardSupport()) return;  // typed characters come anyway
    SDL_Rect box{int(place.left), int(Screen::Size().y - place.Top()), int(place.width), int(place.height)};
    SDL_SetTextInputRect(&box);
    SDL_StartTextInput();
}
void Input::CloseKeyboard() {
    keyboardIsOpen = false;
    if (SDL_HasScreenKeyboardSupport()) SDL_StopTextInput();
}
bool Input::KeyboardIsShown() {
    if (keyboardIsSimulated) return keyboardIsOpen;
    return SDL_HasScreenKeyboardSupport() && SDL_IsScreenKeyboardShown(SDL_GetKeyboardFocus());
}

// ---- pauses

static Holds holds;

// The hold comes first, so that Reaches already answers for the pause while both sides take the
// input from the game.
void Input::Hold(Component& by) {
    holds.Hold(by);
    KeyFrame::TakeFromGame();
    PointerFrame::TakeFromGame();
}
void Input::LetGo(Component& by) { holds.LetGo(by); }
bool Input::IsHeld() { return holds.IsHeld(); }
bool Input::LiesOverGame(const Component* one) { return one && one->object().RunsWithoutTimeScale(); }
// What runs without the time scale, such as a menu over a paused game, gets input even during a
// hold; the rest only when nobody holds.
bool Input::Reaches(const Object& object) { return object.RunsWithoutTimeScale() || !IsHeld(); }

// ---- the frame

void Input::ShowPointer(bool shown) { SDL_ShowCursor(shown ? SDL_ENABLE : SDL_DISABLE); }

void Input::BeginFrame() {
    // The first call subscribes, once for the whole run. The flag then stays set until the next
    // frame reads and clears it, so each change of scene is passed to the queue in one frame only.
    static bool sceneIsNew = [] {
        Scenes::ActiveChanged.Add(nullptr, [] { sceneIsNew = true; });
        return false;
    }();
    Canvas::FollowViews();  // the window may have another shape now
    // Both sides begin before the first entry is handled, and the pointer side ends after the
    // last. Keys and pointers go through one loop, which keeps their order among each other.
    KeyFrame::Begin();
    PointerFrame::Begin();
    lastLook = Clock::RealSeconds();
    for (auto& event : queue.TakeFrame(std::exchange(sceneIsNew, false), InputField::IsThere()))
        event.IsPointer() ? PointerFrame::Handle(event) : KeyFrame::Handle(event);
    PointerFrame::End();
}

void Input::CancelHidden() { PointerFrame::CancelHidden(); }

// The queue is cleared first, or the releases added next would be lost with it. Keys are let go
// through the queue and so come up at the next BeginFrame, whereas pointers are released at once.
void Input::CancelAll() {
    queue.Clear();
    for (Key key : KeyFrame::Down()) KeyUp(key);
    PointerFrame::ReleaseAll();
}

bool Input::HasTouchScreen() { return SDL_GetNumTouchDevices() > 0; }
