#include "engine/input/hand.h"
#include "engine/data/text.h"
#include "engine/drawing/drawable.h"
#include "engine/drawing/screen.h"
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "engine/interface/control.h"
#include <fmt/core.h>
#include <vector>

Vec2 Hand::MiddleOf(const Object& object) {
    if (auto* rectangle = object.Get<Rectangle>()) return rectangle->ToScreen(rectangle->Local().Centre());
    Vec3 at = object.Position();
    if (auto* area = object.Get<PressArea>()) at = object.World() * Vec3(area->centre);
    else if (auto* drawable = object.Get<Drawable>()) at = Vec3(drawable->Bounds().Centre());
    return Input::PixelsOf(object, at.XY());
}

std::string Hand::WhyNot(const Object& object, Vec2& pixels) {
    if (auto* control = object.Get<Control>(); control && !control->Works()) return "it is switched off";
    pixels = MiddleOf(object);
    if (!Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(pixels)) return "it is not on the screen";
    Object* there = Input::Under(pixels);
    if (there && there != &object && !there->IsBelow(object) && !object.IsBelow(*there))
        return fmt::format("'{}' lies over it", there->name);
    return {};
}

/// Down, some moves, up, each in a frame of its own.
static Hand::Work Finger(Hand::Aim aim, std::function<Vec2()> to, int moves) {
    return [=, frame = 0, from = Vec2{}, target = Vec2{}]() mutable -> std::string {
        if (frame == 0) {
            if (std::string reason = aim(from); !reason.empty()) return reason;
            target = to ? to() : from;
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

Hand::Work Hand::Tap(Aim at) { return Finger(std::move(at), nullptr, 0); }
Hand::Work Hand::Hold(Aim at) { return Finger(std::move(at), nullptr, 64); }
Hand::Work Hand::Drag(Aim from, std::function<Vec2()> to) { return Finger(std::move(from), std::move(to), 12); }

/// One key or character at a time, down in one frame and up in the next.
static Hand::Work Strokes(std::vector<std::pair<Key, std::string>> strokes) {
    return [=, frame = size_t(0)]() mutable -> std::string {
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

Hand::Work Hand::Press(Key key) {
    std::string typed;
    if (key > Key::Space && key < Key::Delete) typed = std::string(1, char(key));
    if (key == Key::Space) typed = " ";
    return Strokes({{key, typed}});
}

Hand::Work Hand::Type(const std::string& text) {
    std::vector<std::pair<Key, std::string>> strokes;
    for (char32_t character : Characters(text)) {
        Key key = character < 128 ? Key(std::tolower(int(character))) : Key::None;
        strokes.push_back({NameOf(key).empty() ? Key::None : key, Utf8(character)});
    }
    return Strokes(strokes);
}
