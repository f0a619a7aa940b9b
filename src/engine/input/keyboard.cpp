#include "engine/input/frame.h"
#include "engine/input/input.h"

namespace {

std::set<Key> down, wentDown, wentUp;
std::string typed;
std::vector<InputEvent> strokes;

}  // namespace

void KeyFrame::Begin() {
    wentDown.clear();
    wentUp.clear();
    typed.clear();
    strokes.clear();
}

void KeyFrame::Handle(const InputEvent& event) {
    switch (event.kind) {
    case InputEvent::KeyDown:
        down.insert(event.key);
        wentDown.insert(event.key);
        break;
    case InputEvent::KeyUp:
        if (down.erase(event.key)) wentUp.insert(event.key);
        break;
    case InputEvent::Typed: typed += event.text; break;
    default: break;
    }
    if (event.kind != InputEvent::KeyUp) strokes.push_back(event);
}

const std::set<Key>& KeyFrame::Down() { return down; }

bool Input::WentDown(Key key) { return wentDown.contains(key); }
bool Input::IsDown(Key key) { return down.contains(key); }
bool Input::WentUp(Key key) { return wentUp.contains(key); }
const std::string& Input::Typed() { return typed; }
const std::vector<InputEvent>& Input::Strokes() { return strokes; }
bool Input::AnythingWentDown() { return !wentDown.empty() || PointerFrame::AnyWentDown(); }
