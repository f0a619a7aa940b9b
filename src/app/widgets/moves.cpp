/*
 * Scales, shakes, slides and lifts scene objects, by frame calls, tweens and one endless task.
 * Targets come from a stored rest position or an index, never from where an interrupted move
 * happens to stand, so repeated moves don't drift.
 */
#include "app/widgets/moves.h"
#include "engine/input/input.h"
#include "engine/random.h"

COMPONENT(AnimationCurveScaler)
COMPONENT(TxShakeAnimation)
COMPONENT(ScrollForeground)
COMPONENT(MoveUpOnKeyboard)
COMPONENT(TxStayLastSibling)

static constexpr int scrollTween = 1, keyboardTween = 96;

void AnimationCurveScaler::EveryFrame() {
    step += scaleSpeed * FrameTime();
    object().Scale(aCurve.At(step));
    // Wraps only after the scale is set, so the end of the curve is still seen. At 0.25 rounds a
    // second this comes about every four seconds.
    if (step >= 1) step = 0;
}

void TxShakeAnimation::Created() {
    place = object().Place();
    scale = object().Scale();
    angles = object().LocalAngles();
}

void TxShakeAnimation::Enabled() {
    // A shake stopped halfway may leave an offset; without this the next shake would start from
    // it.
    object().Place(place);
    object().Scale(scale);
    object().LocalAngles(angles);
    Start(Shake());
}

Task TxShakeAnimation::Shake() {
    constexpr Vec3 allAxes{1, 1, 1};
    for (;;) {
        float delay = Random().Float(0, 2) + delayBetweenTweens;
        shake = Tween({ShakePlace(object(), allAxes * shakePosition), ShakeScale(object(), allAxes * shakeScale),
                       ShakeTurn(object(), allAxes * shakeRotation)},
                      {.time = duration, .delay = delay});
        // Waits for the pause and the shake together, so the next begins when this one is over:
        // 1.2 + 1 makes 2.2 seconds.
        co_await Seconds(delay + duration);
    }
}

void ScrollForeground::Scroll(int index) {
    currentIndex += index;
    Tweens::Complete(scrollTween);
    // With an offset of -800, index 2 leads to -1600, however fast the presses came.
    Tween(LocalMoveTo(*scrollingScreens, Vec3(offsetToScrollX, offsetToScrollY) * float(currentIndex)),
          {.time = 1.3f, .ease = Ease::QuadInOut, .id = scrollTween});
}

void MoveUpOnKeyboard::EveryFrame() {
    constexpr Vec3 rise{0, 200};
    bool isShown = Input::KeyboardIsShown();
    if (!isShown && Input::Held()) return move.Pause();  // else a button would leave the finger that taps it
    move.Play();
    if (isShown == isRaised) return;
    isRaised = !isRaised;
    // Taken once, at the first rise, before this widget has moved the object.
    if (!rest) rest = object().LocalPosition();
    move.Complete();
    move = Tween(LocalMoveTo(object(), isRaised ? *rest + rise : *rest), {.time = 0.5f, .id = keyboardTween});
}

void TxStayLastSibling::EveryFrame() {
    Object* parent = object().Parent();
    if (parent && parent->Children().back() != &object()) object().ToFront();
}
