#include "engine/interface/scroll_view.h"
#include <algorithm>
#include <cmath>

COMPONENT(ScrollView)

namespace {

constexpr float glide = 0.135f;     // what is left of the speed after a second
constexpr float resistance = 0.4f;  // how far the content follows the finger beyond its ends
constexpr float pull = 10;          // back to its ends: the part of the way it goes in a second, in the beginning
constexpr float slowest = 10;       // units a second; below, it stands
constexpr float notch = 120;        // units a step of the mouse wheel
constexpr float trembling = 60;     // units that a palm may move
constexpr float calming = 2;        // a second: how fast the way of a finger that rests is forgotten

/// How far something must move to cover the view, or to stand at its beginning when it is smaller.
float WayToRest(float low, float size, float viewLow, float view, bool beginsHigh) {
    if (size <= view) return beginsHigh ? viewLow + view - low - size : viewLow - low;
    return std::min(viewLow - low, 0.0f) + std::max(viewLow + view - low - size, 0.0f);
}

}  // namespace

void ScrollView::Created() {
    if (content) return;
    if (Object* child = object().Child("content")) content = child->Get<Rectangle>();
}

void ScrollView::Disabled() {
    holder.reset();
    fingers.clear();
    velocity = {};
}

/// The content as it lies in the view.
Rect ScrollView::All() const {
    Rect own = content->Local();
    Vec3 at = content->object().LocalPosition(), scale = content->object().Scale();
    return {at.x + own.left * scale.x, at.y + own.bottom * scale.y, own.width * scale.x, own.height * scale.y};
}

Vec2 ScrollView::WayToRest() const {
    Rect all = All(), view = Need<Rectangle>().Local();
    return {sideways ? ::WayToRest(all.left, all.width, view.left, view.width, false) : 0,
            upward ? ::WayToRest(all.bottom, all.height, view.bottom, view.height, true) : 0};
}

Vec2 ScrollView::Place() const {
    Rect all = All(), view = Need<Rectangle>().Local();
    float beyondX = all.width - view.width, beyondY = all.height - view.height;
    return {beyondX > 0 ? (view.left - all.left) / beyondX : 0, beyondY > 0 ? (view.bottom - all.bottom) / beyondY : 1};
}

void ScrollView::Place(Vec2 place) {
    Rect all = All(), view = Need<Rectangle>().Local();
    Vec2 way{view.left - place.x * std::max(0.0f, all.width - view.width) - all.left,
             view.bottom - place.y * (all.height - view.height) - all.bottom};
    MoveBy({sideways ? way.x : 0, upward ? way.y : 0});
}

void ScrollView::MoveBy(Vec2 way) {
    if (way != Vec2{}) content->object().LocalPosition(content->object().LocalPosition() + Vec3(way));
}

ScrollView::Finger& ScrollView::FingerOf(int pointer) {
    auto known = std::ranges::find(fingers, pointer, &Finger::pointer);
    return known == fingers.end() ? fingers.emplace_back(Finger{pointer, {}, {}}) : *known;
}

/// Once the one that it followed is lifted, the other hand goes on, but no palm.
bool ScrollView::Overtakes(int pointer) {
    return FingerOf(pointer).Way() > (holder ? 2 * FingerOf(*holder).Way() : trembling);
}

void ScrollView::Follow(const Press& press) {
    holder = press.pointer;
    velocity = movedInFrame = {};
    begin = finger = Need<Rectangle>().FromScreen(press.pixels);
}

void ScrollView::DragBegan(const Press& press) {
    FingerOf(press.pointer) = {press.pointer, press.place, press.begin};
    if (!holder || Overtakes(press.pointer)) Follow(press);
}

void ScrollView::Dragged(const Press& press) {
    FingerOf(press.pointer).place = press.place;
    if (holder != press.pointer && !Overtakes(press.pointer)) return;
    if (holder != press.pointer) Follow(press);
    Vec2 now = Need<Rectangle>().FromScreen(press.pixels), way = now - finger, back = WayToRest();
    finger = now;
    if (back.x * way.x < 0) way.x *= resistance;
    if (back.y * way.y < 0) way.y *= resistance;
    way = {sideways ? way.x : 0, upward ? way.y : 0};
    MoveBy(way);
    movedInFrame = movedInFrame + way;
    dragged.Raise(way);
}

void ScrollView::DragEnded(const Press& press) {
    std::erase_if(fingers, [&](auto& each) { return each.pointer == press.pointer; });
    if (holder != press.pointer) return;
    holder.reset();
    dragEnded.Raise(finger - begin);
}

void ScrollView::Scrolled(const Press&, Vec2 notches) {
    if (!upward) notches = {notches.x - notches.y, 0};
    velocity = {};
    MoveBy({sideways ? -notches.x * notch : 0, upward ? -notches.y * notch : 0});
    MoveBy(WayToRest());
}

void ScrollView::ShowBar() {
    Object* bar = object().Child("bar");
    if (!bar) return;
    float seen = Need<Rectangle>().Size().y / std::max(1.0f, content->Size().y);
    bar->Show(seen < 0.999f);
    if (seen >= 0.999f) return;
    float low = std::clamp(Place().y, 0.0f, 1.0f) * (1 - seen);
    auto& rectangle = bar->Need<Rectangle>();
    if (rectangle.AnchorLow().y != low) rectangle.Anchors({1, low}, {1, low + seen});
}

void ScrollView::EveryFrame() {
    float time = FrameTime();
    if (!content || time <= 0) return;
    ShowBar();
    for (Finger& each : fingers) each.rest = each.rest + (each.place - each.rest) * std::min(1.0f, calming * time);
    if (holder) {
        // The speed of the last moments, so that a flick counts and a finger that stopped before the release does not.
        Vec2 now = movedInFrame * (1 / time);
        velocity = velocity + (now - velocity) * std::min(1.0f, 15 * time);
        movedInFrame = {};
        return;
    }
    Vec2 back = WayToRest();
    auto axis = [time](float& speed, float back) {
        if (back == 0 && speed == 0) return 0.0f;
        speed *= std::pow(back == 0 ? glide : 1e-6f, time);
        if (std::abs(speed) < slowest) speed = 0;
        return std::abs(back) < 0.5f && speed == 0 ? back : speed * time + back * (1 - std::exp(-pull * time));
    };
    MoveBy({axis(velocity.x, back.x), axis(velocity.y, back.y)});
}
