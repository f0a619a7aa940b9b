#pragma once
#include "engine/input/keys.h"
#include "engine/math.h"
#include <string>
#include <vector>

/// One thing that a person did with a pointer or a key.
struct InputEvent {
    enum Kind {
        PointerDown,
        PointerMoved,
        PointerUp,
        PointerGone,
        WheelTurned,
        KeyDown,
        KeyRepeated,
        KeyUp,
        Typed
    } kind;
    int pointer = 0;
    Vec2 at;          // pixels; for the wheel: notches
    double time = 0;  // of a press, by the real time of the clock
    Key key = Key::None;
    bool shift = false, control = false;  // held while the key went down
    std::string text;

    bool IsPointer() const { return kind <= WheelTurned; }
};

/// Holds what came in until its frame. Press and release of one pointer, down and up of one key never fall into the
/// same frame: the later one waits for the next, and all that follows from the same pointer or key waits behind it, as
/// do all characters. Only a release whose pointer has gone down again already doesn't wait: quick taps would be heard
/// later and later where frames are slow.
///
/// A field hears every stroke of a frame, and in order, so where there is one no key waits for itself. But what may
/// lead to another field, or ends the typing, comes a frame behind what was typed before it, and a frame before what
/// follows: Tab, Enter, Escape, a press and its release. A key that is held holds up nothing.
class InputQueue {
public:
    void Add(InputEvent event) { waiting.push_back(std::move(event)); }
    /// While pointers rest, what they did waits as well.
    std::vector<InputEvent> TakeFrame(bool pointersRest = false, bool hasField = false);
    bool IsEmpty() const { return waiting.empty(); }
    /// Forgets all but which fingers were lifted.
    void Clear() {
        std::erase_if(waiting, [](const InputEvent& event) { return event.kind != InputEvent::PointerGone; });
    }

private:
    std::vector<InputEvent> waiting;
};
