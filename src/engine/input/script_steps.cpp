/*
 * Makers that turn the words of a step into a closure, which is called again until it returns an
 * empty reason. Words that a maker can't use are refused at once, but objects are looked up only
 * inside the closures, so a step may name something that appears later. Pointers and keys go
 * through Hand and Input. A listener keeps what is logged; steps that act empty it, and `log`
 * searches what has come since.
 */
#include "engine/input/script_steps.h"
#include "engine/app.h"
#include "engine/clock.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "engine/input/hand.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/scene/scenes.h"
#include <algorithm>
#include <deque>
#include <stdexcept>

// What a person can do. Every step goes through the same queue as a real hand.

namespace {

using Scripts::Work;

// ---- log lines since the last thing that was done

class Listener : public LogHandler {
public:
    std::deque<std::string> lines;

    void LogFormat(LogKind kind, std::string_view context, const std::string& text) override {
        // Step logs each step's own line under "script". If that were kept, `log done` would find
        // its own words and come true at once.
        if (context != "script") lines.push_back(text);
        LogHandler::LogFormat(kind, context, text);
    }
    void LogException(const std::string& message, const std::string& stack, std::string_view context) override {
        // Just the message is kept, so `log` can't match words of the stack.
        lines.push_back(message);
        LogHandler::LogException(message, stack, context);
    }
};

// Installed on the first call and never destroyed, so it can still take lines that are logged
// while the program ends.
Listener& Heard() {
    static Listener* listener = [] {
        auto* made = new Listener;
        made->Install();
        return made;
    }();
    return *listener;
}

// ---- finding what a person would see

/// An active object by its name, or by a path that begins with a name: "keyboard/7".
Object* Seen(const std::string& name) {
    // The whole name is tried first, so an object with a slash in its own name is found before the
    // name is read as a path. "keyboard/7" then splits at the first slash, and all the rest goes
    // to Child.
    Object* object = Scenes::Find(name);
    size_t slash = name.find('/');
    if (object || slash == name.npos) return object;
    Object* top = Scenes::Find(name.substr(0, slash));
    object = top ? top->Child(name.substr(slash + 1)) : nullptr;
    return object && object->IsActive() ? object : nullptr;
}

// Throws where Seen returns null. Out of a step's work that ends the run, while a null from Seen
// lets the step go on waiting.
Object& Named(const std::string& name) {
    if (Object* object = Seen(name)) return *object;
    throw std::runtime_error("there is no '" + name + "'");
}

/// A place in the units of the main camera, or of a canvas where no camera is.
Vec2 OnScreen(Vec2 place) {
    Camera* camera = Camera::Main();
    // Without a camera the screen counts as 1536 units high, with its centre as origin. On
    // 1024x768 pixels the factor is 0.5, so {100, 200} becomes {50, 100} + {512, 384} = {562,
    // 484}.
    return camera ? camera->ToScreen(Vec3(place)) : place * (Screen::Size().y / 1536) + Screen::Size() * 0.5f;
}

// Exactly two numbers make a place: "600 450" does, "600" and "card 600 450" don't. An object
// whose name reads as two numbers can't be reached through At.
std::optional<Vec2> PlaceIn(const std::string& words) {
    auto parts = Split(words, ' ', EmptyParts::Drop);
    if (parts.size() != 2) return {};
    auto x = ReadFloat(parts[0]), y = ReadFloat(parts[1]);
    return x && y ? std::optional(Vec2{*x, *y}) : std::nullopt;
}

float NumberIn(const std::string& words) {
    auto number = ReadFloat(words);
    if (!number) throw std::invalid_argument("'" + words + "' is no number");
    return *number;
}

// ---- the steps

/// A place on the screen named by a script: "600 450" in the units of the main camera, or an object's name.
Hand::Aim At(const std::string& words) {
    return [=](Vec2& pixels) -> std::string {
        if (auto place = PlaceIn(words)) {
            pixels = OnScreen(*place);
        } else {
            Object* object = Seen(words);
            std::string reason = object ? Hand::WhyNot(*object, pixels) : "no active object has that name";
            if (!reason.empty()) return reason;
        }
        // Reached only when there is a place to press, so what was logged while the step still
        // waited is dropped too.
        Heard().lines.clear();
        return "";
    };
}

Work Tap(const std::string& words) {
    if (words.empty()) throw std::invalid_argument("tap what?");
    return Hand::Tap(At(words));
}

/// One finger after the other goes down; a second later all go up.
Work HoldAll(const std::vector<std::string>& names) {
    // With two names, calls 1 and 2 put down fingers 0 and 1, calls 3 to 66 count `frames` from 1
    // to 64 with the release at 64, and call 67 ends the step. A finger whose object can't be
    // pressed yet waits while the earlier ones stay down.
    return [=, fingers = std::vector<Vec2>(), frames = 0]() mutable -> std::string {
        if (int finger = int(fingers.size()); finger < int(names.size())) {
            Vec2 place;
            if (std::string reason = At(names[finger])(place); !reason.empty()) return reason;
            Input::PointerMoved(finger, place);
            Input::PointerDown(finger, place);
            fingers.push_back(place);
        } else if (++frames == 64) {
            // Each is lifted where it went down, even if its object has moved since.
            for (finger = 0; finger < int(fingers.size()); finger++) Input::PointerUp(finger, fingers[finger]);
        }
        return frames > 64 ? "" : "the fingers are down";
    };
}

Work Hold(const std::string& words) {
    // Split takes a single character, hence the detour over a line break, which no line of a
    // script contains. Names may hold blanks, and a + without blanks around it.
    auto names = Split(Replace(words, " + ", "\n"), '\n');
    return names.size() > 1 ? HoldAll(names) : Hand::Hold(At(words));
}

/// "card 600 450", in the units of the card's own place, or "card -> slot".
Work Drag(const std::string& words) {
    if (size_t arrow = words.find(" -> "); arrow != words.npos) {
        std::vector<std::function<Vec2()>> stops;
        // "card -> slot -> bin" starts at "card" and stops at "slot" and "bin"; the 4 is the
        // length of " -> ". Each stop is looked up when it is asked for, so it may appear or move
        // during the drag.
        for (const std::string& stop : Split(Replace(words.substr(arrow + 4), " -> ", "\n"), '\n'))
            stops.push_back([stop] { return Hand::MiddleOf(Named(stop)); });
        return Hand::DragAlong(At(words.substr(0, arrow)), stops);
    }
    auto parts = Split(words, ' ', EmptyParts::Drop);
    // The last two words are the place and all before them is the name, which may hold blanks:
    // "red card 600 450" gives "red card" and {600, 450}. Fewer than three words leave no room for
    // a name.
    auto place = parts.size() < 3 ? std::nullopt : PlaceIn(parts[parts.size() - 2] + " " + parts.back());
    if (!place) throw std::invalid_argument("where to?");
    parts.resize(parts.size() - 2);
    std::string name = Join(parts, " ");
    return Hand::Drag(At(name), [name, to = *place] { return Input::PixelsOf(Named(name), to); });
}

/// Keys are done something with at once.
Work Now(Work strokes) {
    return [=, begun = false]() mutable {
        // On the first call only: strokes may go on over several calls, and what they cause in
        // between has to stay for `log`.
        if (!std::exchange(begun, true)) Heard().lines.clear();
        return strokes();
    };
}

Work PressKey(const std::string& name) {
    Key key = KeyNamed(name);
    if (key == Key::None) throw std::invalid_argument("there is no key '" + name + "'");
    return Now(Hand::Press(key));
}

Work Type(const std::string& text) { return Now(Hand::Type(text)); }

Work ShapeScreen(const std::string& words) {
    int width = 0, height = 0;
    float inset = 0, dots = 0;
    // "1600x720 100 300" fills all four. "1600x720" fills two, which is enough, and leaves inset
    // and dots at 0.
    if (std::sscanf(words.c_str(), "%dx%d %f %f", &width, &height, &inset, &dots) < 2)
        throw std::invalid_argument("how large? Like 1280x720");
    return [=] {
        Screen::Resize(width, height);
        Screen::Pretend(inset, dots);
        return "";
    };
}

Work Sleep(const std::string& words) {
    return [time = NumberIn(words), begun = Clock::RealSeconds()] {
        return Clock::RealSeconds() - begun < time ? "it sleeps" : "";
    };
}

Work WaitFor(const std::string& name) {
    return [=] { return Seen(name) ? "" : "no active object has that name"; };
}

/// Lines are used up, so that the same words can be waited for again.
Work WaitForLog(const std::string& text) {
    return [=]() -> std::string {
        auto& lines = Heard().lines;
        auto found = std::ranges::find_if(lines, [&](const std::string& line) { return line.find(text) != line.npos; });
        if (found == lines.end()) return "no such line was logged";
        // Lines before the found one go too, so several `log` steps have to follow the order of
        // logging: after a, b, c a wait for b leaves only c.
        lines.erase(lines.begin(), found + 1);
        return "";
    };
}

Work Shoot(const std::string& file) {
    return [=, frame = 0]() mutable {
        // The first call only waits, so the picture is taken one call later.
        if (frame++ == 0) return "it waits for what was done last to be drawn";
        Screen::Save(file);
        return "";
    };
}

Work GoAway(const std::string& words) {
    Scripts::NeedSimulatedClock();
    // Begin makes the work on trial, so leaving must not happen in the maker but in the first call
    // of the work; -1 means that it hasn't left yet.
    return [time = NumberIn(words), begun = -1.0]() mutable {
        if (begun < 0) {
            begun = Clock::RealSeconds();
            App::GoAway(time);
        }
        return Clock::RealSeconds() - begun < time ? "it is away" : "";
    };
}

Work Quit(const std::string&) {
    return [] {
        App::Quit();
        return "";
    };
}

}  // namespace

std::map<std::string, Scripts::Kind> Scripts::UsualSteps() {
    // Listening starts when the kinds are first looked up, before any step runs, so even a `log`
    // at the very start finds earlier lines.
    Heard();
    // `true` marks steps whose length the script itself sets, by a text or by seconds; the limit
    // of 120 s is not for them.
    return {{"wait", {WaitFor}},      {"tap", {Tap}},           {"hold", {Hold}},          {"drag", {Drag}},
            {"key", {PressKey}},      {"type", {Type, true}},   {"log", {WaitForLog}},     {"shot", {Shoot}},
            {"sleep", {Sleep, true}}, {"away", {GoAway, true}}, {"screen", {ShapeScreen}}, {"quit", {Quit}}};
}
