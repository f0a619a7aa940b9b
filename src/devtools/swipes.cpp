/*
 * Sorts the way from press to release of the first pointer into a direction and raises an event
 * for it. DetectSwipe runs each frame if autoDetectSwipes is set, and whenever a direction is
 * asked for; ReadInput gathers the positions for it, and swipeEnded keeps a press from raising a
 * second event.
 */
#include "devtools/swipes.h"
#include "engine/clock.h"
#include "engine/drawing/screen.h"
#include "engine/input/input.h"
#include <algorithm>

COMPONENT(SwipeManager)

namespace {

constexpr float eightDirAngle = 0.906f, fourDirAngle = 0.5f;  // cosines
constexpr float defaultDPI = 72, dpcmFactor = 2.54f;

constexpr std::pair<Swipe, Vec2> cardinalDirections[] = {
    // the first that fits counts
    {Swipe::Up, CardinalDirection::Up},
    {Swipe::Down, CardinalDirection::Down},
    {Swipe::Right, CardinalDirection::Right},
    {Swipe::Left, CardinalDirection::Left},
    {Swipe::UpRight, CardinalDirection::UpRight},
    {Swipe::UpLeft, CardinalDirection::UpLeft},
    {Swipe::DownRight, CardinalDirection::DownRight},
    {Swipe::DownLeft, CardinalDirection::DownLeft},
};

}  // namespace

void SwipeManager::Created() {
    instance = this;
    // A screen that reports no density counts as 72 dots per inch, about 28.3 pixels per
    // centimetre, so a minimum of 0.5 cm is about 14 pixels.
    dpcm = (Screen::DotsPerInch() > 0 ? Screen::DotsPerInch() : defaultDPI) / dpcmFactor;
}

void SwipeManager::EveryFrame() {
    if (autoDetectSwipes) DetectSwipe();
}

bool SwipeManager::IsSwipingDirection(Swipe direction) {
    if (instance) instance->DetectSwipe();
    return swipeDirection == direction;
}

/// Tells whether there is a way to look at.
bool SwipeManager::ReadInput() {
    auto& pointers = Input::Pointers(this);
    auto pointer = std::ranges::find(pointers, 0, &Input::Pointer::number);
    if (pointer == pointers.end()) return triggerSwipeAtMinLength;
    if (pointer->wentDown) {
        firstPressPos = pointer->begin;
        swipeStartTime = Clock::Seconds();
        swipeEnded = false;
        return false;
    }
    if (Input::Dragged()) swipeEnded = true;
    if (pointer->wentUp) secondPressPos = pointer->pixels;
    return pointer->wentUp || triggerSwipeAtMinLength;
}

void SwipeManager::DetectSwipe() {
    if (!ReadInput()) {
        swipeDirection = Swipe::None;
        return;
    }
    if (swipeEnded) return;
    Vec2 way = secondPressPos - firstPressPos;
    if (way.Length() / dpcm < minSwipeLength) {
        if (!triggerSwipeAtMinLength) swipeDirection = Swipe::None;
        return;
    }
    swipeVelocity = way * float(Clock::Seconds() - swipeStartTime);
    swipeDirection = DirectionOf(way);
    swipeEnded = true;
    OnSwipeDetected.Raise(swipeDirection, swipeVelocity);
}

// Compares dot products with the cosine times the length. With eight directions (3, 3) has length
// 4.24 and threshold 3.84: Up gives 3 and fails, UpRight gives 6 and fits. With four, an axis fits
// any way that isn't zero, so the diagonals are never reached.
Swipe SwipeManager::DirectionOf(Vec2 way) const {
    float threshold = useEightDirections ? eightDirAngle : fourDirAngle;
    for (auto [swipe, direction] : cardinalDirections)
        if (direction.x * way.x + direction.y * way.y > threshold * way.Length()) return swipe;
    return Swipe::None;
}
