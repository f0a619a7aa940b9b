#pragma once
#include "engine/scene/component.h"

enum class Swipe { None, Up, Down, Left, Right, UpLeft, UpRight, DownLeft, DownRight };

struct CardinalDirection {
    static constexpr Vec2 Up{0, 1}, Down{0, -1}, Right{1, 0}, Left{-1, 0};
    static constexpr Vec2 UpRight{1, 1}, UpLeft{-1, 1}, DownRight{1, -1}, DownLeft{-1, -1};
};

/// Tells when the first finger or the mouse was pressed, moved and let go. Lengths are centimetres of screen, so that
/// it feels alike on all devices. A press that drags something is no swipe.
class SwipeManager : public Component {
public:
    /// With the direction, and the way in pixels times the seconds that it took.
    static inline Event<Swipe, Vec2> OnSwipeDetected;
    static inline Vec2 swipeVelocity;
    static inline bool autoDetectSwipes = false;  // in every frame; otherwise only when somebody asks

    static bool IsSwiping() { return swipeDirection != Swipe::None; }
    static bool IsSwipingDirection(Swipe direction);
    static bool IsSwipingRight() { return IsSwipingDirection(Swipe::Right); }
    static bool IsSwipingLeft() { return IsSwipingDirection(Swipe::Left); }
    static bool IsSwipingUp() { return IsSwipingDirection(Swipe::Up); }
    static bool IsSwipingDown() { return IsSwipingDirection(Swipe::Down); }
    static bool IsSwipingUpLeft() { return IsSwipingDirection(Swipe::UpLeft); }
    static bool IsSwipingUpRight() { return IsSwipingDirection(Swipe::UpRight); }
    static bool IsSwipingDownLeft() { return IsSwipingDirection(Swipe::DownLeft); }
    static bool IsSwipingDownRight() { return IsSwipingDirection(Swipe::DownRight); }

    float minSwipeLength = 0.5f;
    bool triggerSwipeAtMinLength = false;  // also looks while the finger is down
    bool useEightDirections = false;

private:
    void Created() override;
    void EveryFrame() override;
    bool ReadInput();
    void DetectSwipe();
    Swipe DirectionOf(Vec2 way) const;

    static inline Ref<SwipeManager> instance;  // the one made last
    static inline Swipe swipeDirection = Swipe::None;
    float dpcm = 1;
    Vec2 firstPressPos, secondPressPos;
    double swipeStartTime = 0;
    bool swipeEnded = true;  // this press has had its swipe, or gets none

    SCENE_VALUES(SwipeManager, Component, minSwipeLength, triggerSwipeAtMinLength, useEightDirections)
};
