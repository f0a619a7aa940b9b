#include "engine/clock.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/input/frame.h"
#include "engine/input/hit.h"
#include "engine/input/input.h"
#include "engine/interface/control.h"
#include "engine/scene/guard.h"
#include <algorithm>
#include <array>
#include <utility>

Event<const Press&> Input::Released;
Event<Input::Direction, float, Object*> Input::Swiped;

namespace {

constexpr float leastSwipe = 30;    // scene units
constexpr double soonAgain = 0.4;   // seconds
constexpr double longEnough = 1;    // seconds: whoever still taps there wants something else
constexpr double together = 0.1;    // seconds between two fingers of one tap
constexpr float fingertip = 0.07f;  // of the screen's height: as far apart taps still are in the same place

using Objects = std::vector<Ref<Object>>;
bool IsIn(const Objects& list, const Ref<Object>& object) { return std::ranges::find(list, object) != list.end(); }

/// What one pointer does.
struct Grip {
    Input::Pointer pointer;
    Ref<Object> pressed;  // gets the release
    Ref<Object> drags;    // would take a drag, or has taken it
    bool isDragging = false;
    double since = 0;     // when it went down, by real time
    Ref<Object> tapped;   // what it pressed then
    Objects over;         // what it lies over, with the parents on a canvas
    Objects meant;        // the controls that its press can have meant
    double answered = 0;  // when one of them answered a tap before it; 0 = it will answer this one
    bool isGone = false;  // a finger that was lifted
    bool isGames = true;  // no pause has taken it

    Press On(const Object& object) const {
        return {pointer.number, Input::PlaceFor(object, pointer.pixels), Input::PlaceFor(object, pointer.begin),
                pointer.pixels, std::ranges::any_of(over, [&](auto& below) { return below == &object; })};
    }
};

std::vector<Grip> grips;
std::vector<Input::Pointer> pointers, gamesPointers;  // as the program sees them
bool severalPointers = true;

/// Calls the handlers of an object that is still there. Any of them may hide, move or destroy what it likes.
template <class Call> void Tell(const Ref<Object>& object, Call call) {
    if (!object) return;
    std::vector<Ref<Component>> there(object->Components().begin(), object->Components().end());
    for (auto& component : there) {
        auto* handler = dynamic_cast<PressHandler*>(component.Get());
        if (handler && component->IsOn()) Guarded(component.Get(), [&] { call(*handler); });
    }
}

void Tell(const Grip& grip, const Ref<Object>& object, void (PressHandler::*call)(const Press&)) {
    if (!object) return;
    Press press = grip.On(*object);
    Tell(object, [&](PressHandler& handler) { (handler.*call)(press); });
}

/// Enter and leave go to all that lies under the pointer, parents included: a text over a button does not leave the
/// button.
void LieOver(Grip& grip, Object* top) {
    Objects now;
    for (Object* object = top; object; object = object->Get<Rectangle>() ? object->Parent() : nullptr)
        now.push_back(object);
    if (now == grip.over) return;
    auto before = std::exchange(grip.over, now);
    for (auto& object : before)
        if (object && object->IsActive() && !IsIn(now, object)) Tell(grip, object, &PressHandler::PointerLeft);
    for (size_t i = now.size(); i--;)
        if (!IsIn(before, now[i])) Tell(grip, now[i], &PressHandler::PointerEntered);
}

/// The topmost thing there. In a pause, what belongs to the game only stops the press.
Object* TopReached(Vec2 pixels) {
    Object* top = Hit::Top(pixels);
    return top && Input::Reaches(*top) ? top : nullptr;
}

// ---- the second tap

/// The last taps on controls.
struct Tap {
    Vec2 pixels;
    double end;       // by real time; most controls answer a tap at its end
    double answered;  // the end of the one that a control answered: this one, or the first of several
    Objects meant;    // the controls that lay there and close by when it began
    bool isGames;     // not that of a menu over a game
};
std::vector<Tap> taps;

Object* PressedAt(Vec2 pixels) { return Hit::Nearest(TopReached(pixels), &PressHandler::TakesPress); }
Control* ControlAt(Vec2 pixels) {
    Object* there = PressedAt(pixels);
    return there ? there->Get<Control>() : nullptr;
}

Objects ControlsAround(Vec2 pixels) {
    constexpr int steps = 2;  // none is so small that it lies between them
    float step = fingertip * Screen::Size().y / steps;
    Objects controls;
    for (int x = -steps; x <= steps; x++)
        for (int y = -steps; y <= steps; y++)
            if (Control* control = ControlAt(pixels + Vec2(x * step, y * step)))
                controls.emplace_back(&control->object());
    return controls;
}

bool IsSamePlace(Vec2 a, Vec2 b) {
    return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)) <= fingertip * Screen::Size().y;
}

/// Nothing where no control was tapped just before `time`.
const Tap* TapJustBefore(Vec2 pixels, double time) {
    auto last = std::find_if(taps.rbegin(), taps.rend(), [&](const Tap& tap) {
        return time - tap.end < soonAgain && time - tap.answered < longEnough && IsSamePlace(pixels, tap.pixels);
    });
    return last == taps.rend() ? nullptr : &*last;
}

bool IsSecond(const Tap* before, Vec2 pixels) {
    Object* there = before ? PressedAt(pixels) : nullptr;
    if (!there || IsIn(before->meant, there)) return false;
    bool wasBelowMenu = !before->isGames && !there->RunsWithoutTimeScale();
    return there->Get<Control>() || wasBelowMenu;
}

/// Two fingertips on one control are one tap, that of the first. What is dragged goes with the last finger.
bool CameWithAnother(const Grip& grip) {
    return std::ranges::any_of(grips, [&](const Grip& first) {
        return &first != &grip && first.tapped == grip.pressed && std::abs(grip.since - first.since) < together;
    });
}

void Down(Grip& grip, double time) {
    grip.isGames = !Input::IsHeld();
    Object* top = TopReached(grip.pointer.pixels);
    LieOver(grip, top);
    grip.pointer.begin = grip.pointer.pixels;
    grip.pressed = Hit::Nearest(top, &PressHandler::TakesPress);
    grip.drags = Hit::Nearest(top, &PressHandler::TakesDrag);
    grip.since = time;

    const Tap* before = TapJustBefore(grip.pointer.begin, time);
    bool isSecondTap = IsSecond(before, grip.pointer.begin);
    Control* control = ControlAt(grip.pointer.begin);
    bool isAnswered = !isSecondTap && control && control->Works();
    if (isAnswered) grip.meant = ControlsAround(grip.pointer.begin);
    else grip.meant = before ? before->meant : Objects();  // a third tap may follow
    grip.answered = isAnswered || !before ? 0 : before->answered;
    if (isSecondTap) {
        grip.isGames &= before->isGames;
        if (grip.drags == grip.pressed) grip.drags = nullptr;
        grip.pressed = nullptr;
    } else if (control && grip.drags != grip.pressed && CameWithAnother(grip)) {
        grip.pressed = nullptr;
    }
    grip.tapped = grip.pressed;
    Tell(grip, grip.pressed, &PressHandler::Pressed);
}

void Cancel(Grip& grip) {
    Ref<Object> pressed = std::exchange(grip.pressed, nullptr), piece = std::exchange(grip.drags, nullptr);
    bool wasDragged = std::exchange(grip.isDragging, false);
    Tell(pressed, [](PressHandler& handler) { handler.Cancelled(); });
    if (wasDragged) Tell(grip, piece, &PressHandler::DragEnded);
}

/// In pixels: about a thirtieth of an inch, so that a tap may tremble.
float DragThreshold() { return std::max(5.0f, std::floor(Screen::DotsPerInch() * 5 / 160)); }

void Drag(Grip& grip) {
    if (!grip.drags) return;
    if (!grip.isDragging) {
        if ((grip.pointer.pixels - grip.pointer.begin).Length() < DragThreshold()) return;
        grip.isDragging = true;
        if (grip.pressed != grip.drags)
            Tell(std::exchange(grip.pressed, nullptr), [](PressHandler& handler) { handler.Cancelled(); });
        Tell(grip, grip.drags, &PressHandler::DragBegan);
    }
    // A swipe is no tap, but whoever taps again and again may tremble.
    if (grip.answered == 0 || !IsSamePlace(grip.pointer.begin, grip.pointer.pixels)) grip.meant.clear();
    if (grip.isDragging) Tell(grip, grip.drags, &PressHandler::Dragged);
}

void TellSwipe(const Grip& grip, Object* pressed) {
    Vec2 way = (grip.pointer.pixels - grip.pointer.begin) * (1536 / Screen::Size().y);
    if (Camera* camera = Camera::Main())
        way = (camera->ToWorld(grip.pointer.pixels) - camera->ToWorld(grip.pointer.begin)).XY();
    bool sideways = std::abs(way.x) >= std::abs(way.y);
    float length = std::abs(sideways ? way.x : way.y);
    if (length < leastSwipe) return;
    using Input::Direction;
    if (sideways) Input::Swiped.Raise(way.x < 0 ? Direction::Left : Direction::Right, length, pressed);
    else Input::Swiped.Raise(way.y < 0 ? Direction::Down : Direction::Up, length, pressed);
}

void Up(Grip& grip) {
    Object* top = TopReached(grip.pointer.pixels);
    LieOver(grip, top);
    Ref<Object> pressed = std::exchange(grip.pressed, nullptr), piece = std::exchange(grip.drags, nullptr);
    bool wasDragged = std::exchange(grip.isDragging, false);

    Press press{grip.pointer.number, grip.pointer.pixels, grip.pointer.begin, grip.pointer.pixels, false};
    if (pressed) press = grip.On(*pressed);
    Tell(pressed, [&](PressHandler& handler) { handler.Released(press); });
    if (press.over && !wasDragged) Tell(pressed, [&](PressHandler& handler) { handler.Clicked(press); });
    if (wasDragged) {
        Ref<Object> target = Hit::Nearest(top, &PressHandler::TakesDrop);
        if (target && target != piece) {
            Press drop = grip.On(*target);
            Tell(target, [&](PressHandler& handler) {
                if (piece && handler.TakesDrop()) handler.Dropped(drop, *piece);
            });
        }
        Tell(grip, piece, &PressHandler::DragEnded);
    }
    // Each of these calls may begin a pause.
    if (grip.isGames) Input::Released.Raise(press);
    if (grip.isGames) TellSwipe(grip, pressed.Get());

    double now = Clock::RealSeconds();
    std::erase_if(taps, [=](const Tap& tap) { return now - tap.end >= soonAgain; });
    double answered = grip.answered > 0 ? grip.answered : now;
    if (!grip.meant.empty())
        taps.push_back({grip.pointer.begin, now, answered, std::exchange(grip.meant, {}), grip.isGames});
}

}  // namespace

// ---- the frame

void PointerFrame::Begin() {
    std::erase_if(grips, [](const Grip& grip) { return grip.isGone; });
    for (auto& grip : grips) {
        grip.pointer.wentDown = grip.pointer.wentUp = false;
        // A panel that stops taking presses lets go of what is dragged on it.
        if (grip.isDragging && grip.drags && !Hit::IsReached(*grip.drags)) Cancel(grip);
    }
}

void PointerFrame::Handle(const InputEvent& event) {
    using E = InputEvent;
    auto found = std::ranges::find(grips, event.pointer, [](const Grip& grip) { return grip.pointer.number; });
    if (found == grips.end()) {
        if (event.kind == E::PointerUp || event.kind == E::PointerGone) return;
        found = grips.insert(grips.end(), Grip{.pointer = {.number = event.pointer, .begin = event.at}});
    }
    Grip& grip = *found;
    switch (event.kind) {
    case E::PointerDown:
        if (!severalPointers && std::ranges::any_of(grips, [](const Grip& other) { return other.pointer.down; })) break;
        grip.pointer.pixels = event.at;
        grip.pointer.down = grip.pointer.wentDown = true;
        Down(grip, event.time);
        break;
    case E::PointerMoved:
        grip.pointer.pixels = event.at;
        if (!grip.pointer.down) break;
        LieOver(grip, TopReached(event.at));  // a frame may be long enough to cross something
        Drag(grip);
        break;
    case E::PointerUp:
        if (!grip.pointer.down) break;
        if (grip.pointer.pixels != event.at) {
            grip.pointer.pixels = event.at;
            Drag(grip);
        }
        grip.pointer.down = false;
        grip.pointer.wentUp = true;
        Up(grip);
        break;
    case E::PointerGone:
        grip.isGone = true;
        LieOver(grip, nullptr);
        break;
    case E::WheelTurned:
        if (Ref<Object> target = Hit::Nearest(TopReached(grip.pointer.pixels), &PressHandler::TakesDrag)) {
            Press press = grip.On(*target);
            Tell(target, [&](PressHandler& handler) { handler.Scrolled(press, event.at); });
        }
        break;
    default: break;
    }
}

/// Of a pointer that a pause has taken the game knows at most where the mouse is.
static void ShowGame() {
    gamesPointers.clear();
    for (auto& grip : grips)
        if (grip.isGames) gamesPointers.push_back(grip.pointer);
        else if (grip.pointer.number == 0) gamesPointers.push_back({.pixels = grip.pointer.pixels});
}

void PointerFrame::End() {
    for (auto& grip : grips)
        if (!grip.isGone) LieOver(grip, TopReached(grip.pointer.pixels));  // things move under a resting pointer, too
    pointers.clear();
    for (auto& grip : grips) pointers.push_back(grip.pointer);
    ShowGame();
}

void PointerFrame::CancelHidden() {
    for (auto& grip : grips) {
        bool pressedIsGone = grip.pressed && !grip.pressed->IsActive();
        bool pieceIsGone = grip.isDragging && grip.drags && !grip.drags->IsActive();
        if (pressedIsGone || pieceIsGone) Cancel(grip);
    }
}

void PointerFrame::ReleaseAll() {
    for (auto& grip : grips) {
        Cancel(grip);
        grip.pointer.down = false;
    }
}

void PointerFrame::TakeFromGame() {
    for (auto& grip : grips) {
        grip.isGames = false;
        bool isReached = std::ranges::all_of(std::array{grip.pressed, grip.drags},
                                             [](auto& object) { return !object || Input::Reaches(*object); });
        if (!isReached) Cancel(grip);
    }
    ShowGame();
}

bool PointerFrame::AnyWentDown(const Component* by) {
    return std::ranges::any_of(
        grips, [=](const Grip& grip) { return grip.pointer.wentDown && (grip.isGames || Input::LiesOverGame(by)); });
}

// ---- what the program asks

const std::vector<Input::Pointer>& Input::Pointers(const Component* by) {
    return Input::LiesOverGame(by) ? pointers : gamesPointers;
}
void Input::SeveralPointers(bool allowed) { severalPointers = allowed; }

Object* Input::Under(Vec2 pixels) {
    Object* top = Hit::Top(pixels);
    Object* handled = Hit::Nearest(top, &PressHandler::TakesPress);
    return handled ? handled : top;
}

bool Input::IsSecondTap(Vec2 pixels) { return IsSecond(TapJustBefore(pixels, Clock::RealSeconds()), pixels); }

Object* Input::Held() {
    for (auto& grip : grips)
        if (grip.pressed) return grip.pressed.Get();
    return nullptr;
}

void Input::TakeFromHand(const Object& object) {
    for (auto& grip : grips)
        if (grip.pressed.Get() == &object || grip.drags.Get() == &object) Cancel(grip);
}

Object* Input::Dragged() {
    for (auto& grip : grips)
        if (grip.isDragging && grip.drags) return grip.drags.Get();
    return nullptr;
}
