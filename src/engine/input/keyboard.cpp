/*
 * Keeps two tables of keys, one with everything and one without what a pause holds back, and
 * answers from the one that the asker may see. Begin clears the changes of the last frame, then
 * Handle adds events in their order, which matters because typed text follows the fate of the key
 * before it.
 */
#include "engine/input/frame.h"
#include "engine/input/input.h"

namespace {

struct Keys {
    std::set<Key> down, wentDown, wentUp;
    std::string typed;
    std::vector<InputEvent> strokes;

    void Take(const InputEvent& event);
};
Keys all, games;      // the game's: without what belongs to a pause
bool isGames = true;  // whether the latest key of this frame is, and so what it types

const Keys& KeysFor(const Component* by) { return Input::LiesOverGame(by) ? all : games; }

void Keys::Take(const InputEvent& event) {
    switch (event.kind) {
    case InputEvent::KeyDown:
        down.insert(event.key);
        wentDown.insert(event.key);
        break;
    case InputEvent::KeyUp:
        // A release counts only if this table saw the key go down, so one pressed during a pause
        // never goes up for the game.
        if (down.erase(event.key)) wentUp.insert(event.key);
        break;
    case InputEvent::Typed: typed += event.text; break;
    default: break;
    }
    if (event.kind != InputEvent::KeyUp) strokes.push_back(event);
}

}  // namespace

void KeyFrame::Begin() {
    for (Keys* keys : {&all, &games}) *keys = {.down = std::move(keys->down)};
    isGames = !Input::IsHeld();
}

void KeyFrame::Handle(const InputEvent& event) {
    all.Take(event);
    if (event.kind == InputEvent::KeyDown) isGames = !Input::IsHeld();
    // After TakeFromGame a key still held is missing here, so its repeats and their text stay out
    // of the game.
    if (event.kind == InputEvent::KeyRepeated) isGames = games.down.contains(event.key);
    if (isGames || event.kind == InputEvent::KeyUp) games.Take(event);
}

const std::set<Key>& KeyFrame::Down() { return all.down; }
void KeyFrame::TakeFromGame() { games = {}; }

bool Input::WentDown(Key key, const Component* by) { return KeysFor(by).wentDown.contains(key); }
bool Input::IsDown(Key key, const Component* by) { return KeysFor(by).down.contains(key); }
bool Input::WentUp(Key key) { return games.wentUp.contains(key); }
const std::string& Input::Typed() { return games.typed; }
const std::vector<InputEvent>& Input::Strokes(const Component* by) { return KeysFor(by).strokes; }
bool Input::AnythingWentDown(const Component* by) {
    return !KeysFor(by).wentDown.empty() || PointerFrame::AnyWentDown(by);
}
