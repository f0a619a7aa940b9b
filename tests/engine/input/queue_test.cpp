#include "engine/input/queue.h"
#include <doctest/doctest.h>

using E = InputEvent;

namespace {

/// What each frame gets, one letter an event: "D1" down, "U1" up, "M1" moved for pointer 1; "d"/"u" + key for keys;
/// typed text in quotes. Frames are parted by blanks.
std::string Frames(const std::vector<E>& events) {
    InputQueue queue;
    for (auto& event : events) queue.Add(event);
    std::string told;
    while (!queue.IsEmpty()) {
        if (!told.empty()) told += " ";
        for (auto& event : queue.TakeFrame()) {
            std::string pointer = std::to_string(event.pointer), key{NameOf(event.key)};
            switch (event.kind) {
            case E::PointerDown: told += "D" + pointer; break;
            case E::PointerUp: told += "U" + pointer; break;
            case E::PointerMoved: told += "M" + pointer; break;
            case E::KeyDown: told += "d" + key; break;
            case E::KeyUp: told += "u" + key; break;
            case E::Typed: told += "'" + event.text + "'"; break;
            default: told += "?";
            }
        }
    }
    return told;
}

E Pointer(E::Kind kind, int number) { return {.kind = kind, .pointer = number}; }
E OfKey(E::Kind kind, Key key) { return {.kind = kind, .key = key}; }
E Text(const char* text) { return {.kind = E::Typed, .text = text}; }

}  // namespace

TEST_CASE("press and release of one pointer or key never fall into the same frame, but quick taps don't pile up") {
    struct {
        std::vector<E> events;
        const char* frames;
    } cases[] = {
        {{Pointer(E::PointerDown, 0), Pointer(E::PointerUp, 0)}, "D0 U0"},
        // what follows from the same pointer keeps its order; others go on
        {{Pointer(E::PointerDown, 0), Pointer(E::PointerUp, 0), Pointer(E::PointerMoved, 0), Pointer(E::PointerDown, 0),
          Pointer(E::PointerDown, 1)},
         "D0U0M0D1 D0"},
        {{Pointer(E::PointerDown, 0), Pointer(E::PointerUp, 0), Pointer(E::PointerGone, 0), Pointer(E::PointerDown, 0),
          Pointer(E::PointerUp, 0), Pointer(E::PointerGone, 0)},
         "D0U0? D0 U0?"},
        {{Pointer(E::PointerDown, 0), Pointer(E::PointerMoved, 0), Pointer(E::PointerUp, 0)}, "D0M0 U0"},
        {{OfKey(E::KeyDown, Key::A), OfKey(E::KeyDown, Key::B), OfKey(E::KeyUp, Key::A), OfKey(E::KeyUp, Key::B)},
         "dAdB uAuB"},
        // the same letter twice: its characters wait with their key
        {{OfKey(E::KeyDown, Key::A), Text("a"), OfKey(E::KeyUp, Key::A), OfKey(E::KeyDown, Key::A), Text("a"),
          OfKey(E::KeyUp, Key::A)},
         "dA'a' uA dA'a' uA"},
    };
    for (auto& c : cases) {
        CAPTURE(c.frames);
        CHECK(Frames(c.events) == c.frames);
    }
}

TEST_CASE("keys have the names and numbers that scenes use") {
    struct {
        const char* name;
        int number;
    } cases[] = {
        {"Backspace", 8},   {"Space", 32},   {"Asterisk", 42}, {"Alpha7", 55},
        {"f", 102},         {"J", 106},      {"Keypad9", 265}, {"KeypadEquals", 272},
        {"LeftArrow", 276}, {"PageUp", 280}, {"F12", 293},     {"Help", 315},
        {"no key", 0},      {"", 0},
    };
    for (auto& c : cases) {
        CAPTURE(c.name);
        CHECK(int(KeyNamed(c.name)) == c.number);
        if (c.number) CHECK(KeyNamed(NameOf(Key(c.number))) == Key(c.number));
    }
}
