#pragma once
#include "engine/animation/curve.h"
#include "engine/scene/component.h"
#include "engine/tweens/tween.h"

// What moves by itself or at the press of a button.

/// Its size follows a curve from 0 to 1, again and again.
class AnimationCurveScaler : public Component {
    void EveryFrame() override;

    float scaleSpeed = 0.25f;  // rounds a second
    Curve aCurve;
    float step = 0;

    SCENE_VALUES(AnimationCurveScaler, Component, scaleSpeed, aCurve)
};

/// Shakes now and then, and stands where it began whenever it is shown.
class TxShakeAnimation : public Component {
    void Created() override;
    void Enabled() override;
    void Disabled() override { shake.Stop(); }
    Task Shake();

    float shakePosition = 1, shakeScale = 1, shakeRotation = 3;
    float duration = 1, delayBetweenTweens = 0;
    Vec3 place, scale, angles;  // at rest
    TweenHandle shake;

    SCENE_VALUES(TxShakeAnimation, Component, shakePosition, shakeScale, shakeRotation, duration, delayBetweenTweens)
};

/// Slides a strip of screens on, or back.
class ScrollForeground : public Component {
public:
    void Scroll(int index);  // by so many screens
    int Current() const { return currentIndex; }

private:
    Ref<Object> scrollingScreens;
    float offsetToScrollX = 0, offsetToScrollY = 0;  // of one screen
    int currentIndex = 0;

    SCENE_VALUES(ScrollForeground, Component, scrollingScreens, offsetToScrollX, offsetToScrollY, Scroll)
};

/// Rises while the system's keyboard is on the screen, so that the field on its page can be seen.
class MoveUpOnKeyboard : public Component {
    void EveryFrame() override;

    bool isRaised = false;
    std::optional<Vec3> rest;
    TweenHandle move;

    SCENE_VALUES(MoveUpOnKeyboard, Component)
};

/// Stays on top of its siblings.
class TxStayLastSibling : public Component {
    void EveryFrame() override;

    SCENE_VALUES(TxStayLastSibling, Component)
};
