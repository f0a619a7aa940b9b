/*
 * Builds closures that act out a finger or a keyboard, one step per call, and say what they still
 * wait for. Finger and Strokes do the work; the functions around them choose stops, moves and
 * keys. Each closure counts its own steps, so it needs one call per frame. Once it has returned
 * nothing, further calls post nothing.
 */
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
    // The area's centre is in the object's own units and has to go through World first.
    if (auto* area = object.Get<PressArea>()) at = object.World() * Vec3(area->centre);
    else if (auto* drawable = object.Get<Drawable>()) at = Vec3(drawable->Bounds().Centre());
    return Input::PixelsOf(object, at.XY());
}

std::string Hand::WhyNot(const Object& object, Vec2& pixels) {
    if (auto* control = object.Get<Control>(); control && !control->Works()) return "it is switched off";
    if (!Input::Reaches(object)) return "the game is paused";
    pixels = MiddleOf(object);
    if (!Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(pixels)) return "it is not on the screen";
    Object* there = Input::Under(pixels);
    // An empty place is no obstacle, nor is a child or a parent, such as the text on a button.
    if (there && there != &object && !there->IsBelow(object) && !object.IsBelow(*there))
        return fmt::format("'{}' lies over it", there->name);
    if (Input::IsSecondTap(pixels)) return "something else was tapped there just now";
    return {};
}

/// Down, so many moves to each stop, up; each in a frame of its own. Without a stop the finger stays where it is.
static Hand::Work Finger(Hand::Aim aim, std::vector<std::function<Vec2()>> stops, int moves) {
    return [=, frame = 0, way = std::vector<Vec2>()]() mutable -> std::string {
        // A tap has 0 moves: down in frame 0, up in frame 1, done in frame 2. Two stops of 12
        // moves each end at frame 24, and the finger lifts in frame 25.
        int lastMove = moves * std::max(1, int(stops.size()));
        if (frame == 0) {
            Vec2 from;
            // The counter stays at 0 while the aim has a reason, so nothing is posted and the next
            // call asks again.
            if (std::string reason = aim(from); !reason.empty()) return reason;
            way = {from};
            for (auto& stop : stops) way.push_back(stop());
            if (stops.empty()) way.push_back(from);
            Input::PointerMoved(0, from);
            Input::PointerDown(0, from);
        } else if (frame <= lastMove) {
            // With 12 moves, frame 12 is still leg 0 and reaches its end at 12 / 12; frame 13
            // begins leg 1 at 1 / 12.
            int leg = (frame - 1) / moves;
            Input::PointerMoved(0, way[leg] + (way[leg + 1] - way[leg]) * (float(frame - leg * moves) / moves));
        } else if (frame == lastMove + 1) {
            Input::PointerUp(0, way.back());
        } else {
            return "";
        }
        frame++;
        return "the finger is on its way";
    };
}

Hand::Work Hand::Tap(Aim at) { return Finger(std::move(at), {}, 0); }
Hand::Work Hand::Hold(Aim at) { return Finger(std::move(at), {}, 64); }
Hand::Work Hand::Drag(Aim from, std::function<Vec2()> to) { return DragAlong(std::move(from), {std::move(to)}); }
Hand::Work Hand::DragAlong(Aim from, std::vector<std::function<Vec2()>> stops) {
    return Finger(std::move(from), std::move(stops), 12);
}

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
        // 'A' goes down as Key::A, 97, but types "A". A character without a named key, such as
        // '{', still arrives as text, with Key::None.
        strokes.push_back({NameOf(key).empty() ? Key::None : key, Utf8(character)});
    }
    return Strokes(strokes);
}
