#include "engine/app.h"
#include "engine/clock.h"
#include "engine/data/numbers.h"
#include "engine/data/text.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "engine/input/script_steps.h"
#include "engine/interface/control.h"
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
        if (context != "script") lines.push_back(text);
        LogHandler::LogFormat(kind, context, text);
    }
    void LogException(const std::string& message, const std::string& stack, std::string_view context) override {
        lines.push_back(message);
        LogHandler::LogException(message, stack, context);
    }
};

Listener& Heard() {
    static Listener* listener = [] { auto* made = new Listener; made->Install(); return made; }();
    return *listener;
}

// ---- finding what a person would see

/// The middle of an object on the screen.
Vec2 MiddleOf(const Object& object) {
    if (auto* rectangle = object.Get<Rectangle>()) return rectangle->ToScreen(rectangle->Local().Centre());
    Vec3 at = object.Position();
    if (auto* area = object.Get<PressArea>()) at = object.World() * Vec3(area->centre);
    else if (auto* drawable = object.Get<Drawable>()) at = Vec3(drawable->Bounds().Centre());
    return Input::PixelsOf(object, at.XY());
}

/// An active object by its name, or by a path that begins with a name: "keyboard/7".
Object* Seen(const std::string& name) {
    Object* object = Scenes::Find(name);
    size_t slash = name.find('/');
    if (object || slash == name.npos) return object;
    Object* top = Scenes::Find(name.substr(0, slash));
    object = top ? top->Child(name.substr(slash + 1)) : nullptr;
    return object && object->IsActive() ? object : nullptr;
}

Object& Named(const std::string& name) {
    if (Object* object = Seen(name)) return *object;
    throw std::runtime_error("there is no '" + name + "'");
}

/// A place in the units of the main camera, or of a canvas where no camera is.
Vec2 OnScreen(Vec2 place) {
    Camera* camera = Camera::Main();
    return camera ? camera->ToScreen(Vec3(place)) : place * (Screen::Size().y / 1536) + Screen::Size() * 0.5f;
}

/// Why a person could not press an object now; nothing when it can be.
std::string WhyNot(const std::string& name, Vec2& place) {
    Object* object = Seen(name);
    if (!object) return "no active object has that name";
    if (auto* control = object->Get<Control>(); control && !control->Works()) return "it is switched off";
    place = MiddleOf(*object);
    if (!Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(place)) return "it is not on the screen";
    Object* there = Input::Under(place);
    if (there && there != object && !there->IsBelow(*object) && !object->IsBelow(*there))
        return "'" + there->name + "' lies over it";
    return {};
}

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
Work At(const std::string& words, std::function<std::string(Vec2 pixels)> act) {
    bool found = false;
    Vec2 pixels;
    return [=]() mutable -> std::string {
        if (!found) {
            if (auto place = PlaceIn(words)) pixels = OnScreen(*place);
            else if (auto reason = WhyNot(words, pixels); !reason.empty()) return reason;
            found = true;
            Heard().lines.clear();
        }
        return act(pixels);
    };
}

/// Down, some moves, up, each in a frame of its own. A tap is a drag without a way.
std::function<std::string(Vec2)> Hand(std::function<Vec2(Vec2 from)> to, int moves) {
    return [=, frame = 0, target = Vec2{}](Vec2 from) mutable -> std::string {
        if (frame == 0) {
            target = to(from);
            Input::PointerMoved(0, from);
            Input::PointerDown(0, from);
        } else if (frame <= moves) {
            Input::PointerMoved(0, from + (target - from) * (float(frame) / moves));
        } else if (frame == moves + 1) {
            Input::PointerUp(0, target);
        } else {
            return "";
        }
        frame++;
        return "the finger is on its way";
    };
}

Work Tap(const std::string& words) {
    if (words.empty()) throw std::invalid_argument("tap what?");
    return At(words, Hand([](Vec2 from) { return from; }, 0));
}

/// "card 600 450", in the units of the card's own place, or "card -> slot".
Work Drag(const std::string& words) {
    constexpr int moves = 12;
    if (size_t arrow = words.find(" -> "); arrow != words.npos) {
        std::string target = words.substr(arrow + 4);
        return At(words.substr(0, arrow), Hand([target](Vec2) { return MiddleOf(Named(target)); }, moves));
    }
    auto parts = Split(words, ' ', EmptyParts::Drop);
    auto place = parts.size() < 3 ? std::nullopt : PlaceIn(parts[parts.size() - 2] + " " + parts.back());
    if (!place) throw std::invalid_argument("where to?");
    parts.resize(parts.size() - 2);
    std::string name = Join(parts, " ");
    return At(name, Hand([name, to = *place](Vec2) { return Input::PixelsOf(Named(name), to); }, moves));
}

/// One key or character at a time, down in one frame and up in the next.
Work Strokes(std::vector<std::pair<Key, std::string>> strokes) {
    return [=, frame = size_t(0)]() mutable -> std::string {
        if (frame == 0) Heard().lines.clear();
        if (frame > 0 && frame % 2 == 1) Input::KeyUp(strokes[frame / 2].first);
        if (frame % 2 == 0) {
            if (frame / 2 == strokes.size()) return "";
            auto& [key, text] = strokes[frame / 2];
            Input::KeyDown(key);
            if (!text.empty()) Input::TextTyped(text);
        }
        frame++;
        return "it is typing";
    };
}

Work PressKey(const std::string& name) {
    Key key = KeyNamed(name);
    if (key == Key::None) throw std::invalid_argument("there is no key '" + name + "'");
    std::string typed;
    if (key > Key::Space && key < Key::Delete) typed = std::string(1, char(key));
    if (key == Key::Space) typed = " ";
    return Strokes({{key, typed}});
}

Work Type(const std::string& text) {
    std::vector<std::pair<Key, std::string>> strokes;
    for (char32_t character : Characters(text)) {
        Key key = character < 128 ? Key(std::tolower(int(character))) : Key::None;
        strokes.push_back({NameOf(key).empty() ? Key::None : key, Utf8(character)});
    }
    return Strokes(strokes);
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
        lines.erase(lines.begin(), found + 1);
        return "";
    };
}

Work Shoot(const std::string& file) {
    return [=, frame = 0]() mutable {
        if (frame++ == 0) return "it waits for what was done last to be drawn";
        Screen::Save(file);
        return "";
    };
}

Work GoAway(const std::string& words) {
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

} // namespace

std::map<std::string, Scripts::Kind> Scripts::UsualSteps() {
    Heard();
    return {{"wait", {WaitFor}}, {"tap", {Tap}},       {"drag", {Drag}},        {"key", {PressKey}},     {"type", {Type, true}},
            {"log", {WaitForLog}}, {"shot", {Shoot}}, {"sleep", {Sleep, true}}, {"away", {GoAway, true}}, {"quit", {Quit}}};
}
