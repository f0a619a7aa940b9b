#include "engine/input/queue.h"
#include <doctest/doctest.h>
#include <map>
#include <random>

using E = InputEvent;

namespace {

/// What each frame gets, one letter an event: "D1" down, "U1" up, "M1" moved for pointer 1; "d"/"u" + key for keys;
/// typed text in quotes. Frames are parted by blanks.
std::string Frames(const std::vector<E>& events, bool hasField) {
    InputQueue queue;
    for (auto& event : events) queue.Add(event);
    std::string told;
    while (!queue.IsEmpty()) {
        if (!told.empty()) told += " ";
        for (auto& event : queue.TakeFrame(false, hasField)) {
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
E Text(std::string text) { return {.kind = E::Typed, .text = std::move(text)}; }

/// What hands do with two fields: letters whose keys overlap, letters without a key, a tablet's words, corrections, and
/// now and then a tap or Tab that leads to the other field, or Enter, which ends the typing.
std::vector<E> RandomHands(std::mt19937& random) {
    std::vector<E> events;
    std::vector<Key> down;
    char next = 'a';
    auto liftAll = [&] {
        for (Key key : std::exchange(down, {})) events.push_back(OfKey(E::KeyUp, key));
    };
    auto press = [&](Key key) {
        if (std::ranges::count(down, key) || random() % 2) liftAll();
        events.push_back(OfKey(E::KeyDown, key));
        down.push_back(key);
    };
    for (int i = 0; i < 25; i++) {
        int what = i ? random() % 14 : 0;
        std::string letter(1, next = next == 'z' ? 'a' : char(next + 1));
        if (what == 0) {
            events.push_back(Pointer(E::PointerDown, 0));
            events.push_back(Pointer(E::PointerUp, 0));
        } else if (what == 1) {
            press(Key::Tab);
        } else if (what == 2) {
            press(Key::Return);
        } else if (what < 5) {
            press(Key::Backspace);
        } else if (what == 5) {
            for (char each : letter + letter) press(Key(each)), liftAll();
            events.push_back(Text(letter + letter));
        } else {
            if (what == 6) press(Key::LeftShift);
            press(what == 7 ? Key::None : Key(letter[0] % 4 + 'a'));
            events.push_back(Text(letter));
        }
    }
    liftAll();
    return events;
}

/// Two fields that listen as those of the app do: to what comes in a frame after the one in which they were chosen.
struct TwoFields {
    std::string words[2];
    int chosen = 0;
    bool isTyping = false;

    void Hear(const std::vector<E>& frame) {
        bool wasChosen = false;
        for (auto& event : frame) {
            if (event.kind == E::PointerDown) isTyping = false;
            if (event.kind == E::PointerUp) Choose(wasChosen);
        }
        for (auto& event : frame) {
            if (!isTyping || wasChosen) break;
            std::string& field = words[chosen];
            if (event.kind == E::Typed) field += event.text;
            if (event.kind != E::KeyDown) continue;
            if (event.key == Key::Backspace && !field.empty()) field.pop_back();
            if (event.key == Key::Return) isTyping = false;
            if (event.key == Key::Tab) Choose(wasChosen);
        }
    }
    void Choose(bool& wasChosen) {
        chosen = !chosen;
        isTyping = wasChosen = true;
    }
};

}  // namespace

TEST_CASE("what is typed comes out as typed, whatever the frames") {
    for (int seed = 0; seed < 3000; seed++) {
        CAPTURE(seed);
        std::mt19937 random(seed);
        bool hasField = seed % 2;
        std::vector<E> events = RandomHands(random);
        TwoFields asTyped, heard;
        std::string typed, text;
        for (auto& event : events) asTyped.Hear({event}), typed += event.text;

        InputQueue queue;
        std::map<Key, int> down;
        size_t frames = 0;
        for (size_t next = 0; next < events.size() || !queue.IsEmpty(); frames++) {
            for (int count = random() % 3 ? 0 : random() % 12; count && next < events.size(); count--)
                queue.Add(events[next++]);
            auto frame = queue.TakeFrame(false, hasField);
            heard.Hear(frame);
            std::map<Key, int> changes;
            for (auto& event : frame) {
                text += event.text;
                if (event.kind == E::KeyDown) down[event.key]++, changes[event.key]++;
                if (event.kind == E::KeyUp) down[event.key]--, changes[event.key]++;
            }
            for (auto [key, count] : changes)
                if (!hasField && key != Key::None && key != Key::LeftShift) REQUIRE(count == 1);
            REQUIRE(frames < 1000);
        }
        CHECK(text == typed);
        for (auto [key, count] : down) CHECK(count == 0);
        if (!hasField) continue;
        CHECK(heard.words[0] == asTyped.words[0]);
        CHECK(heard.words[1] == asTyped.words[1]);
    }
}

TEST_CASE("press and release of one pointer or key never fall into the same frame, but quick taps don't pile up") {
    struct {
        std::vector<E> events;
        const char* frames;
        bool hasField = false;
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
        // the same letter twice: its characters wait with their key, and so do all others; other keys go on
        {{OfKey(E::KeyDown, Key::A), Text("a"), OfKey(E::KeyUp, Key::A), OfKey(E::KeyDown, Key::A), Text("a"),
          OfKey(E::KeyUp, Key::A), OfKey(E::KeyDown, Key::B), Text("b")},
         "dA'a'dB uA dA'a''b' uA"},
        // letters without a key wait for nobody
        {{OfKey(E::KeyDown, Key::None), Text("ö"), OfKey(E::KeyUp, Key::None), OfKey(E::KeyDown, Key::None), Text("ä"),
          OfKey(E::KeyUp, Key::None)},
         "d'ö'ud'ä'u"},
        // a field gets all at once, but what led to it comes before
        {{Pointer(E::PointerDown, 0), Pointer(E::PointerUp, 0), OfKey(E::KeyDown, Key::A), Text("a"),
          OfKey(E::KeyUp, Key::A), OfKey(E::KeyDown, Key::A), Text("a"), OfKey(E::KeyUp, Key::A),
          OfKey(E::KeyDown, Key::Return)},
         "D0 U0 dA'a'uAdA'a'uA dReturn",
         true},
        // a key that is held holds up nothing
        {{OfKey(E::KeyRepeated, Key::Return), OfKey(E::KeyRepeated, Key::Return), Pointer(E::PointerDown, 0),
          OfKey(E::KeyRepeated, Key::Return), Pointer(E::PointerUp, 0)},
         "??D0 ?U0",
         true},
    };
    for (auto& c : cases) {
        CAPTURE(c.frames);
        CHECK(Frames(c.events, c.hasField) == c.frames);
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
