/*
 * Turns the progress of a tween into the share of the way that is done. `Ease::At` picks the
 * curve; many curves are written only as their way out, from which `In` and `InOut` make the other
 * forms. Back and elastic curves can leave the range from 0 to 1 on their way.
 */
#include "engine/tweens/ease.h"
#include <cmath>
#include <numbers>

namespace {

constexpr float pi = std::numbers::pi_v<float>;

// Four parabolas, each moved to its own lowest point by changing `t` before the comma. They meet
// at 1: at t = 1 / 2.75 the second gives 0.25 + 0.75.
float BounceOut(float t) {
    if (t < 1 / 2.75f) return 7.5625f * t * t;
    if (t < 2 / 2.75f) return t -= 1.5f / 2.75f, 7.5625f * t * t + 0.75f;
    if (t < 2.5f / 2.75f) return t -= 2.25f / 2.75f, 7.5625f * t * t + 0.9375f;
    return t -= 2.625f / 2.75f, 7.5625f * t * t + 0.984375f;
}

/// The way out of `Ease` turned round: in is the mirrored out, in-out the one after the other.
template <class Out> float In(float t, Out out) { return 1 - out(1 - t); }
// With `PowerOut<2>`, 0.25 gives (1 - 0.75) / 2 = 0.125 and 0.75 gives 0.875. The halves meet at
// 0.5 as long as `out(0)` is 0.
template <class Out> float InOut(float t, Out out) {
    return t < 0.5f ? (1 - out(1 - 2 * t)) / 2 : (1 + out(2 * t - 1)) / 2;
}
template <int power> float PowerOut(float t) { return 1 - std::pow(1 - t, float(power)); }
float SineOut(float t) { return std::sin(t * pi / 2); }
// The formula alone would end at about 0.999, so the end is set to exactly 1.
float ExpoOut(float t) { return t >= 1 ? 1 : 1 - std::pow(2.0f, -10 * t); }
float CircOut(float t) { return std::sqrt(1 - (t - 1) * (t - 1)); }

}  // namespace

float Ease::At(float t, float time) const {
    auto back = [](float overshoot) {
        return [=](float t) { return 1 + (t - 1) * (t - 1) * ((overshoot + 1) * (t - 1) + overshoot); };
    };
    auto elastic = [&](float usualPeriod) {
        // An amplitude below the full change counts as the full change.
        float amplitude = first < 1 ? 1 : first;
        // The period becomes a share of the whole time: 0.5 seconds of 2 give 0.25.
        float length = (period > 0 ? period : usualPeriod * time) / (time > 0 ? time : 1);
        // The shift makes the sine -1 / amplitude at t = 0, so the curve starts at 0. `asin` needs
        // an amplitude of at least 1.
        float shift = length / (2 * pi) * std::asin(1 / amplitude);
        return [=](float t) {
            return t <= 0   ? 0
                   : t >= 1 ? 1
                            : 1 + amplitude * std::pow(2.0f, -10 * t) * std::sin((t - shift) * 2 * pi / length);
        };
    };
    // An overshoot of 0 is kept and makes the curve a plain cubic; only negative values mean the
    // usual one.
    float overshoot = first < 0 ? 1.70158f : first;

    switch (kind) {
    case Linear: return t;
    // Inside this member the bare name is the enumerator; `::` reaches the function.
    case SineIn: return In(t, ::SineOut);
    case SineOut: return ::SineOut(t);
    case SineInOut: return InOut(t, [](float t) { return std::sin(t * pi / 2); });
    case QuadIn: return t * t;
    case QuadOut: return t * (2 - t);
    case QuadInOut: return InOut(t, PowerOut<2>);
    case CubicIn: return t * t * t;
    case CubicOut: return PowerOut<3>(t);
    case CubicInOut: return InOut(t, PowerOut<3>);
    case QuartInOut: return InOut(t, PowerOut<4>);
    case QuintOut: return PowerOut<5>(t);
    case ExpoIn: return In(t, ::ExpoOut);
    case ExpoOut: return ::ExpoOut(t);
    case CircIn: return In(t, ::CircOut);
    case CircOut: return ::CircOut(t);
    case CircInOut: return InOut(t, ::CircOut);
    case BackIn: return In(t, back(overshoot));
    case BackOut: return back(overshoot)(t);
    case BackInOut: return InOut(t, back(overshoot * 1.525f));
    case BounceIn: return In(t, ::BounceOut);
    case BounceOut: return ::BounceOut(t);
    case BounceInOut: return InOut(t, ::BounceOut);
    case ElasticOut: return elastic(0.3f)(t);
    case ElasticInOut: return InOut(t, elastic(0.45f));
    case Smooth: return t * t * (3 - 2 * t);
    }
    return t;
}
